#pragma once

#include "engine/ActionCard.h"
#include "engine/effects/EffectInput.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "engine/ViewAction.h"
#include "foundation/Shared.h"

#include <memory>
#include <optional>
#include <vector>

namespace QueltServerCore {

class ICardDatabaseV2;

// The handle on which the rules work: a state, and what the board has to show of how it came about.
//
// A context is a value, and rule operations change it. Copy it to keep a position: copying is cheap. An
// operation that throws may leave its context half changed, so whoever wants all or nothing works on a copy
// (GameMove::ProcessMove does). "Judged at the call" in the rules means: read it before you change anything.
class GameContext {
public:
    explicit GameContext(GameState state);
    // Adds the players and chooses who begins: the first one marked so, else one draw decides.
    GameContext(GameState state, const std::vector<GamePlayer>& players);

    GameState State;

    // --- What the board has to show ---
    // A computer player that looks ahead turns this off: then nothing is recorded, which saves most of the
    // work.
    bool RecordsActions = true;
    // Oldest first, without refreshes that a newer one makes useless.
    std::vector<ViewActionPtr> Actions() const;
    void AddAction(ViewActionPtr action);
    // Records an action of the kind, which is made only when it is wanted: `Show([&] { return
    // SetPlayerAction(...); })`.
    template <class Make>
    void Show(Make make) {
        if (RecordsActions) AddAction(std::make_shared<decltype(make())>(make()));
    }
    void RemoveAction(const ViewActionPtr& action);
    void ClearActions() { actions_.Clear(); }
    void ShowPlayer(int playerId); // a SetPlayerAction with the short view
    // Cards that have left the game (tokens) are left out.
    void ShowCard(int cardId);                       // a SetCardsAction with its view
    void ShowCards(const std::vector<int>& cardIds); // one SetCardsAction with all, also when empty
    void InitUi();

    CardData GetCardData(int cardId) const;
    ActionCard GetActionCard(const GameCard& card, bool fast) const {
        return actionCard(card, State.Phase().ActionsOf(card, State), fast);
    }
    // What the initiative player may do now; empty while prompts wait.
    std::vector<ActionCard> GetActionCards(bool fast) const;
    bool HasActionCards() const;
    // Calls `visit(card, actions)` for each card of which the initiative player can make use now, with what
    // it may do, in the order of GetActionCards; for none while prompts wait.
    template <class Visit>
    void VisitActions(Visit visit) const {
        if (State.ResolvingTriggers()) return;
        for (CardLocation zone : actionZones)
            for (const GameCard& card : State.AllCards(zone))
                if (card.ControllerId(State) == State.InitiativePlayerId())
                    if (const CardActions actions = State.Phase().ActionsOf(card, State); actions.Any())
                        visit(card, actions);
    }

    // --- Game start, turns, drawing ---
    void DealDecks(ICardDatabaseV2& cardDb);
    void SetPlayerUp(int playerId, const BoardSetup::Cards& cards, CardLocation location);
    void SetBoardUp(const BoardSetup* setup);
    void StartGame(ICardDatabaseV2& cardDb, const BoardSetup* boardSetup);
    void StartGame2(ICardDatabaseV2& cardDb, const BoardSetup* boardSetup);
    void StartSnapshotGame(ICardDatabaseV2& cardDb, const BoardSetup* boardSetup);
    void StartTurn();
    void SetPhase(const GamePhase& phase, int initiativePlayer = -1); // -1 keeps the present one
    void DrawCards(int playerId, int count);
    void Pass();

    // --- What players do ---
    void PlayCard(int cardId, EffectInputs inputs, bool allowEffectsWithNoTargets);
    void PlayPower(int powerId, EffectInputPtr input, bool allowEffectsWithNoTargets);
    void EnqueuePowerEffect(int powerId);
    void DeclareAttackers(const std::vector<int>& cardIds, bool separate);
    // One declaration without the pass that ends it.
    void Attack(const std::vector<int>& cardIds);
    void DeclareBlockers(const std::vector<int>& cardIds);
    void AssignDamage(const std::vector<DamageAssignment>& assignments);
    // Answers to waiting effects. An id that names none of the right kind throws an InvalidOperationError.
    void ResolveEffect(int contextId, EffectInputs inputs, bool allowEffectsWithNoTargets);
    void ResolveTargetedEffect(int contextId, std::vector<EffectTarget> targets, EffectInputs inputs,
                               bool allowEmptyTargets);
    void ResolveChoiceEffect(int contextId, int choiceIdx, bool allowEmptyTargets, EffectInputs inputs);
    void ResolveAssignDamageEffect(int contextId, std::vector<DamageAssignment> assignments,
                                   EffectInputs inputs);
    // Takes the waiting effect out of the state and carries it out; what it leads to is left waiting.
    void ExecuteEffect(const EffectContext& effect);

    // --- Outcomes and triggers ---
    void DoTriggers(const GameCard& card, TriggerTime time, const CardData* source = nullptr);
    void DoTriggers(const CardList& cards, TriggerTime time, const CardData* source = nullptr);
    // Of the cards that the player controls there, and of all cards.
    void DoTriggers(CardLocation zone, int playerId, TriggerTime time);
    void DoTriggers(TriggerTime time);
    void Break(const CardList& cards);
    void Banish(const CardList& cards, bool includeUnbanishable);
    void ResolveDamageResults(const CardList& champions, bool combatEnd);
    void ExpireProperties(BuffTiming timing);
    void ExpireProperties(int playerId, BuffTiming timing);
    void ExpireProperties(const CardList& cards, BuffTiming timing);
    void ExpireCardProperties(int cardId, BuffTiming timing);
    void ExpireLifeTime(int cardId, PropertyLifeTime lifeTime);

    // --- Zone transitions ---
    void MoveCards(const CardList& cards, CardLocation dest, MoveCardReason reason, bool bottom);
    void MoveCard(const GameCard& card, CardLocation dest, MoveCardReason reason, bool bottom,
                  bool ignoreInPlayTriggers);

    // --- Stores ---
    void AddCardProperty(const CardProperty& property) { State.CardProperties.Add(property); }
    void AddPlayerProperty(const CardProperty& property) { State.PlayerProperties.Add(property); }
    void AddCardBuff(const BuffBase& buff) { State.CardBuffs.Add(buff); }
    void AddPlayerBuff(const BuffBase& buff) { State.PlayerBuffs.Add(buff); }
    void AddEffect(EffectContextPtr effect);
    void RemoveEffect(int effectContextId);
    void SetCard(const GameCard& card, bool bottom = false);

private:
    // Where cards can be of use to the player who has the initiative.
    static constexpr CardLocation actionZones[] = {CardLocation::Hand, CardLocation::InPlay,
                                                   CardLocation::Discard};

    zub::Shared<std::vector<ViewActionPtr>> actions_;

    ActionCard actionCard(const GameCard& card, CardActions can, bool fast) const;
};

// The operations behind the developer moves.
struct TestContextHelper {
    static void AddCard(GameContext& context, CardLocation location, const std::string& cardName,
                        int ownerId);
    static void GainGold(GameContext& context, TargetSelectorPlayerEnum which);
};

} // namespace QueltServerCore
