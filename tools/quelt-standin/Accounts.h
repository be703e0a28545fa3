#pragma once

#include "Calls.h"

#include <deque>
#include <vector>

namespace standin {

// How far a player has come in one kind of games.
struct Rank {
    int Level = 1;
    int Streak = 0;
    // Wins on the way to the next level.
    int Progress = 0;
};

// All that the server keeps of a player but his decks. What he wins or buys goes in here, and every later
// answer tells of it.
struct Account {
    int Id = 0;
    std::string Name;
    // Empty for one that is known by its token alone, from before a restart: it takes the next one given.
    std::string Password;
    bool IsDeveloper = false;
    // Nobody has come for it yet: in tournaments and in the arena the server plays for him.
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

    // By card.
    std::map<std::string, int> Foils = {};
    std::vector<std::string> Avatars{
        "MurderousNecromancer", "Succubus", "Knight", "Follower", "ElfQueen", "Count", "SunPriest", "Owl"};
    std::vector<std::string> Playmats{"good1", "good2", "sage1", "wild1", "evil1"};
    std::size_t DeckSlots = 8;
    // By id.
    std::vector<int> Friends = {};

    std::string Token() const;
};

// Who can sign in. Tokens are made from the names, so a restart signs nobody out.
class Accounts {
public:
    Accounts();
    // Signing in and up.
    void Register(Calls& calls);

    Account* Named(std::string_view name);
    Account* WithToken(const std::string& token);
    Account* WithId(const std::string& id);
    const std::deque<Account>& All() const { return accounts_; }

private:
    Account& Add(const std::string& name, const std::string& password);
    Account& SignIn(const std::string& name, const std::string& password);
    Account& SignUp(const std::string& name, const std::string& password);
    void AddCrowd();

    // Addresses of accounts stay.
    std::deque<Account> accounts_;
    // Accounts of other platforms, as they prove themselves, by name of ours.
    std::map<std::string, std::string> links_;
};

} // namespace standin
