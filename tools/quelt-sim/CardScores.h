#pragma once

#include "cards/Deck.h"

#include <map>
#include <memory>
#include <string>

// What cards are worth: the share of games that were won by the decks that held them.
class CardScores {
public:
    // Random cards, without a deck of their own, don't count.
    void Add(const std::shared_ptr<const QueltServerCore::DeckOptions>& deck, bool hasWon);
    // As the computer player of drafts reads them, in thousandths.
    std::string ToFile() const;

private:
    struct Record {
        int Games = 0, Wins = 0;
    };
    std::map<std::string, Record> cards_;
};
