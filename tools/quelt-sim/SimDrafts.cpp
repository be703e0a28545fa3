#include "SimDrafts.h"

#include "cards/Deck.h"
#include "cards/IXmlLoader.h"
#include "engine/Scenario.h"
#include "online/gloamdraft/core/DraftAiGame.h"
#include "online/gloamdraft/core/DraftPool.h"

#include <algorithm>
#include <random>

using namespace quelt;
using namespace QueltServerCore;
using Drafter = Options::Drafter;

namespace {

GloamDraftMoveData randomPick(std::vector<std::string> hand, const GloamDraftLogic::RangeFunction& range) {
    GloamDraftLogic::Shuffle(hand, range);
    hand.resize(static_cast<std::size_t>(GloamDraftLogic::GetSelectCardsCount(hand.size()).value_or(0)));
    return {GloamDraftMoveType::send, std::move(hand)};
}

} // namespace

SimDrafts::SimDrafts(const std::array<Drafter, 2>& drafters, const CardLibrary& library)
    : drafters_(drafters), library_(library) {
    if (std::ranges::count(drafters, Drafter::Scores) > 0)
        ai_ = GloamDraftAIParser::Parse(library.Loader->LoadFile("OutputDraftCardsAI", "txt"));
}

std::array<SimDeck, 2> SimDrafts::Decks(int seed) const {
    std::mt19937 random(static_cast<unsigned>(seed));
    const auto range = [&](int min, int max) {
        return min + static_cast<int>(random() % static_cast<unsigned>(max - min));
    };
    const auto pick = [&](const GloamDraftGameState& draft, int player) {
        if (drafters_[static_cast<std::size_t>(player - 1)] == Drafter::Scores)
            return DraftAiGame::GenerateAiMove(*ai_, draft, player);
        return randomPick(draft.GetPlayerFromIdx(player).LastReceiveMove->Cards, range);
    };
    GloamDraftGameState draft = GloamDraftLogic::Start(DraftPool(*library_.Database, range), range);
    while (!GloamDraftLogic::IsEnded(draft)) {
        const GloamDraftMoveData first = pick(draft, 1), second = pick(draft, 2);
        draft = GloamDraftLogic::NextRound(draft, first, second);
    }
    const auto deck = [&](int player) {
        const bool isRandom = drafters_[static_cast<std::size_t>(player - 1)] == Drafter::Random;
        return SimDeck{
            isRandom ? "drafted at random" : "drafted by scores",
            std::make_shared<const DeckOptions>(Deck::FromIds(draft.GetPlayerFromIdx(player).Deck))};
    };
    return {deck(1), deck(2)};
}
