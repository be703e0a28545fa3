/*
 * Finds a move that the rules accept by trying moves out. Attempt keeps a quiet copy of the game,
 * and Try executes each candidate on a fresh copy of that, so the caller's game stays untouched.
 * The first move that does not throw is kept in Found and ends the search. First feeds Attempt
 * with the queued prompts or, without any, with passing, attacks and blocks; NextMove falls back
 * on First when a player throws.
 */
#include "ai/LegalMoves.h"

#include "engine/GameContext.h"
#include "engine/GameMove.h"
#include "foundation/Combinations.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"

#include <algorithm>

namespace QueltServerCore::LegalMoves {

namespace {

// So many sets of targets are tried before a prompt is given up.
constexpr int patience = 1000;

// Hands out moves, the simplest first, until one works.
class Attempt {
public:
    // Each try copies this context, so it drops the recorded actions and gathers no new ones.
    explicit Attempt(const GameContext& context) : quiet_(context) {
        quiet_.RecordsActions = false;
        quiet_.ClearActions();
    }

    GameMovePtr Found;

    // Whether the search may end.
    bool Try(GameMovePtr move) {
        try {
            // A refused move may already have changed its copy, so the next try needs a new one.
            // Found is set after Execute has returned, and a throw leaves it null.
            GameContext copy = quiet_;
            move->Execute(copy);
            Found = std::move(move);
        } catch (const std::exception&) {
            // Refused: the next one, then.
        }
        return Found != nullptr;
    }

    bool Answer(const EffectInfo& prompt) {
        if (const auto* targeted = dynamic_cast<const TargetedEffectInfo*>(&prompt))
            return answerWithTargets(*targeted);
        if (const auto* choice = dynamic_cast<const ChoiceEffectInfo*>(&prompt)) return choose(*choice);
        if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(&prompt))
            return Try(std::make_shared<ResolveAssignDamageEffectMove>(prompt.Id, split(*damage)));
        return Try(std::make_shared<ResolveEffectMove>(prompt.Id));
    }

    bool Act() {
        // A player who can't pass is first tried as an attacker or blocker, with one card at a
        // time.
        if (!mustAct() && Try(std::make_shared<PassMove>())) return true;
        for (const ActionCard& card : quiet_.GetActionCards(true)) {
            if (card.CanAttack && Try(std::make_shared<DeclareAttackersMove>(std::vector{card.Id}, false)))
                return true;
            if (card.CanBlock && Try(std::make_shared<DeclareBlockersMove>(std::vector{card.Id})))
                return true;
        }
        // The last resort, even for a player who counts as unable to pass: here Execute has the
        // final word, not mustAct.
        return Try(std::make_shared<PassMove>());
    }

private:
    GameContext quiet_;

    bool mustAct() const {
        const GameState& state = quiet_.State;
        return state.GetPlayerData(state.InitiativePlayerId(), false).CantPass();
    }

    bool choose(const ChoiceEffectInfo& prompt) {
        for (std::size_t i = 0; i < prompt.Choices.size(); ++i)
            if (prompt.Choices[i].Available &&
                Try(std::make_shared<ResolveChoiceEffectMove>(prompt.Id, static_cast<int>(i))))
                return true;
        return false;
    }

    bool answerWithTargets(const TargetedEffectInfo& prompt) {
        const int offered = static_cast<int>(prompt.Targets.size());
        // A minimum above the number offered is lowered to that number, so that the loop below can
        // still try the full set.
        const int least = prompt.Optional ? 0 : std::min(prompt.MinTargets, offered);
        const auto answer = [&](std::vector<EffectTarget> targets) {
            return Try(std::make_shared<ResolveTargetedEffectMove>(prompt.Id, std::move(targets)));
        };
        if (least <= 0 && answer({})) return true;
        int tried = 0;
        // Smaller sets come first. With a minimum of 2, a maximum of 3 and four targets, up to 6
        // pairs and then 4 triples are tried.
        for (int count = std::max(least, 1); count <= std::min(prompt.MaxTargets, offered); ++count)
            for (const auto& targets : zub::Combinations::Combination(prompt.Targets, count)) {
                if (answer(targets)) return true;
                // Counts the sets of all sizes together, because their number grows fast: choosing
                // 5 of 20 targets alone gives 15504.
                if (++tried == patience) return answer({});
            }
        return answer({}); // the rules take it when all targets are gone
    }

    // The damage of an event comes without a proposal: each source then hits a target of its own.
    static std::vector<DamageAssignment> split(const AssignDamageEffectInfo& prompt) {
        std::vector<DamageAssignment> assignments = prompt.Assignments;
        // A proposal is taken as it stands, and so is an empty one when the prompt has no event
        // effect.
        if (!assignments.empty() || !prompt.EventEffect) return assignments;
        // Pairs by position and stops at the shorter list: three sources and two targets give two
        // assignments, and the third source gets none.
        for (std::size_t i = 0; i < std::min(prompt.Sources.size(), prompt.Targets.size()); ++i) {
            const DamageSource& source = prompt.Sources[i];
            const DamageTarget& target = prompt.Targets[i];
            assignments.push_back({source.CardId, target.Id, target.Type, source.Damage, source.DamageType});
        }
        return assignments;
    }
};

} // namespace

GameMovePtr NextMove(IQueltAi& player, const GameContext& context, const FailureReport& report) {
    try {
        // The player's move is returned untried. The fallback is for a player that throws, not for
        // a move that the rules would refuse.
        return player.NextMove(context);
    } catch (const std::exception& error) {
        if (report)
            report(error);
        else
            zub::ZubLogger::LogWarning("The computer player found no move and takes the simplest: " +
                                       std::string(error.what()));
        // This can throw as well, and then the exception reaches the caller.
        return First(context);
    }
}

GameMovePtr First(const GameContext& context) {
    Attempt attempt(context);
    if (context.State.ResolvingTriggers()) {
        // When no answer to the first prompt works, the later ones are tried before the search
        // gives up.
        for (const EffectInfoPtr& prompt : context.State.EffectsQueue())
            if (attempt.Answer(*prompt)) return attempt.Found;
    } else if (attempt.Act()) {
        return attempt.Found;
    }
    throw zub::InvalidOperationError("No legal move was found");
}

} // namespace QueltServerCore::LegalMoves
