/*
 * Tests card definitions against the rules engine itself: for each element it asks for the object
 * of that name and sets the attributes on it, so that what the rules refuse is reported.
 * CheckCards collects the ids of all cards first, because a definition may name another card, then
 * checks the shared selectors and advice, then card after card. DefinitionCheck goes down through
 * abilities, effects, conditions and selectors by recursion and hands each finding to its report
 * function, which adds the place.
 */
#include "Checks.h"

#include "cards/CardRepository.h"
#include "engine/CardProperty.h"
#include "engine/effects/Ability.h"
#include "engine/effects/Condition.h"
#include "engine/effects/Effect.h"
#include "engine/effects/TargetSelector.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <functional>
#include <set>

using namespace QueltServerCore;

namespace {

using Names = std::set<std::string, std::less<>>;

const Names rarities = {"common", "uncommon", "rare", "legendary"};
const Names textIcons = {"expend", "a", "offense", "defense", "0", "1", "good", "evil", "sage", "wild"};
// How computer players can judge a target.
const Names judgements = {"Banish",  "BanishDiscard", "Board",    "BreakCombat", "Buff",
                          "Damage",  "Discard",       "Erase",    "Player",      "PutToPlay",
                          "Recover", "Recycle",       "Transform"};
// Triggers whose effects may happen when their champion has left play.
const Names lastDeeds = {"ThisChampionBroken", "DealsDamage", "DamagesAnOpponent"};

bool isProperty(std::string_view name) {
    return CardProperties::Find(name) != PropertyId::Unknown;
}

// Walks a definition and asks the rules for every element and attribute in it.
class DefinitionCheck {
public:
    DefinitionCheck(const Names& cardIds, const pugi::xml_node& refs,
                    std::function<void(const std::string&)> report)
        : cardIds_(cardIds), refs_(refs), report_(std::move(report)) {}

    // The parts may be missing: pugixml answers with an empty node, whose children are an empty
    // range, so the loops need no test of their own.
    void Card(const pugi::xml_node& card) {
        for (const pugi::xml_node& property : card.child("Properties").children())
            checkProperty(property.attribute("Name").value());
        if (const pugi::xml_node effect = card.child("MainEffect").first_child()) checkEffect(effect);
        for (const pugi::xml_node& ability : card.child("Abilities").children()) checkAbility(ability);
    }

    void Conditions(const pugi::xml_node& parent) {
        for (const pugi::xml_node& condition : zub::XmlExtensions::GetElements(parent))
            checkCondition(condition);
    }

    // Serves shared selectors and those written inside a card. `ref` and `id` are links to the
    // shared ones and not members, so they are left out of the member check, and a ref has to be
    // found among the shared selectors.
    void Selector(const pugi::xml_node& selector) {
        checkMembers(std::make_shared<TargetSelector>(), selector, {"ref", "id"});
        if (const char* id = selector.attribute("ref").value(); *id && !shared(id))
            report_("there is no shared selector '" + std::string(id) + "'");
        checkSelectorTexts(selector);
        for (const pugi::xml_node& cards : selector.children("Cards")) {
            checkMembers(std::make_shared<TargetSelectorLoc>(), cards);
            for (const pugi::xml_node& filter : cards.children())
                checkObject(filter, [&] { return TargetCardFilter::GetInstance(filter.name()); });
        }
        for (const pugi::xml_node& players : selector.children("Players")) {
            checkMembers(std::make_shared<TargetSelectorPlayer>(), players);
            for (const pugi::xml_node& filter : players.children())
                checkObject(filter, [&] { return TargetPlayerFilter::GetInstance(filter.name()); });
        }
    }

private:
    // Gives an empty node when there is none; it counts as false, and goesByController finds
    // nothing in it.
    pugi::xml_node shared(const char* selectorId) const {
        return refs_.find_child_by_attribute("TargetSelector", "id", selectorId);
    }

    // Keeps one exception from ending the check: it becomes a message with the element's name, and
    // the walk goes on with what comes after.
    template <class Action>
    void attempt(const pugi::xml_node& element, Action action) {
        try {
            action();
        } catch (...) {
            report_("<" + std::string(element.name()) + ">: " + zub::MessageOf(std::current_exception()));
        }
    }

