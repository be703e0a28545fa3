#pragma once

#include "Decks.h"
#include "Drafts.h"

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
    Wishes(Games& games, Drafts& drafts, Decks& decks, Channels& channels)
        : games_(games), drafts_(drafts), decks_(decks), channels_(channels) {}

    // From a form, in which the deck's slot has this name. Refuses games that there are not, and a slot
    // without a deck.
    Wish Read(const Request& request, const char* slotName, const Account& player);
    // Begins the game or draft, and tells both players. Gives its number.
    int Start(const Wish& first, const Wish& second, bool isAsync);

    // The player's deck in this slot, as JSON; empty for games that nobody brings one to.
    std::string DeckIn(const std::string& slot, const std::string& type, const Account& player);

private:
    Games& games_;
    Drafts& drafts_;
    Decks& decks_;
    Channels& channels_;
};

} // namespace standin
