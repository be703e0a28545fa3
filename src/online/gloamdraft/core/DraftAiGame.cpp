#include "online/gloamdraft/core/DraftAiGame.h"

#include "cards/CardDatabaseV2.h"
#include "cards/IXmlLoader.h"
#include "foundation/ZubRandom.h"
#include "online/gloamdraft/core/DraftPool.h"

namespace quelt {

using Mode = DraftUiInputMode;
using Move = GloamDraftMoveData;
using Type = GloamDraftMoveType;

namespace {

// Too much for a clock: none is shown.
constexpr float unlimited = 900000;

GloamDraftGameState begin(QueltServerCore::IXmlLoader& loader) {
    zub::ZubRandom random;
    const auto range = RangeOf(random);
    return GloamDraftLogic::Start(DraftPool(QueltServerCore::CardDatabaseV2(loader), range), range);
}

} // namespace

DraftAiGame::DraftAiGame(QueltServerCore::IXmlLoader& loader)
    : ai_(GloamDraftAIParser::Parse(loader.LoadFile("OutputDraftCardsAI", "txt"))), state_(begin(loader)) {
    moves_.push_back(DraftUiInitMove{"AI", unlimited, uiState_});
    uiState_ = uiState_.Execute(*state_.Player1.LastReceiveMove);
    ShowHand();
}

std::optional<DraftUiMove> DraftAiGame::ReceiveMove() {
    if (moves_.empty()) return {};
    DraftUiMove next = std::move(moves_.front());
    moves_.pop_front();
    return next;
}

void DraftAiGame::SubmitMove(const std::vector<std::string>& cards) {
    const Move pick(Type::send, cards);
    uiState_ = uiState_.Execute(pick);
    moves_.push_back(DraftUiReceiveMove{pick, uiState_});
    state_ = GloamDraftLogic::NextRound(state_, pick, GenerateAiMove(ai_, state_));
    uiState_ = uiState_.Execute(*state_.Player1.LastReceiveMove);
    ShowHand();
}

void DraftAiGame::ShowAgain() {
    moves_.clear();
    moves_.push_back(DraftUiInitMove{"AI", unlimited, uiState_});
    ShowHand();
}

void DraftAiGame::ShowHand() {
    if (GloamDraftLogic::IsEnded(state_)) return moves_.push_back(DraftUiEndGameMove());
    const Move& hand = *state_.Player1.LastReceiveMove;
    const Mode mode = GloamDraftLogic::IsRecieve5(hand) ? Mode::Send1 : Mode::Send2;
    moves_.push_back(
        DraftUiReceiveMove{hand, uiState_, {}, mode, [this](const auto& cards) { SubmitMove(cards); }});
}

Move DraftAiGame::GenerateAiMove(const GloamDraftAI& ai, const GloamDraftGameState& state, int player) {
    const GloamDraftPlayer& drafter = state.GetPlayerFromIdx(player);
    const int round = GloamDraftLogic::GetRound(state);
    std::vector<std::string> hand = drafter.LastReceiveMove->Cards;
    Move pick(Type::send, {});
    // The second card is chosen as if the first had not been.
    for (int i = GloamDraftLogic::GetSelectCardsCount(hand.size()).value_or(0); i > 0; --i) {
        pick.Cards.push_back(ai.Evaluate(hand, drafter, round));
        std::erase(hand, pick.Cards.back());
    }
    return pick;
}

} // namespace quelt