    // make() is called inside the attempt, so an element name that the rules turn down with an
    // exception is reported too. Its attributes then stay unchecked.
    template <class Make>
    void checkObject(const pugi::xml_node& element, Make make, const Names& others = {}) {
        attempt(element, [&] { checkMembers(make(), element, others); });
    }

    // Every attribute has to name a member, and its value has to be one. `others` are read by the card
    // loader.
    void checkMembers(const std::shared_ptr<zub::Bindable>& object, const pugi::xml_node& element,
                      const Names& others = {}) {
        for (const pugi::xml_attribute& attribute : element.attributes()) {
            const std::string name = attribute.name();
            // Also skips checkValue, so a caller that wants these tested has to do it itself, as
            // checkCondition does with its selector texts.
            if (others.contains(name)) continue;
            const zub::Member* member = find(*object, name);
            if (!member)
                report_("<" + std::string(element.name()) + "> has no attribute \"" + name + "\"");
            else
                attempt(element,
                        [&] { zub::SetMember(*object, *member, std::string_view(attribute.value())); });
            checkValue(name, attribute.value());
        }
    }

    // Looks from the object's own table up through those of its bases, so inherited members count
    // and the nearest one wins.
    static const zub::Member* find(const zub::Bindable& object, std::string_view name) {
        for (const zub::MemberTable* table = &object.GetMembers(); table; table = table->Base)
            for (const zub::Member& member : table->Members)
                if (member.AttributeName() == name) return &member;
        return nullptr;
    }

    // Names that the rules take as text and would look for in vain.
    void checkValue(std::string_view attribute, const std::string& value) {
        if (attribute == "Property" || attribute == "Properties")
            for (std::string_view name : zub::Split(value, ',')) checkProperty(name);
        // Ids of cards, one or several. The Name of the card itself or of its properties doesn't
        // come this way, because Card() passes neither element to checkMembers.
        if (attribute == "Name" || attribute == "Names")
            for (std::string_view id : zub::Split(value, ','))
                if (!cardIds_.contains(id)) report_("there is no card '" + std::string(id) + "'");
        if (attribute == "Timing" && value == "Permanent")
            report_("saved games forget what is permanent; use the timing TillRemoveFromPlay");
        // Tokens are cards too, with an id made from the type: Wolf asks for wolf_token.
        if (attribute == "TokenType" && !cardIds_.contains(zub::ToLower(value) + "_token"))
            report_("there is no " + value + " token");
        if (attribute == "TargetEffectType" && !judgements.contains(value))
            report_("computer players can't judge targets by \"" + value + "\"");
        if (attribute == "Count") checkCount(value);
    }

    // A number, or a selector whose cards are counted.
    void checkCount(const std::string& value) {
        // The full stop tells the two apart: a text with one is parsed as a card selector, any
        // other as a number. The parsed result is dropped; what counts is whether the parser
        // throws.
        if (value.find('.') != std::string::npos)
            checkSelectorText(value, true);
        else
            zub::ParseInt(value);
    }

    void checkProperty(std::string_view name) {
        if (!isProperty(name)) report_("there is no card property '" + std::string(name) + "'");
    }

    void checkSelectorTexts(const pugi::xml_node& element) {
        for (const bool cards : {true, false}) {
            const std::string text = element.attribute(cards ? "SelectCards" : "SelectPlayers").value();
            if (!text.empty()) attempt(element, [&] { checkSelectorText(text, cards); });
        }
    }

    void checkSelectorText(const std::string& text, bool cards) {
        if (cards)
            CardRepository::ParseCardsTargetSelector(text, false);
        else
            CardRepository::ParsePlayerTargetSelector(text, false);
        // The properties named inside the text are looked up apart from the parsing. From
        // "Property:Ambush)" this takes Ambush; without a bracket the name runs to the end of the
        // text.
        constexpr std::string_view label = "Property:";
        for (std::size_t at = text.find(label); at != std::string::npos; at = text.find(label, at + 1))
            checkProperty(
                std::string_view(text).substr(at + label.size(), text.find(')', at) - at - label.size()));
    }

