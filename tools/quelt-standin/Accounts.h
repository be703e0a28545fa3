#pragma once

#include "Calls.h"
#include "Ledger.h"

#include <deque>
#include <vector>

namespace standin {

// How far a player has come in one kind of games.
struct Rank {
    int Level = 1;
    int Streak = 0;
    // Wins on the way to the next level.
    int Progress = 0;

    static void LastingMembers(auto& rank, auto member) {
        member("Level", rank.Level);
        member("Streak", rank.Streak);
        member("Progress", rank.Progress);
    }
};

// All that the server keeps of a player but his decks. What he wins or buys goes in here, and every later
// answer tells of it.
struct Account {
    int Id = 0;
    std::string Name;
    // ProofOf it. Empty for one that is known by its token alone, from before a restart: it takes the next
    // one given.
    std::string Password;
    bool IsDeveloper = false;
    // Nobody has come for it yet: the server plays for him.
    bool IsAbsent = false;
    std::string Avatar = "MurderousNecromancer";
    std::string Playmat = "good1";

    int Gold = 1250;
    int Gems = 35;
    int GoldenTickets = 2;
    Rank Constructed{7, 2, 5};
    Rank Draft{2, 1, 1};
    Rank Random{4, 0, 2};
    // Of all games with people, and of the arena.
    int Wins = 0, Losses = 0, ArenaWins = 0, BestArenaStreak = 0;

    // By card. Nobody can use more of one than this.
    std::map<std::string, int> Foils = {};
    static constexpr int MostFoils = 3;
    std::vector<std::string> Avatars{
        "MurderousNecromancer", "Succubus", "Knight", "Follower", "ElfQueen", "Count", "SunPriest", "Owl"};
    std::vector<std::string> Playmats{"good1", "good2", "sage1", "wild1", "evil1"};
    std::size_t DeckSlots = 8;
    // By id.
    std::vector<int> Friends = {};
    // Of the tokens with which he has signed in last; none for developers.
    std::vector<std::string> TokenDigests = {};

    static void LastingMembers(auto& account, auto member) {
        member("Id", account.Id);
        member("Name", account.Name);
        member("Password", account.Password);
        member("IsDeveloper", account.IsDeveloper);
        member("IsAbsent", account.IsAbsent);
        member("Avatar", account.Avatar);
        member("Playmat", account.Playmat);
        member("Gold", account.Gold);
        member("Gems", account.Gems);
        member("GoldenTickets", account.GoldenTickets);
        member("Constructed", account.Constructed);
        member("Draft", account.Draft);
        member("Random", account.Random);
        member("Wins", account.Wins);
        member("Losses", account.Losses);
        member("ArenaWins", account.ArenaWins);
        member("BestArenaStreak", account.BestArenaStreak);
        member("Foils", account.Foils);
        member("Avatars", account.Avatars);
        member("Playmats", account.Playmats);
        member("DeckSlots", account.DeckSlots);
        member("Friends", account.Friends);
        member("TokenDigests", account.TokenDigests);
    }
};

// Who can sign in. Players have random tokens, those of developers are made from their names.
class Accounts {
public:
    // For players there are only the absent ones at first, and nobody can sign in as one of those.
    Accounts(bool isForPlayers, Ledger& ledger);
    // Signing in and up.
    void Register(Calls& calls);

    Account* Named(std::string_view name);
    Account* WithToken(const std::string& token);
    // One with which he is signed in from now on.
    std::string TokenFor(Account& account) const;
    Account* WithId(const std::string& id);
    // Whose id was kept in the ledger. Throws when there is none any more.
    Account& Kept(const Json& id);
    // The same one, to change it.
    Account& Own(const Account& account) { return *WithId(std::to_string(account.Id)); }
    const std::deque<Account>& All() const { return accounts_; }

private:
    Account& Add(const std::string& name, const std::string& password);
    std::string ProofOf(const std::string& password) const;
    Account& SignIn(const std::string& name, const std::string& password);
    Account& SignUp(const std::string& name, const std::string& password);
    // What somebody is told who has signed in.
    Json Welcome(Account& account) const;
    void AddDevelopers();
    void AddCrowd();

    bool isForPlayers_;
    // Addresses of accounts stay.
    std::deque<Account> accounts_;
    // Names of ours by DigestOf what accounts of other platforms prove themselves with.
    std::map<std::string, std::string> links_;
};

} // namespace standin
