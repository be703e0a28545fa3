#pragma once

#include "Decks.h"
#include "Drafts.h"

#include <random>

namespace standin {

// A game that a player would like to have.
struct Wish {
    const Account* Player = nullptr;
    // Such as "Constructed", or "QuickMatch" for any.
    std::string Type = {};
    // His own, as JSON; empty when he has none for this.
    std::string Deck = {};

    // What the two can play with each other; empty when they can't.
    std::string TypeWith(const Wish& other) const;
};

// Understands what players wish for, and gives it to them.
class Wishes {
public:
    Wishes(Accounts& players, Games& games, Drafts& drafts, Decks& decks, Channels& channels)
        : players_(players), games_(games), drafts_(drafts), decks_(decks), channels_(channels) {}

    // From a form, in which the deck's slot has this name. Refuses games that there are not, and a slot
    // without a deck.
    Wish Read(const Request& request, const char* slotName, const Account& player);
    // What an absent player wishes for: anything. Without one it is any of them.
    Wish OfAbsent(const Account* player = nullptr);
    // Begins the game or draft, and tells both players. The server plays for who is absent. Gives its number.
    int Start(const Wish& first, const Wish& second, bool isAsync);

    // The player's deck in this slot, as JSON; empty for games that nobody brings one to.
    std::string DeckIn(const std::string& slot, const std::string& type, const Account& player);

private:
    Accounts& players_;
    Games& games_;
    Drafts& drafts_;
    Decks& decks_;
    Channels& channels_;
    std::mt19937 chance_{std::random_device()()};
};

} // namespace standin
