/*
 * Reads script actions and card tests from XML and runs them against the game state. GetInstance
 * makes an action by name, Init then fills it, and Execute looks for fitting cards and returns a
 * move, or null when there is none. Play actions search by name and then by selector; declarations
 * share a wider search and cut or add up its result according to Mode. A CardTestData waits until
 * its conditions hold, runs its asserts once and keeps their results.
 */
#include "engine/encounters/CardScriptAction.h"

#include "cards/CardRepository.h"
#include "engine/ActionCard.h"
#include "engine/EngineLog.h"
#include "engine/GameContext.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>

namespace QueltServerCore {

using namespace zub::XmlExtensions;
using pugi::xml_node;
using zub::Field;
using zub::Member;
using zub::MemberTable;

namespace {

std::vector<ConditionPtr> readConditions(const xml_node& parent, CardRepository& repository) {
    std::vector<ConditionPtr> conditions;
    for (const xml_node& child : GetElements(parent)) conditions.push_back(repository.GetCondition(child));
    return conditions;
}

struct PlayCard : CardScriptAction {
    const char* Kind() const override { return "PlayCard"; }

    // One of the cards that can be played: chance gives each a number, and the greatest wins.
    GameMovePtr Execute(GameContext& context) override {
        // A number is drawn for each playable card and for no other, so a change to the draws here
        // shifts the later numbers of the same generator. On a tie the later card wins, as only a
        // smaller number is passed over: 40, 90, 90 picks the third.
        int chosen = -1, greatest = -1;
        for (const ActionCard& card : candidates(context)) {
            if (!card.CanPlay) continue;
            const int number = context.State.Random.NextInt();
            if (number < greatest) continue;
            greatest = number;
            chosen = card.Id;
        }
        if (greatest < 0) return nullptr;
        return std::make_shared<PlayCardMove>(chosen, EffectInputs{}, false);
    }
};

struct PlayPower : CardScriptAction {
    const char* Kind() const override { return "PlayPower"; }

    GameMovePtr Execute(GameContext& context) override {
        GameMovePtr move;
        for (const ActionCard& card : candidates(context)) {
            if (!card.CanUsePowers) continue;
            // The loops do not stop at a match, so the last one wins. The script's Id is compared
            // with StringId, while the move carries the power's own Id.
            for (const PowerData& power : card.Powers)
                if (power.StringId == Id) move = std::make_shared<PlayPowerMove>(power.Id, nullptr);
        }
        return move;
    }
};

// Champions that attack or block together.
struct Declaration : CardScriptAction {
    int MaxChampions = 1;
    std::string Mode = "simple";

protected:
    using Ids = std::vector<int>;

    // All that can, of those that the action is about; of all there are when it finds none.
    Ids able(const GameContext& context, bool ActionCard::*can) {
        // Either setting can raise the limit: 1 and 3 give 3. The result is stored in the action,
        // and running it again changes nothing more.
        MaxChampions = std::max(MaxChampions, MaxQuatity);
        std::vector<ActionCard> cards;
        if (!CardName.empty()) {
            cards = GetActionCardsByName(CardName, context);
            log(context, cards);
        }
        // The search widens only while no cards are found. A named card that is found but cannot
        // act ends it, so the result is empty and is not filled up with other cards.
        if (cards.empty() && TargetSelector) {
            const CardList selected = TargetSelector->GetCardTargets({nullptr, context.State});
            log(context, selected);
            cards = GetActionCardsByGameCards(selected, context);
        }
        if (cards.empty()) cards = context.GetActionCards(true);
        Ids ids;
        for (const ActionCard& card : cards)
            if (card.*can) ids.push_back(card.Id);
        return ids;
    }

    Ids atMost(Ids ids) const {
        // A limit of 0 or less means none. With 2, the first two of four ids stay.
        if (MaxChampions > 0 && ids.size() > static_cast<std::size_t>(MaxChampions))
            ids.resize(static_cast<std::size_t>(MaxChampions));
        return ids;
    }

    // The first ones whose values add up to the goal; nobody when all together fall short.
    template <class Value>
    static Ids enough(const GameState& state, Ids ids, int goal, Value value) {
        // Cards are taken in list order, without a search for the smallest group. Goal 5 with
        // values 2, 4, 3 stops at 6 and keeps two cards; goal 10 is out of reach, as all come to
        // 9, and gives an empty list.
        int sum = 0;
        for (std::size_t i = 0; i < ids.size(); ++i) {
            sum += value(state.GetCard(ids[i]));
            if (sum < goal) continue;
            ids.resize(i + 1);
            return ids;
        }
        return {};
    }

    static CardList select(const GameState& state, const char* selector) {
        return CardRepository::ParseCardsTargetSelector(selector, false)->GetCardTargets({nullptr, state});
    }

private:
    template <class Cards>
    static void log(const GameContext& context, const Cards& cards) {
        nlohmann::ordered_json list = nlohmann::ordered_json::array();
        for (const auto& card : cards) list.push_back(card.ToString());
        // The text goes in as an argument, since the braces of JSON would be taken for
        // placeholders in a format string.
        LogInfo(context, "{}", zub::ObjectExtensions::PrettyJson(list));
    }
};

struct DeclareAttackers : Declaration {
    const char* Kind() const override { return "DeclareAttackers"; }

