#pragma once

#include "online/gloamdraft/core/GloamDraftAI.h"
#include "Options.h"
#include "SimDecks.h"

namespace QueltServerCore {
struct CardLibrary;
}

// Makes both decks of a game in a draft.
class SimDrafts {
public:
    SimDrafts(const std::array<Options::Drafter, 2>& drafters, const QueltServerCore::CardLibrary& library);

    // The same for the same seed.
    std::array<SimDeck, 2> Decks(int seed) const;

private:
    std::array<Options::Drafter, 2> drafters_;
    std::optional<quelt::GloamDraftAI> ai_; // when somebody needs it
    const QueltServerCore::CardLibrary& library_;
};
