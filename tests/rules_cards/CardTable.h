/*
 * Sets up a real-time game on the loaded card definitions and lets a test put cards in any zone,
 * play them, answer prompts and pass through turns. Add and its shorthand InPlay bring cards in by
 * string id and return the number by which later calls name them. Play and Answer drive the
 * Context, whose prompts wait at the front of the effects queue; PassUntil and EndTurn decline
 * those met on the way. The loader, records and repository are built once and shared, while each
 * table has its own state.
 */
#pragma once

#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/XmlLoaders.h"
#include "engine/effects/EffectInfo.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/GameContext.h"
#include "engine/GamePhase.h"
#include "foundation/StringUtils.h"

#include <algorithm>
#include <stdexcept>

namespace QueltServerCore {

// The real cards on a table: player 0 ("I") has the turn, player 1 is the opponent. Both have 30 health and a
// deck of ten Sea Titans.
class CardTable {
public:
    static constexpr int Me = 0, Opponent = 1;

    CardTable() : Context(newState(), {player(Me, true), player(Opponent, false)}) {
        Context.RecordsActions = false;
        State().SetInitiativePlayer(Me);
        State().EditPlayer(Me).TurnNumber = 1;
        // The decks are filled in the body because Add works on the finished Context.
        for (int player : {Me, Opponent})
            for (int i = 0; i < 10; ++i) Add("sea_titan", player, CardLocation::Deck);
    }

    GameContext Context;
    GameState& State() { return Context.State; }

    static std::shared_ptr<CardDatabaseV2> Records() {
        static const auto records = std::make_shared<CardDatabaseV2>(*loader());
        return records;
    }
    static std::shared_ptr<CardRepository> Repository() {
        static const auto repository = std::make_shared<CardRepository>(loader(), Records());
        return repository;
    }

    int Add(std::string_view id, int player, CardLocation location) {
        GameCard card = Repository()->LoadCard(id, player, location, State());
        State().AddCard(card);
        // A card put straight into play has its continuous ability applied at once, so that its
        // effect is there when Add returns. Both flags are set before the resolving.
        if (card.Definition->HasContinuousAbility && location == CardLocation::InPlay) {
            State().HasContinuousInGame = State().CardContinuousNeedUpdate = true;
            EffectsExtension::ResolveContinuousEffects(Context);
        }
        return card.Id;
    }
    int InPlay(std::string_view id, int player = Me) { return Add(id, player, CardLocation::InPlay); }

    // Plays the card for gold out of nowhere, and answers its prompts: targets by card id, a choice by index.
    int Play(std::string_view id, std::vector<int> answers = {}) {
        // The card is played by whoever has the initiative, which need not be Me. Gold is set to
        // 1, not raised by 1, so earlier gold is lost.
        const int player = State().InitiativePlayerId();
        State().EditPlayer(player).Gold = 1;
        const int card = Add(id, player, CardLocation::Hand);
        Context.PlayCard(card, {}, false);
        Answer(std::move(answers));
        return card;
    }

    void Answer(std::vector<int> answers) {
        // The front of the queue is read anew for each answer, because resolving one prompt can
        // bring up the next. The answers {-2, 0} name the opponent as a target and then option 0
        // of a choice.
        for (int answer : answers) {
            if (!State().ResolvingTriggers()) throw std::logic_error("nothing is asked");
            const EffectInfoPtr prompt = State().EffectsQueue().front();
            if (dynamic_cast<const ChoiceEffectInfo*>(prompt.get()))
                Context.ResolveChoiceEffect(prompt->Id, answer, false, {});
            else
                Context.ResolveTargetedEffect(prompt->Id, {target(*prompt, answer)}, {}, false);
        }
    }
    // Says no to everything, or takes the first targets where there is no way out.
    void Decline() {
        while (State().ResolvingTriggers()) {
            const EffectInfoPtr prompt = State().EffectsQueue().front();
            // A prompt that is no TargetedEffectInfo ends here with std::bad_cast.
            const auto& targeted = dynamic_cast<const TargetedEffectInfo&>(*prompt);
            // An optional prompt gets no targets; one that needs two gets the first two on offer.
            const std::size_t count = targeted.Optional ? 0 : targeted.MinTargets;
            Context.ResolveTargetedEffect(
                prompt->Id,
                {targeted.Targets.begin(), targeted.Targets.begin() + static_cast<std::ptrdiff_t>(count)}, {},
                false);
        }
    }

    void PassUntil(GamePhaseEnum phase) {
        // Passes at least once, so asking for the phase the game is already in runs on until that
        // phase comes again.
        do {
            Context.Pass();
            Decline();
        } while (State().Phase().Name() != phase && !State().GameEnded());
    }
    void EndTurn() {
        const int current = State().CurrentPlayerId();
        while (State().CurrentPlayerId() == current && !State().GameEnded())
            PassUntil(GamePhaseEnum::Cur_MainPhase);
    }

    GameCard Card(int id) { return State().GetCard(id); }
    // Where the card lies; nowhere when it has left the game.
    CardLocation Where(int id) {
        const GameCard* card = State().FindCard(id);
        return card ? card->Location : CardLocation::Null;
    }
    int Count(CardLocation location, int player) { return State().CountCards(location, player); }
    int Health(int player) { return State().GetPlayer(player).Health; }

private:
    static std::shared_ptr<IXmlLoader> loader() {
        static const auto loader = std::make_shared<OrvelXmlLoader>();
        return loader;
    }

    // The fixed start value 1 makes chance run alike on every table.
    static GameState newState() {
        return {zub::ZubRandom(1), GameConfig::GetConfig(GameType::Realtime, loader()), Repository(),
                [](const std::string&) { return false; }};
    }

    static GamePlayer player(int id, bool isFirst) {
        GamePlayer::Identity identity;
        identity.PlayerId = id;
        GamePlayer player(identity, 30);
        player.IsFirst = isFirst;
        return player;
    }

    // Players have the ids -1 (I) and -2 here, so that they can't be taken for cards.
    static EffectTarget target(const EffectInfo& prompt, int answer) {
        const auto& targets = dynamic_cast<const TargetedEffectInfo&>(prompt).Targets;
        const TargetType type = answer < 0 ? TargetType::Player : TargetType::Card;
        // Here -1 becomes player 0 and -2 becomes player 1, while 0 and above stay card ids.
        const int id = answer < 0 ? -1 - answer : answer;
        // Only a target that the prompt offers is handed back; an answer outside the list throws.
        for (const EffectTarget& target : targets)
            if (target.Id == id && target.TargetType == type) return target;
        throw std::logic_error("that is no target of: " + prompt.Description);
    }
};

} // namespace QueltServerCore