    GameMovePtr Execute(GameContext& context) override {
        zub::ZubLogger::Log("[DeclareAttackers] Mode = " + Mode);
        Ids ids = able(context, &ActionCard::CanAttack);
        // The test for an empty list must come first, as againstLargest may take the front one.
        // Any Mode but largest falls back to the plain limit, and MaxChampions has no say in
        // largest.
        if (!ids.empty())
            ids = zub::ToLower(Mode) == "largest" ? againstLargest(context.State, ids) : atMost(ids);
        if (ids.empty()) return nullptr;
        return std::make_shared<DeclareAttackersMove>(std::move(ids), false);
    }

    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&DeclareAttackers::MaxChampions>("MaxAttackers"),
                                         Field<&DeclareAttackers::Mode>("Mode")};
        static const MemberTable table{"DeclareAttackers", &CardScriptAction::GetMembers(), members};
        return table;
    }

private:
    // As many as break the largest champion that may block.
    static Ids againstLargest(const GameState& state, const Ids& ids) {
        const CardList blockers =
            select(state, "Opponent.InPlay.Position(Position:Prepared).OrderBy(Defense:desc).Take(1)");
        // Without a blocker there is no Defense to reach, and the first able card attacks alone.
        if (blockers.empty()) return {ids.front()};
        // Defense 5 against Offense 3, 2, 4 sends the first two. A total below the Defense sends
        // nobody, and Execute then returns null.
        return enough(state, ids, blockers.front().Defense(state),
                      [&](const GameCard& card) { return card.Offense(state, true); });
    }
};

struct DeclareBlockers : Declaration {
    const char* Kind() const override { return "DeclareBlockers"; }

    GameMovePtr Execute(GameContext& context) override {
        Ids ids = able(context, &ActionCard::CanBlock);
        const std::string mode = zub::ToLower(Mode);
        if (!ids.empty())
            ids = mode == "largest"        ? toBreakAttackers(context.State, ids)
                  : mode == "preventdeath" ? againstBreakthrough(context.State, ids)
                                           : atMost(ids);
        if (ids.empty()) return nullptr;
        return std::make_shared<DeclareBlockersMove>(std::move(ids));
    }

    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&DeclareBlockers::MaxChampions>("MaxBlockers"),
                                         Field<&DeclareBlockers::Mode>("Mode")};
        static const MemberTable table{"DeclareBlockers", &CardScriptAction::GetMembers(), members};
        return table;
    }

private:
    // The goal is the Defense of all breakable attackers together: 3 and 4 make 7, and blockers
    // with Offense 5, 1, 2 are all needed, as the sums run 5, 6, 8.
    static Ids toBreakAttackers(const GameState& state, const Ids& ids) {
        const CardList attackers =
            select(state, "Opponent.InPlay.Is(Property:Attacker)+NotIs(Property:Unbreakable)");
        if (attackers.empty()) {
            zub::ZubLogger::LogWarning("[GetCardsToKillAttackers] no attackers in block phase");
            return {};
        }
        int defense = 0;
        for (const GameCard& attacker : attackers) defense += attacker.Defense(state);
        return enough(state, ids, defense, [&](const GameCard& card) { return card.Offense(state, true); });
    }

    static Ids againstBreakthrough(const GameState& state, const Ids& ids) {
        const CardList attackers =
            select(state, "Opponent.InPlay.Is(Property:Attacker)+Is(Property:Breakthrough)");
        // Unlike toBreakAttackers, which declares nobody when it finds no attackers, this still
        // lets the first able card block. The caller makes sure that there is one.
        if (attackers.empty()) return {ids.front()};
        int offense = 0;
        for (const GameCard& attacker : attackers) offense += attacker.Offense(state, true);
        // Here the blockers' Defense is weighed against the attackers' Offense, the reverse of
        // toBreakAttackers. Offense 4 and 2 make 6, so of Defense 3, 3, 5 the first two block.
        return enough(state, ids, offense, [&](const GameCard& card) { return card.Defense(state); });
    }
};

} // namespace

// --- Steps ---

void CardScriptStep::Init(const xml_node& element, CardRepository& repository) {
    SetAttributesFromXml(*this, element);
    if (const xml_node selector = GetChildElement(element, "TargetSelector"))
        TargetSelector = repository.ParseTargetSelector(selector, false);
    // Conditions may stand inside a Conditions element or directly in the step, as elements whose
    // names begin with If. Both kinds join one list in the order of the XML; this loop passes over
    // other children.
    for (const xml_node& child : GetElements(element)) {
        const std::string_view name = child.name();
        if (name == "Conditions")
            std::ranges::move(readConditions(child, repository), std::back_inserter(Conditions));
        else if (name.starts_with("If"))
            Conditions.push_back(repository.GetCondition(child));
    }
}

