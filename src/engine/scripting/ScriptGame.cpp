#include "engine/scripting/ScriptGame.h"

#include "ai/AiGameExtensions.h"
#include "ai/AiScriptUtil.h"
#include "ai/VaskAi2.h"
#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "engine/GamePhase.h"
#include "foundation/Text.h"

#include <algorithm>

namespace QueltServerCore {

namespace {

constexpr int deckSize = 30;

using MoveOrError = zub::Exceptional<GameMovePtr>;
using PromptOrError = zub::Exceptional<std::shared_ptr<const TargetedEffectInfo>>;

std::vector<int> idsOf(const ScriptCards& cards) {
    std::vector<int> ids;
    for (const ScriptCard& card : cards) ids.push_back(card.cardId);
    return ids;
}

template <class Move>
MoveOrError moveOf(Move move) {
    return MoveOrError(std::make_shared<const Move>(std::move(move)));
}

// The waiting prompts of one kind that a card has raised.
template <class Kind>
zub::Exceptional<std::vector<std::shared_ptr<const Kind>>> promptsOf(const GameContext& game,
                                                                     const std::string& sourceStringId) {
    return AiGameExtensions::GetEffectInput(game).Select([&](const auto& input) {
        std::vector<std::shared_ptr<const Kind>> prompts;
        for (const EffectInfoPtr& prompt : input->EffectQueue)
            if (auto found = std::dynamic_pointer_cast<const Kind>(prompt);
                found && found->SourceStringId == sourceStringId)
                prompts.push_back(std::move(found));
        return prompts;
    });
}

template <class Test>
PromptOrError singlePrompt(const GameContext& game, const std::string& sourceStringId, Test test) {
    return promptsOf<TargetedEffectInfo>(game, sourceStringId).SelectMany([&](const auto& prompts) {
        return AiScriptUtil::SelectSingle(prompts, test);
    });
}

PromptOrError singlePrompt(const GameContext& game, const std::string& sourceStringId) {
    return singlePrompt(game, sourceStringId, [](const auto&) { return true; });
}

const TargetedEffectInfo& found(const PromptOrError& prompt) {
    if (prompt.IsException())
        throw platform::LuaRuntimeError("Unable to find targeted effect: " +
                                        zub::MessageOf(prompt.Exception()));
    return *prompt.Value();
}

bool offers(const TargetedEffectInfo& prompt, int id) {
    return std::ranges::find(prompt.Targets, id, &EffectTarget::Id) != prompt.Targets.end();
}

void require(bool isValid) {
    if (!isValid) throw platform::LuaRuntimeError("Target not valid");
}

EffectTarget targetOf(const ScriptCard& card) {
    return EffectTarget(card.CardData());
}

const GamePlayer& playerOf(const GameContext& game, TargetSelectorPlayerEnum which) {
    return GameState_TargetSelectorPlayer::GetPlayer(game.State, which);
}

} // namespace

ScriptGame::ScriptGame(GameContext context, std::shared_ptr<IXmlLoader> loader)
    : gameContext(std::move(context)), _loader(std::move(loader)),
      cardDB(std::make_shared<CardDatabaseV2>(*_loader)) {}

// --- A game of the script's own ---

std::shared_ptr<const DeckOptions> ScriptGame::readHand(const Texts& hand) const {
    std::vector<DbCard> deck;
    std::vector<DeckItem> start;
    for (const std::string& entry : hand) {
        const std::size_t blank = entry.find(' ');
        if (blank == std::string::npos) throw zub::FormatError("A hand needs a count and a card: " + entry);
        const int count = zub::ParseInt(entry.substr(0, blank));
        const DbCard& card = ListCardsExtensions::ById(cardDB->Cards(), entry.substr(blank + 1));
        deck.insert(deck.end(), static_cast<std::size_t>(deckSize) / hand.size(), card);
        start.insert(start.end(), static_cast<std::size_t>(std::max(count, 0)), {card.stringId});
    }
    auto options = std::make_shared<DeckOptions>(Deck::FromSet(deck), std::move(start));
    options->Shuffle = false;
    return options;
}

void ScriptGame::InitWith(int health1, const Texts& p1Hand, int health2, const std::optional<Texts>& p2Hand) {
    if (!_loader) throw zub::InvalidOperationError("A script game without card records cannot begin anew");
    GameConfig config(_loader);
    config.AutoPass = true;
    const auto repository = std::make_shared<CardRepository>(_loader, cardDB);
    GameState state(zub::ZubRandom(), config, repository, [](const std::string&) { return false; });
    const auto deck1 = readHand(p1Hand);
    const auto deck2 = p2Hand ? readHand(*p2Hand) : deck1;
    GamePlayer player1({0, "p1", "MurderousNecromancer", "good1", deck1, false, 0}, health1);
    const GamePlayer player2({1, "p2", "Succubus", "good1", deck2, true, 0}, health2);
    player1.IsFirst = true;
    GameContext game(std::move(state), {player1, player2});
    game.StartGame(*cardDB, nullptr);
    gameContext = std::move(game);
}

// --- Moves ---

void ScriptGame::ExecuteMove(const GameMove& move) {
    GameContext next = gameContext;
    move.Execute(next);
    gameContext = std::move(next);
}

void ScriptGame::execute(const MoveOrError& move) {
    if (move.IsException()) throw platform::LuaRuntimeError(zub::MessageOf(move.Exception()));
    ExecuteMove(*move.Value());
}

void ScriptGame::Pass() {
    GameContext next = gameContext;
    next.Pass();
    gameContext = std::move(next);
}

void ScriptGame::PassAs(PassEnum type) {
    GameContext next = gameContext;
    next.State.EditPlayer(next.State.InitiativePlayerId()).PassType = type;
    next.Pass();
    gameContext = std::move(next);
}

void ScriptGame::PassTillPhase(const ScriptGamePlayer& player, GamePhaseEnum phase) {
    GameContext next = gameContext;
    AiGameExtensions::PassTillPhase(next, player.playerId, phase);
    gameContext = std::move(next);
}

void ScriptGame::DoAi() {
    ExecuteMove(*VaskAi2(gameContext.State).NextMove(gameContext));
}

GameContextInputType ScriptGame::GetInputType() const {
    return AiGameExtensions::GetInput(gameContext, true)->InputType;
}

GamePhaseEnum ScriptGame::GetPhase() const {
    return gameContext.State.Phase().Name();
}

void ScriptGame::PlayCard(const std::string& stringId) {
    const auto isPlayable = [&](const ActionCard& card) {
        return card.CanPlay && card.Card.StringId == stringId;
    };
    execute(
        AiGameExtensions::GetFirstActionCard(gameContext, isPlayable).SelectMany([](const ActionCard& card) {
            return moveOf(PlayCardMove(card.Id, {}, false));
        }));
}

void ScriptGame::PlayCardWithInputs(const std::string& stringId, int choiceIndex) {
    const auto isPlayable = [&](const ActionCard& card) {
        return card.CanPlay && card.Card.StringId == stringId;
    };
    execute(
        AiGameExtensions::GetFirstActionCard(gameContext, isPlayable).SelectMany([&](const ActionCard& card) {
            if (card.Effects.empty()) return MoveOrError::Raise("Sequence contains no elements");
            const int promptId = card.Effects.front()->Id;
            const EffectInputs answers{
                std::make_shared<ChoiceEffectInput>(choiceIndex, promptId),
                std::make_shared<TargetedEffectInput>(std::vector<EffectTarget>(), promptId + 1)};
            return moveOf(PlayCardMove(card.Id, answers, false));
        }));
}

void ScriptGame::DeclareAttackers(const ScriptCards& cards) {
    ExecuteMove(DeclareAttackersMove(idsOf(cards), false));
}

void ScriptGame::DeclareAttackersSeparate(const ScriptCards& cards) {
    ExecuteMove(DeclareAttackersMove(idsOf(cards), true));
}

void ScriptGame::DeclareBlockers(const ScriptCards& cards) {
    if (cards.empty()) throw platform::LuaRuntimeError("Sequence contains no elements");
    const GameState& state = gameContext.State;
    const GameCard blocker = state.GetCard(cards.front().cardId);
    const CardList attackers = state.GetCombatants(state.OtherPlayer(blocker.ControllerId(state)).PlayerId());
    if (attackers.empty() || !std::ranges::all_of(attackers, [&](const GameCard& attacker) {
            return attacker.CanBeBlockedBy(state, blocker);
        }))
        return;
    ExecuteMove(DeclareBlockersMove(idsOf(cards)));
}

void ScriptGame::ActivatePower(const ScriptCard& card, const std::string& description) {
    const zub::InternedText stringId = card.CardData().StringId;
    const auto isMeant = [&](const ActionCard& action) {
        return action.CanUsePowers && action.Card.StringId == stringId;
    };
    const auto isDescribed = [&](const PowerData& power) {
        return AiScriptUtil::ContainsLower(power.Description, description);
    };
    execute(AiGameExtensions::GetCardInput(gameContext)
                .SelectMany(
                    [&](const auto& input) { return AiScriptUtil::SelectSingle(input->Actions, isMeant); })
                .SelectMany([&](const ActionCard& action) {
                    return AiScriptUtil::SelectSingle(action.Powers, isDescribed);
                })
                .SelectMany([](const PowerData& power) { return moveOf(PlayPowerMove(power.Id, nullptr)); }));
}

void ScriptGame::Discard(TargetSelectorPlayerEnum player, int count) {
    ExecuteMove(DiscardMove(count, player));
}

void ScriptGame::Draw(TargetSelectorPlayerEnum player, int count) {
    GameContext next = gameContext;
    next.DrawCards(playerOf(next, player).PlayerId(), count);
    gameContext = std::move(next);
}

// --- Answers ---

void ScriptGame::ChooseEffect(const std::string& sourceStringId, const std::string& description) {
    const auto isMeant = [&](const ChoiceInfo& choice) {
        return choice.Available && AiScriptUtil::ContainsLower(choice.Description, description);
    };
    execute(promptsOf<ChoiceEffectInfo>(gameContext, sourceStringId)
                .SelectMany([](const auto& prompts) {
                    return AiScriptUtil::SelectSingle(prompts, [](const auto&) { return true; });
                })
                .SelectMany([&](const auto& prompt) {
                    const auto& choices = prompt->Choices;
                    const auto index = std::ranges::find_if(choices, isMeant) - choices.begin();
                    return AiScriptUtil::SelectSingle(choices, isMeant).SelectMany([&](const ChoiceInfo&) {
                        return moveOf(ResolveChoiceEffectMove(prompt->Id, static_cast<int>(index)));
                    });
                }));
}

void ScriptGame::SelectTarget(const std::string& sourceStringId, const std::optional<ScriptCard>& card) {
    const PromptOrError lookup = singlePrompt(gameContext, sourceStringId);
    const TargetedEffectInfo& prompt = found(lookup);
    require(card ? prompt.Targets.empty() || offers(prompt, card->cardId) : prompt.Optional);
    std::vector<EffectTarget> targets;
    if (card) targets.push_back(targetOf(*card));
    ExecuteMove(ResolveTargetedEffectMove(prompt.Id, targets));
}

void ScriptGame::SelectTargetOf(const std::string& sourceStringId, const ScriptCard& card,
                                const std::string& description) {
    const PromptOrError lookup = singlePrompt(gameContext, sourceStringId, [&](const auto& prompt) {
        return prompt->Description.find(description) != std::string::npos;
    });
    const TargetedEffectInfo& prompt = found(lookup);
    require(offers(prompt, card.cardId));
    ExecuteMove(ResolveTargetedEffectMove(prompt.Id, {targetOf(card)}));
}

void ScriptGame::SelectTargetPlayer(const std::string& sourceStringId, TargetSelectorPlayerEnum player) {
    const PromptOrError lookup =
        promptsOf<TargetedEffectInfo>(gameContext, sourceStringId).SelectMany([](const auto& prompts) {
            return AiScriptUtil::SelectFirst(prompts, [](const auto&) { return true; });
        });
    const TargetedEffectInfo& prompt = found(lookup);
    const GamePlayer& target = playerOf(gameContext, player);
    require(prompt.Targets.empty() || offers(prompt, target.PlayerId()));
    ExecuteMove(ResolveTargetedEffectMove(prompt.Id, {EffectTarget(target)}));
}

void ScriptGame::SelectTargets(const std::string& sourceStringId, const ScriptCards& cards) {
    const PromptOrError lookup = singlePrompt(gameContext, sourceStringId);
    const TargetedEffectInfo& prompt = found(lookup);
    std::vector<EffectTarget> targets;
    for (const ScriptCard& card : cards) {
        require(offers(prompt, card.cardId));
        targets.push_back(targetOf(card));
    }
    ExecuteMove(ResolveTargetedEffectMove(prompt.Id, std::move(targets)));
}

const platform::LuaClass<ScriptGame>& LuaTypeOf(const ScriptGame*) {
    using platform::LuaMethod;
    using platform::LuaProperty;
    using Self = ScriptGame;
    const auto waitsFor = [](GameContextInputType type) {
        return std::function<bool(const Self&)>(
            [type](const Self& game) { return game.GetInputType() == type; });
    };
    static const platform::LuaClass<Self> type{
        "ScriptGame",
        {LuaMethod("Init", &Self::Init),
         LuaMethod("Init", &Self::InitWith),
         LuaMethod("Pass", &Self::Pass),
         LuaMethod("Pass", &Self::PassAs),
         LuaMethod("PassTillPhase", &Self::PassTillPhase),
         LuaMethod("DoAi", &Self::DoAi),
         LuaMethod("GetInputType", &Self::GetInputType),
         LuaProperty("ResolvingTriggers", waitsFor(GameContextInputType::ResolveTrigger)),
         LuaProperty("StandardInput", waitsFor(GameContextInputType::CardInput)),
         LuaMethod("GetPhase", &Self::GetPhase),
         LuaMethod("PlayCard", &Self::PlayCard),
         LuaMethod("PlayCardWithInputs", &Self::PlayCardWithInputs),
         LuaMethod("DeclareAttackers", &Self::DeclareAttackers),
         LuaMethod("DeclareAttackersSeparate", &Self::DeclareAttackersSeparate),
         LuaMethod("DeclareBlockers", &Self::DeclareBlockers),
         LuaMethod("ActivatePower", &Self::ActivatePower),
         LuaMethod("ChooseEffect", &Self::ChooseEffect),
         LuaMethod("Discard", &Self::Discard),
         LuaMethod("Draw", &Self::Draw),
         LuaMethod("SelectTarget", &Self::SelectTarget),
         LuaMethod("SelectTarget", &Self::SelectTargetOf),
         LuaMethod("SelectTargetPlayer", &Self::SelectTargetPlayer),
         LuaMethod("SelectTargets", &Self::SelectTargets)}};
    return type;
}

} // namespace QueltServerCore
