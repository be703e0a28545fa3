#pragma once

#include "online/gloamdraft/core/GloamDraftAI.h"
#include "online/gloamdraft/core/IDraftUiModel.h"

#include <deque>

namespace QueltServerCore {
class IXmlLoader;
}

namespace quelt {

// A draft against the computer. It is player 2, and picks at once.
class DraftAiGame : public IDraftUiModel {
public:
    // A new draft. Throws when the cards or their scores can't be read.
    explicit DraftAiGame(QueltServerCore::IXmlLoader& loader);

    std::optional<DraftUiMove> ReceiveMove() override;
    void SubmitMove(const std::vector<std::string>& cards) override;
    // For a board that is built anew: it begins with the hand that is open, or with the end.
    void ShowAgain();

    // Holds both decks when the draft has ended.
    const GloamDraftGameState& FinalState() const { return state_; }

    // What the computer keeps of the hand of that player.
    static GloamDraftMoveData GenerateAiMove(const GloamDraftAI& ai, const GloamDraftGameState& state,
                                             int player = 2);

private:
    void ShowHand();

    GloamDraftAI ai_;
    GloamDraftGameState state_;
    DraftUiGameState uiState_;
    std::deque<DraftUiMove> moves_;
};

} // namespace quelt
