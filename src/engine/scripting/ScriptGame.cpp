/*
 * Plays a game on the orders of a Lua script, which names cards and prompts by text instead of by
 * the engine's ids. Most methods look up the matching action or prompt in the input the game now
 * waits for, check it and build a move from its id. ExecuteMove then runs the move through apply,
 * which replaces gameContext only if the operation succeeds. Init starts a new game; otherwise the
 * context given to the constructor is used. Prompts raised by a move stay in the effect queue
 * until ChooseEffect or one of the SelectTarget methods answers them.
 */
#include "engine/scripting/ScriptGame.h"

#include "ai/AiGameExtensions.h"
#include "ai/AiScriptUtil.h"
#include "ai/VaskAi2.h"
#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/Deck.h"
#include "engine/GameMove.h"
#include "engine/GamePhase.h"
#include "foundation/ListExtensions.h"

namespace QueltServerCore {

namespace {

using platform::LuaRuntimeError;

// The number of cards that deckOf shares out among the entries of a hand.
constexpr int deckSize = 30;

// Looks something up. A failure becomes one of the script, with this text in front.
template <class Find>
auto lookUp(const std::string& context, Find find) {
    // Only the search runs inside the try. Callers execute the resulting move outside it, so
    // errors of the engine keep their own type. The plain auto return type copies the result,
    // which therefore outlives temporaries made by find.
    try {
        return find();
    } catch (const std::exception& error) {
        throw LuaRuntimeError(context + error.what());
    }
}

// If several copies of the card can be played, the first one is taken. The CanPlay test matters
// because the same list also holds cards that are there for other actions, such as using a power.
ActionCard playable(const GameContext& game, const std::string& cardId) {
    return lookUp("", [&] {
        return AiGameExtensions::GetFirstActionCard(game,
                                                    [&](const ActionCard& action) {
                                                        return action.CanPlay &&
                                                               action.Card.StringId.Text() == cardId;
                                                    })
            .Value();
    });
}

// The prompts of this kind that cards of that name have raised.
template <class Kind>
std::vector<std::shared_ptr<const Kind>> promptsOf(const GameContext& game, const std::string& sourceId) {
    // Prompts of another kind cast to null and are skipped. The order of the queue is kept, which
    // SelectTargetPlayer relies on when it takes the first. The list can be empty, and the
    // caller's selection has to deal with that.
    std::vector<std::shared_ptr<const Kind>> prompts;
    const auto input = AiGameExtensions::GetEffectInput(game).Value();
    for (const EffectInfoPtr& prompt : input->EffectQueue)
        if (auto found = std::dynamic_pointer_cast<const Kind>(prompt);
            found && found->SourceStringId == sourceId)
            prompts.push_back(std::move(found));
    return prompts;
}

using TargetedPrompt = std::shared_ptr<const TargetedEffectInfo>;

// The description tells apart several prompts raised by cards of one name; left out, it excludes
// none. The text is compared with a plain find, so upper and lower case must match.
TargetedPrompt targetedPrompt(const GameContext& game, const std::string& sourceId,
                              const std::string& description = {}) {
    return lookUp("Unable to find targeted effect: ", [&] {
        return AiScriptUtil::SelectSingle(promptsOf<TargetedEffectInfo>(game, sourceId),
                                          [&](const TargetedPrompt& prompt) {
                                              return prompt->Description.find(description) !=
                                                     std::string::npos;
                                          })
            .Value();
    });
}

// Compares ids alone, so it serves for cards and players alike.
bool offers(const TargetedEffectInfo& prompt, int targetId) {
    return std::ranges::find(prompt.Targets, targetId, &EffectTarget::Id) != prompt.Targets.end();
}

// Called before the move is built, so a refused target leaves the game untouched.
void require(bool isValid) {
    if (!isValid) throw LuaRuntimeError("Target not valid");
}

EffectTarget targetOf(const ScriptCard& card) {
    EffectTarget target(card.CardData());
    target.OwnerId = 0; // scripts do not tell
    return target;
}

// Keeps the order and any duplicates. An empty list gives no ids, which DeclareAttackers hands on
// as it is.
std::vector<int> idsOf(const ScriptCards& cards) {
    std::vector<int> ids;
    for (const ScriptCard& card : cards) ids.push_back(card.cardId);
    return ids;
}

// Reads entries of the form "count name". With the two entries "2 a" and "1 b", the deck gets 30 /
// 2 = 15 copies of each card, while the separate card list gets a, a, b. The division rounds down,
// so four entries give 7 copies each, 28 in all. An empty hand skips the loop and with it the
// division by zero.
std::shared_ptr<const DeckOptions> deckOf(const ScriptGame::Hand& hand, const std::vector<DbCard>& records) {
    std::vector<DbCard> deck;
    std::vector<DeckItem> cards;
    for (const std::string& entry : hand) {
        const std::vector<std::string_view> parts = zub::Split(entry, ' ');
        // Both the count and the name are needed below. Words after the second are ignored.
        if (parts.size() < 2) throw zub::FormatError("\"" + entry + "\" names no card");
        const DbCard& record = ListCardsExtensions::ById(records, parts[1]);
        deck.insert(deck.end(), deckSize / hand.size(), record);
        for (int count = zub::ParseInt(parts[0]); count > 0; --count) cards.push_back({record.stringId});
    }
    auto options = std::make_shared<DeckOptions>(Deck::FromSet(deck), std::move(cards));
    // Without shuffling, the cards stay in the order the script gave, so it can count on what is
    // drawn.
    options->Shuffle = false;
    return options;
}

} // namespace

// The loader may be null if the context already holds a running game; only Init needs it.
ScriptGame::ScriptGame(GameContext context, std::shared_ptr<IXmlLoader> loader)
    : gameContext(std::move(context)), loader_(std::move(loader)) {}

// The function copies the game as it stands when called, unlike the fixed snapshot that
// GameContextProxy hands out. It holds this, so the ScriptGame must outlive the returned player
// and stay where it is in memory.
ScriptGamePlayer ScriptGame::Player(int playerId) const {
    return {[this] { return std::make_shared<const GameContext>(gameContext); }, playerId};
}

// Everything is built in local objects, and gameContext is assigned at the very end. A bad hand
// entry or an error while starting therefore leaves the previous game in place.
void ScriptGame::Init(int health1, const Hand& hand1, int health2, const std::optional<Hand>& hand2) {
    if (!loader_) throw zub::InvalidOperationError("A new game needs a loader for its cards");
    const auto records = std::make_shared<CardDatabaseV2>(*loader_);
    GameConfig config(loader_);
    config.AutoPass = true;
    GameState state({}, config, std::make_shared<CardRepository>(loader_, records),
                    [](const std::string&) { return false; });

    GamePlayer::Identity first, second;
    first.Name = "p1";
    first.Avatar = "MurderousNecromancer";
    first.Playmat = second.Playmat = "good1";
    first.DeckOptions = deckOf(hand1, records->Cards());
    second.PlayerId = 1;
    second.Name = "p2";
    second.Avatar = "Succubus";
    // Without a second hand both players share one DeckOptions object, which works because it is
    // const.
    second.DeckOptions = hand2 ? deckOf(*hand2, records->Cards()) : first.DeckOptions;
    second.IsAi = true;
    // The identities are copied here, so they must be complete before this line. The first
    // player's IsFirst is likewise set before the context is built from the list.
    std::vector<GamePlayer> players{{first, health1}, {second, health2}};
    players[0].IsFirst = true;
    GameContext game(std::move(state), players);
    game.StartGame(*records, nullptr);
    gameContext = std::move(game);
}

// Runs the operation on a copy, so that an exception halfway through leaves gameContext as it was.
// Apart from Init, the methods that change the game go through here; a new one should do the same
// to keep that guarantee.
void ScriptGame::apply(const std::function<void(GameContext&)>& operation) {
    GameContext next = gameContext;
    operation(next);
    gameContext = std::move(next);
}

void ScriptGame::ExecuteMove(const GameMove& move) {
    apply([&](GameContext& game) { move.Execute(game); });
}

void ScriptGame::Pass() {
    apply([](GameContext& game) { game.Pass(); });
}

// The pass type is set on the same copy that then passes. If passing throws, the type is not left
// behind on the player.
void ScriptGame::Pass(PassEnum passType) {
    apply([&](GameContext& game) {
        game.State.EditPlayer(game.State.InitiativePlayerId()).PassType = passType;
        game.Pass();
    });
}

// All the passes form one operation: if one of them throws, the game stands where it was before
// the first. Just the id of the given player is used, so it does not matter if that view is out of
// date.
void ScriptGame::PassTillPhase(const ScriptGamePlayer& initiativePlayer, GamePhaseEnum phase) {
    apply(
        [&](GameContext& game) { AiGameExtensions::PassTillPhase(game, initiativePlayer.playerId, phase); });
}

// Makes one move per call. The VaskAi2 is created anew from the current state each time, so it
// remembers nothing from its earlier moves.
void ScriptGame::DoAi() {
    ExecuteMove(*VaskAi2(gameContext.State).NextMove(gameContext));
}

GameContextInputType ScriptGame::GetInputType() const {
    return AiGameExtensions::GetInput(gameContext, false)->InputType;
}

GamePhaseEnum ScriptGame::GetPhase() const {
    return gameContext.State.Phase().Name();
}

// Sends no inputs along with the card. PlayCardWithInputs is the variant that answers a choice in
// the same move.
void ScriptGame::PlayCard(const std::string& cardId) {
    ExecuteMove(PlayCardMove(playable(gameContext, cardId).Id, {}, false));
}

// Answers the card's first effect with the choice and the prompt after it with an empty list of
// targets. If the first effect has id 7, the choice goes to 7 and the empty list to 8, so the
// target prompt must be numbered directly after the choice.
void ScriptGame::PlayCardWithInputs(const std::string& cardId, int choiceIndex) {
    const ActionCard card = playable(gameContext, cardId);
    // Calling front() on an empty list would be undefined, so a card without effects is turned
    // down here.
    if (card.Effects.empty()) throw LuaRuntimeError(cardId + " asks for no choice");
    const int prompt = card.Effects.front()->Id;
    ExecuteMove(PlayCardMove(card.Id,
                             {std::make_shared<ChoiceEffectInput>(choiceIndex, prompt),
                              std::make_shared<TargetedEffectInput>(std::vector<EffectTarget>(), prompt + 1)},
                             false));
}

void ScriptGame::DeclareAttackers(const ScriptCards& attackers, bool separate) {
    ExecuteMove(DeclareAttackersMove(idsOf(attackers), separate));
}

// The attackers are the combatants of the player who does not control the first blocker. The move
// is made only if that blocker could block each of them; otherwise the method returns with no move
// and no error, and a script has to look at the game to tell.
void ScriptGame::DeclareBlockers(const ScriptCards& blockers) {
    if (blockers.empty()) throw LuaRuntimeError("No blocker is named");
    const GameState& state = gameContext.State;
    const GameCard first = state.GetCard(blockers.front().cardId);
    const CardList attackers = state.GetCombatants(state.OtherPlayer(first.ControllerId(state)).PlayerId());
    if (zub::Every(attackers, [&](const GameCard& card) { return card.CanBeBlockedBy(state, first); }))
        ExecuteMove(DeclareBlockersMove(idsOf(blockers)));
}

// Searches in two steps: the action for a card with the same StringId that can use powers now,
// then the power whose description contains the given text. Just the power's id leaves the lambda,
// because the action it comes from is local.
void ScriptGame::ActivatePower(const ScriptCard& card, const std::string& description) {
    const int power = lookUp("", [&] {
        const ActionCard action =
            AiScriptUtil::SelectSingle(AiGameExtensions::GetCardInput(gameContext).Value()->Actions,
                                       [&](const ActionCard& other) {
                                           return other.CanUsePowers &&
                                                  other.Card.StringId == card.CardData().StringId;
                                       })
                .Value();
        return AiScriptUtil::SelectSingle(action.Powers,
                                          [&](const PowerData& data) {
                                              return AiScriptUtil::ContainsLower(data.Description,
                                                                                 description);
                                          })
            .Value()
            .Id;
    });
    ExecuteMove(PlayPowerMove(power, nullptr));
}

// Finds the card's choice prompt, then the available choice whose description contains the text.
// The move is executed after lookUp has returned.
void ScriptGame::ChooseEffect(const std::string& sourceId, const std::string& description) {
    ExecuteMove(lookUp("", [&] {
        const auto prompt =
            AiScriptUtil::SelectSingle(promptsOf<ChoiceEffectInfo>(gameContext, sourceId), [](const auto&) {
                return true;
            }).Value();
        // Collects positions in the full list, not among the available choices, since the move
        // expects the former. With choices A, B and C where A is unavailable, asking for C gives
        // 2.
        std::vector<int> matching;
        for (std::size_t i = 0; i < prompt->Choices.size(); ++i)
            if (prompt->Choices[i].Available &&
                AiScriptUtil::ContainsLower(prompt->Choices[i].Description, description))
                matching.push_back(static_cast<int>(i));
        const int index = AiScriptUtil::SelectSingle(matching, [](int) { return true; }).Value();
        return ResolveChoiceEffectMove(prompt->Id, index);
    }));
}

// Goes through a move, which receives the player as the enum and works out who is meant. Draw
// instead calls the context directly and has to translate the enum itself.
void ScriptGame::Discard(TargetSelectorPlayerEnum player, int count) {
    ExecuteMove(DiscardMove(count, player));
}

void ScriptGame::Draw(TargetSelectorPlayerEnum player, int count) {
    apply([&](GameContext& game) {
        game.DrawCards(GameState_TargetSelectorPlayer::GetPlayer(game.State, player).PlayerId(), count);
    });
}

// Answers a target prompt with one card or, if none is given, with an empty list.
void ScriptGame::SelectTarget(const std::string& sourceId, const std::optional<ScriptCard>& card) {
    const TargetedPrompt prompt = targetedPrompt(gameContext, sourceId);
    // Without a card the prompt has to be optional. With one, the card must be among the targets
    // offered, unless the prompt lists none, in which case there is nothing to compare with and it
    // is accepted.
    require(card ? prompt->Targets.empty() || offers(*prompt, card->cardId) : prompt->Optional);
    std::vector<EffectTarget> targets;
    if (card) targets.push_back(targetOf(*card));
    ExecuteMove(ResolveTargetedEffectMove(prompt->Id, std::move(targets)));
}

// Stricter than the overload without a description: a prompt that lists no targets refuses the
// card here.
void ScriptGame::SelectTarget(const std::string& sourceId, const ScriptCard& card,
                              const std::string& description) {
    const TargetedPrompt prompt = targetedPrompt(gameContext, sourceId, description);
    require(offers(*prompt, card.cardId));
    ExecuteMove(ResolveTargetedEffectMove(prompt->Id, {targetOf(card)}));
}

// Takes the first prompt of the source card in queue order, where the card versions go through
// SelectSingle. A prompt without listed targets accepts either player.
void ScriptGame::SelectTargetPlayer(const std::string& sourceId, TargetSelectorPlayerEnum player) {
    const TargetedPrompt prompt = lookUp("Unable to find targeted effect: ", [&] {
        return AiScriptUtil::SelectFirst(promptsOf<TargetedEffectInfo>(gameContext, sourceId),
                                         [](const auto&) { return true; })
            .Value();
    });
    const EffectTarget target(GameState_TargetSelectorPlayer::GetPlayer(gameContext.State, player));
    require(prompt->Targets.empty() || offers(*prompt, target.Id));
    ExecuteMove(ResolveTargetedEffectMove(prompt->Id, {target}));
}

// Checks all cards before the move is made, so one wrong card means that no target is sent. An
// empty list passes the loop and resolves the prompt without targets.
void ScriptGame::SelectTargets(const std::string& sourceId, const ScriptCards& cards) {
    const TargetedPrompt prompt = targetedPrompt(gameContext, sourceId);
    std::vector<EffectTarget> targets;
    for (const ScriptCard& card : cards) {
        require(offers(*prompt, card.cardId));
        targets.push_back(targetOf(card));
    }
    ExecuteMove(ResolveTargetedEffectMove(prompt->Id, std::move(targets)));
}

const platform::LuaClass<ScriptGame>& LuaTypeOf(const ScriptGame*) {
    using platform::LuaMethod;
    using platform::LuaProperty;
    using Game = ScriptGame;
    using Text = const std::string&;
    using Player = TargetSelectorPlayerEnum;
    // Names listed twice differ in their parameters: Init with just the hands gives both players
    // 30 health, while the longer form takes it from the script. Overloaded members such as Pass
    // and SelectTarget are wrapped in lambdas, because a bare member pointer would be ambiguous.
    // DeclareAttackers and DeclareAttackersSeparate share one method and differ in its flag.
    static const platform::LuaClass<Game> type{
        "ScriptGame",
        {LuaMethod("Init", [](Game& g, const Game::Hand& hand1,
                              const std::optional<Game::Hand>& hand2) { g.Init(30, hand1, 30, hand2); }),
         LuaMethod("Init", &Game::Init),
         LuaMethod("Pass", [](Game& g) { g.Pass(); }),
         LuaMethod("Pass", [](Game& g, PassEnum type) { g.Pass(type); }),
         LuaMethod("PassTillPhase", &Game::PassTillPhase),
         LuaMethod("DoAi", &Game::DoAi),
         LuaMethod("GetInputType", &Game::GetInputType),
         LuaProperty("ResolvingTriggers",
                     [](const Game& g) { return g.GetInputType() == GameContextInputType::ResolveTrigger; }),
         LuaProperty("StandardInput",
                     [](const Game& g) { return g.GetInputType() == GameContextInputType::CardInput; }),
         LuaMethod("GetPhase", &Game::GetPhase),
         LuaMethod("PlayCard", &Game::PlayCard),
         LuaMethod("PlayCardWithInputs", &Game::PlayCardWithInputs),
         LuaMethod("DeclareAttackers",
                   [](Game& g, const ScriptCards& cards) { g.DeclareAttackers(cards, false); }),
         LuaMethod("DeclareAttackersSeparate",
                   [](Game& g, const ScriptCards& cards) { g.DeclareAttackers(cards, true); }),
         LuaMethod("DeclareBlockers", &Game::DeclareBlockers),
         LuaMethod("ActivatePower", &Game::ActivatePower),
         LuaMethod("ChooseEffect", &Game::ChooseEffect),
         LuaMethod("Discard", [](Game& g, Player player, int count) { g.Discard(player, count); }),
         LuaMethod("Draw", [](Game& g, Player player, int count) { g.Draw(player, count); }),
         LuaMethod("SelectTarget",
                   [](Game& g, Text source, const std::optional<ScriptCard>& card) {
                       g.SelectTarget(source, card);
                   }),
         LuaMethod("SelectTarget", [](Game& g, Text source, const ScriptCard& card,
                                      Text description) { g.SelectTarget(source, card, description); }),
         LuaMethod("SelectTargetPlayer", &Game::SelectTargetPlayer),
         LuaMethod("SelectTargets", &Game::SelectTargets)}};
    return type;
}

} // namespace QueltServerCore
