#pragma once

#include "campaign/tutorial/scripts/TutorialScripts.h"
#include "campaign/tutorial/TutorialStep.h"

// Short names for the source files of scripts; for nothing else.

namespace quelt {

using enum BbScroller;
using enum CardIndicatorType;
using enum MessageLocation;
using Phase = GamePhasesEnum;
using Reason = MoveCardsReason;

// So many copies of a card.
inline BbCards Events(IBbView& view, int count, const std::string& id) {
    BbCards cards;
    for (int i = 0; i < count; ++i) cards.push_back(view.CreateEvent(id));
    return cards;
}

inline BbCards Champions(IBbView& view, int count, const std::string& id, int offense, int defense) {
    BbCards cards;
    for (int i = 0; i < count; ++i) cards.push_back(view.CreateChampion(id, offense, defense));
    return cards;
}

} // namespace quelt
