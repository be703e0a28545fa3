#pragma once

#include "platform/core/scene/Handle.h"

namespace platform {
class Object;
}

namespace quelt {

// The lists of cards that can be opened over the board: discard piles, the own deck, banished cards.
class ICardLists {
public:
    virtual ~ICardLists() = default;
    // Opens the discard pile that the card lies in; with copies the pile itself stays where it is. False when
    // the card lies in none.
    virtual bool ZoomCardsList(const platform::Handle<platform::Object>& card, bool copyCards) = 0;
    virtual void CloseCardsList() = 0;
    virtual void ShowDeckCards() = 0;
    virtual void ShowOppBanishedCards() = 0;
};

} // namespace quelt