    void checkCondition(const pugi::xml_node& condition) {
        checkObject(condition, [&] { return Condition::GetInstance(condition.name()); },
                    {"SelectCards", "SelectPlayers", "Filters"});
        checkSelectorTexts(condition);
        for (const char* text : {"One", "Two"})
            if (condition.attribute(text))
                attempt(condition, [&] { checkSelectorText(condition.attribute(text).value(), true); });
        if (const pugi::xml_node selector = condition.child("TargetSelector")) Selector(selector);
        Conditions(condition.child("Conditions"));
    }

    // What an element of a list of alternatives or steps holds: an effect, its conditions and its costs.
    void checkPowerEffect(const pugi::xml_node& element) {
        const std::vector<pugi::xml_node> effects = zub::XmlExtensions::GetElements(element.child("Effect"));
        if (effects.size() != 1)
            report_("<" + std::string(element.name()) + "> needs exactly one effect");
        else
            checkEffect(effects[0]);
        Conditions(element.child("Conditions"));
        for (const pugi::xml_node& cost : element.child("Costs").children())
            checkObject(cost, [&] { return PowerCost::GetInstance(cost.name()); });
    }

    // An ability comes in two shapes. With an Effects list, every entry is an effect of its own;
    // otherwise it has a single Effect, which checkPowerEffect tests with its conditions and
    // costs. The early return keeps the first shape from being told that it needs exactly one
    // effect.
    void checkAbility(const pugi::xml_node& ability) {
        checkObject(ability, [&] { return Ability::GetInstance(ability.name()); });
        if (const pugi::xml_node selector = ability.child("TargetSelector")) Selector(selector);
        if (const pugi::xml_node effects = ability.child("Effects")) {
            for (const pugi::xml_node& effect : effects.children()) checkEffect(effect);
            return Conditions(ability.child("Conditions"));
        }
        checkPowerEffect(ability);
        checkLastDeed(ability);
    }

    void checkLastDeed(const pugi::xml_node& ability) {
        const pugi::xml_node costs = ability.child("Costs");
        // Such an ability may run without its champion in play, by its trigger or by one of two
        // costs. Only then is its Effect searched, beginning with false because the first effect
        // still knows its player.
        const bool mayHaveLeft = lastDeeds.contains(ability.attribute("TriggerTime").value()) ||
                                 costs.child("BreakPowerCost") || costs.child("RemoveCounter");
        if (mayHaveLeft && goesByController(ability.child("Effect"), false))
            report_(
                "this may happen when the champion has left play, and would serve the owner of a borrowed "
                "one; docs/cards.md tells under \"Borrowed champions\" how to say it");
    }

    // The first effect of an ability keeps the player for whom it was queued. All that it queues in its turn
    // (`isQueuedLater`) is for the controller again: questions, costs, and the word "Queue".
    bool goesByController(const pugi::xml_node& element, bool isQueuedLater) const {
        const auto names = [&](const char* attribute, std::string_view player) {
            return std::string_view(element.attribute(attribute).value()).find(player) != std::string::npos;
        };
        for (const char* attribute : {"SelectCards", "SelectPlayers", "Player"})
            if (names(attribute, "Controller") || names(attribute, "Opponent") ||
                (isQueuedLater && names(attribute, "Queue")))
                return true;
        const std::string_view kind = element.name();
        // A selector inside an effect is a question to a player, except in a SelectorEffect. Once
        // queued, a question passes only with an ExecutingPlayer, and costs don't pass at all.
        const bool asks = element.child("TargetSelector") && kind != "SelectorEffect";
        if (isQueuedLater && ((asks && !element.attribute("ExecutingPlayer")) || element.child("Costs")))
            return true;
        // A reference stands for the shared selector, which is searched instead of the element's
        // own children and under the same flag.
        if (const pugi::xml_attribute ref = element.attribute("ref"))
            return goesByController(shared(ref.value()), isQueuedLater);
        // From here down everything is queued later, and the flag isn't taken back. Player="Queue"
        // passes in the first effect, but inside its NextEffect the same word counts as the
        // controller.
        const bool queues = kind == "SequenceEffect" || kind == "ChoiceEffect" || kind == "NextEffect";
        return std::any_of(element.begin(), element.end(), [&](const pugi::xml_node& child) {
            return goesByController(child, isQueuedLater || queues);
        });
    }

