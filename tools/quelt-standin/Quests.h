#pragma once

#include "Chests.h"
#include "Games.h"

namespace standin {

// What players are asked to do in online games. Each that is done makes room for the next.
class Quests {
public:
    Quests(Games& games, bool isForPlayers, Ledger& ledger);
    void Register(Calls& calls);

private:
    struct Quest {
        int Id;
        // Into the list of all kinds.
        std::size_t Kind;
        int Progress = 0;
        bool WasSeen = false;

        static void LastingMembers(auto& quest, auto member) {
            member("Id", quest.Id);
            member("Kind", quest.Kind);
            member("Progress", quest.Progress);
            member("WasSeen", quest.WasSeen);
        }
    };
    struct Book {
        std::vector<Quest> Quests;
        std::size_t NextKind = 0;

        static void LastingMembers(auto& book, auto member) {
            member("Quests", book.Quests);
            member("NextKind", book.NextKind);
        }
    };

    Book& Of(const Account& player);
    void Add(Book& book);
    void Count(const Account& player, bool hasWon);
    static Json RecordOf(const Quest& quest, const Account& player);
    Reply List(const Request& request, const Account& caller);
    Reply Complete(const Request& request, Account& caller);

    bool isForPlayers_;
    // By player.
    std::map<int, Book> books_;
    int lastId_ = 0;
};

} // namespace standin