// The request has no card, so a condition that calls RequiredCard throws here.
bool CardScriptStep::ConditionsMet(const GameState& state) const {
    return AllMet(Conditions, {nullptr, state});
}

const MemberTable& CardScriptStep::GetMembers() const {
    static const Member members[] = {Field<&CardScriptStep::Id>("Id")};
    static const MemberTable table{"CardScriptStep", nullptr, members};
    return table;
}

const MemberTable& CardScriptAction::GetMembers() const {
    static const Member members[] = {Field<&CardScriptAction::CardName>("CardName"),
                                     Field<&CardScriptAction::CardCategory>("CardCategory"),
                                     Field<&CardScriptAction::MaxQuatity>("MaxQuatity")};
    static const MemberTable table{"CardScriptAction", &CardScriptStep::GetMembers(), members};
    return table;
}

// Names must match exactly, including case. Each call makes a new object, which matters because
// Init and some Execute methods change the action. A new kind of action needs a line here.
std::shared_ptr<CardScriptAction> CardScriptAction::GetInstance(std::string_view name) {
    if (name == "DeclareAttackers") return std::make_shared<DeclareAttackers>();
    if (name == "DeclareBlockers") return std::make_shared<DeclareBlockers>();
    if (name == "PlayCard") return std::make_shared<PlayCard>();
    if (name == "PlayPower") return std::make_shared<PlayPower>();
    throw zub::ArgumentError(zub::Format("Can't find type {0} of CardScriptAction", name));
}

std::vector<ActionCard> CardScriptAction::GetActionCardsByName(const std::string& name,
                                                               const GameContext& context) const {
    // An empty name finds nothing rather than everything, which lets callers go on to the
    // selector.
    if (name.empty()) return {};
    std::vector<ActionCard> cards = context.GetActionCards(true);
    std::erase_if(cards, [&](const ActionCard& card) { return card.Card.StringId != name; });
    return cards;
}

std::vector<ActionCard> CardScriptAction::GetActionCardsByGameCards(const CardList& cards,
                                                                    const GameContext& context) const {
    // The match goes by StringId and not by the card's own Id, so other copies of a selected card
    // come in too.
    std::vector<ActionCard> found;
    for (const GameCard& card : cards)
        std::ranges::move(GetActionCardsByName(card.StringId(), context), std::back_inserter(found));
    return found;
}

// The selector is asked only when the name finds nothing. Unlike able, this does not fall back to
// all action cards, so an action with neither name nor selector has no candidates.
std::vector<ActionCard> CardScriptAction::candidates(const GameContext& context) const {
    std::vector<ActionCard> cards = GetActionCardsByName(CardName, context);
    if (cards.empty() && TargetSelector)
        cards = GetActionCardsByGameCards(TargetSelector->GetCardTargets({nullptr, context.State}), context);
    return cards;
}

// --- Tests ---

const MemberTable& Assert::GetMembers() const {
    static const Member members[] = {Field<&Assert::Name>("Name"), Field<&Assert::Type>("Type")};
    static const MemberTable table{"Assert", nullptr, members};
    return table;
}

void Assert::Execute(const GameState& state) {
    // Type is the expected outcome: with false, the check passes when the conditions do not all
    // hold. Without conditions Passed keeps the value it had.
    if (!Conditions.empty()) Passed = AllMet(Conditions, {nullptr, state}) == Type;
}

const MemberTable& CardTestData::GetMembers() const {
    static const Member members[] = {Field<&CardTestData::Description>("Description")};
    static const MemberTable table{"CardTestData", nullptr, members};
    return table;
}

void CardTestData::Init(const xml_node& element, CardRepository& repository) {
    SetAttributesFromXml(*this, element);
    // These decide when the test runs, while the conditions inside the other children are what
    // each assert checks.
    Conditions = readConditions(GetChildElement(element, "Conditions"), repository);
    for (const xml_node& child : GetElements(element)) {
        if (std::string_view(child.name()) == "Conditions") continue;
        Assert& check = Asserts.emplace_back();
        SetAttributesFromXml(check, child);
        check.Conditions = readConditions(child, repository);
    }
}

void CardTestData::Execute(const GameState& state) {
    // Can be called on one state after another: nothing happens until the conditions hold, and
    // from then on the first results stay.
    if (Completed || !AllMet(Conditions, {nullptr, state})) return;
    for (Assert& check : Asserts) check.Execute(state);
    Completed = true;
}

bool CardTestData::Passed() const {
    // True also for an empty list. It does not tell whether the asserts have run; Completed does.
    return std::ranges::all_of(Asserts, &Assert::Passed);
}

CardTestData CardTestData::Clone() const {
    CardTestData copy = *this;
    // The copy keeps the results but serves only as a record: an assert without conditions leaves
    // Passed alone when it is run. The original keeps its own lists.
    copy.Conditions.clear();
    for (Assert& check : copy.Asserts) check.Conditions.clear();
    return copy;
}

} // namespace QueltServerCore
