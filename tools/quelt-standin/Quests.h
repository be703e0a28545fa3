#pragma once

#include "Chests.h"
#include "Games.h"

namespace standin {

// What players are asked to do in online games. Each that is done makes room for the next.
class Quests {
public:
    Quests(Games& games, bool isForPlayers);
    void Register(Calls& calls);

private:
    struct Quest {
        int Id;
        // Into the list of all kinds.
        std::size_t Kind;
        int Progress = 0;
        bool WasSeen = false;
    };
    struct Book {
        std::vector<Quest> Quests;
        std::size_t NextKind = 0;
    };

    Book& Of(const Account& player);
    void Add(Book& book);
    void Count(const Account& player, bool hasWon);
    static Json RecordOf(const Quest& quest);
    Reply List(const Request& request, const Account& caller);
    Reply Complete(const Request& request, Account& caller);

    bool isForPlayers_;
    // By player.
    std::map<int, Book> books_;
    int lastId_ = 0;
};

} // namespace standin