    void checkEffect(const pugi::xml_node& effect) {
        if (std::string_view(effect.name()) == "GeneratedEffect") return; // the script tells when it runs
        checkObject(effect, [&] { return Effect::GetInstance(effect.name()); });
        if (effect.attribute("Time") && !isKeptInSavedGames(effect))
            report_("saved games forget the delayed <" + std::string(effect.name()) + ">");
        Conditions(effect.child("Conditions"));
        if (const pugi::xml_node selector = effect.child("TargetSelector")) Selector(selector);
        for (const char* name : {"NextEffect", "FinalEffect"})
            if (const pugi::xml_node next = effect.child(name).first_child()) checkEffect(next);
        // Each choice or step carries an effect with conditions and costs of its own, the same
        // form as an ability with one Effect.
        for (const char* name : {"Choices", "Powers"})
            for (const pugi::xml_node& step : effect.child(name).children()) checkPowerEffect(step);
    }

    // A saved game knows these delayed effects only.
    static bool isKeptInSavedGames(const pugi::xml_node& effect) {
        // `delayed` is the effect that FinalEffect holds and is empty without one, so a
        // SelectorEffect with no FinalEffect isn't kept. The exception for one card goes by the
        // name on the definition's first element: if that card is renamed, the name here has to
        // follow.
        const std::string_view name = effect.name(),
                               delayed = effect.child("FinalEffect").first_child().name();
        const std::string_view card = effect.root().first_child().attribute("Name").value();
        if (name == "DiscardCardEffect") return card == "Psionic Assault";
        return name == "SelectorEffect" &&
               (delayed == "MoveCardEffect" || delayed == "BreakTargetChampionEffect");
    }

    // Only a reference and a node handle: the set of ids and the shared document have to outlive
    // the check.
    const Names& cardIds_;
    pugi::xml_node refs_;
    std::function<void(const std::string&)> report_;
};

void checkTextIcons(const std::string& text, const std::function<void(const std::string&)>& report) {
    // Takes what stands between the brackets: "{a}" gives a. Without a closing bracket the rest of
    // the text is taken as the name.
    for (std::size_t at = text.find('{'); at != std::string::npos; at = text.find('{', at + 1)) {
        const std::string name = text.substr(at + 1, text.find('}', at) - at - 1);
        if (!textIcons.contains(name)) report("card texts have no icon {" + name + "}");
    }
}

} // namespace

void CheckCards(const Cards& cards, const std::filesystem::path& refs, Problems& problems) {
    pugi::xml_document document;
    // Without the shared selectors every ref would seem broken, so this one message is all that is
    // reported.
    if (const auto result = document.load_file(refs.c_str()); !result)
        return problems.Add(refs.filename().string(), result.description());
    const pugi::xml_node shared = document.document_element();

    // Complete before any definition is checked, since cards may name cards further down. `second`
    // is false when the id was there already, so the later of the two cards is reported.
    Names cardIds;
    for (const auto& card : cards)
        if (!cardIds.insert(card->Id).second)
            problems.Add(card->Sheet, "there are two cards '" + card->Id + "'");

    DefinitionCheck sharedCheck(cardIds, shared,
                                [&](const std::string& what) { problems.Add("refs", what); });
    for (const pugi::xml_node& selector : shared.children("TargetSelector")) sharedCheck.Selector(selector);
    for (const pugi::xml_node& advice : shared.children("Mod")) sharedCheck.Conditions(advice);

    for (const auto& card : cards) {
        const auto report = [&](const std::string& what) {
            problems.Add(card->Sheet + " " + card->Name, what);
        };
        if (card->Name.empty()) report("the card has no name");
        if (card->Name.find('.') != std::string::npos) report("a card name has no full stop");
        if (!rarities.contains(card->Rarity)) report("there is no rarity '" + card->Rarity + "'");
        checkTextIcons(card->RulesText + card->RecallText, report);
        DefinitionCheck(cardIds, shared, report).Card(card->Definition.document_element());
        // Two levels deep: each evaluation holds pieces of advice, and each of those is the parent
        // of a list of conditions.
        for (const pugi::xml_node& eval : card->Evaluations.document_element().children())
            for (const pugi::xml_node& advice : eval.children())
                DefinitionCheck(cardIds, shared, report).Conditions(advice);
    }
}
