#include "Card.h"

#include <algorithm>

// Whether it can be played whenever its player may act.
bool Card::IsFast() const {
    return !IsChampion || std::find(Traits.begin(), Traits.end(), "Ambush") != Traits.end();
}

void Problems::Add(std::string_view where, std::string_view what) {
    texts_.push_back(std::string(where) + ": " + std::string(what));
}
