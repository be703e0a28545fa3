/*
 * Builds engine cards from XML definitions and keeps each finished definition for later look-ups.
 * GetDefinition finds the text for a name and passes its root to readDefinition, which descends
 * through GetAbility, GetEffect and GetCondition, with recursion for nested elements. Shared
 * selectors and modifiers come from one resource, read at first use and handed out as copies.
 * Enter then ties a card to one game state by giving it ids and properties. Whatever is filled
 * after construction is guarded by one recursive mutex, since a load calls back into locking
 * methods on the same thread.
 */
#include "cards/CardRepository.h"

#include "ai/CardEval.h"
#include "cards/CardDatabaseV2.h"
#include "cards/Deck.h"
#include "cards/IXmlLoader.h"
#include "engine/CardData.h"
#include "engine/effects/Ability.h"
#include "engine/effects/AssignDamageEffect.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/LuaEffects.h"
#include "engine/GameState.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <pugixml.hpp>
#include <typeinfo>
#include <unordered_map>

namespace QueltServerCore {

namespace {

using namespace zub::XmlExtensions;
using pugi::xml_node;

// These ids are kept beside the database's list and come second in a search by beginning, so a
// database card wins over a token.
constexpr std::string_view tokenIds[] = {"human_token", "zombie_token", "demon_token", "wolf_token"};

// Card names as they are asked for become ids: "Wolf Token" is wolf_token.
std::string normalized(std::string_view name) {
    std::string id;
    for (std::size_t i = 0; i < name.size(); ++i) {
        // A run of blanks gives one underscore, because a blank after another blank adds nothing.
        // Case is kept, so "Wolf  Token" with two blanks becomes Wolf_Token and matches wolf_token
        // only in the search that ignores case.
        if (!zub::IsBlank(name[i]))
            id += name[i] == '\'' || name[i] == '-' || name[i] == '.' ? '_' : name[i];
        else if (i == 0 || !zub::IsBlank(name[i - 1]))
            id += '_';
    }
    return id;
}

// The cast yields null both for another kind of effect and for a null pointer, so either one ends
// in the CastError and the result is never null.
template <class Type>
std::shared_ptr<const Type> castTo(const std::shared_ptr<Effect>& effect, const char* what) {
    if (auto cast = std::dynamic_pointer_cast<const Type>(effect)) return cast;
    throw zub::CastError(std::string(what) + " must be a targeted effect");
}

std::vector<PowerCostPtr> readCosts(const xml_node& element) {
    std::vector<PowerCostPtr> costs;
    for (const xml_node& child : GetElements(GetChildElement(element, "Costs"))) {
        const std::shared_ptr<PowerCost> cost = PowerCost::GetInstance(child.name());
        SetAttributesFromXml(*cost, child);
        costs.push_back(cost);
    }
    return costs;
}

} // namespace

// Finds texts in a hash map by views of them.
struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
};

// Loader, CardIds and EvalTexts are set by the constructor and only read afterwards, so they are
// used without the lock. The other containers grow later and must be touched only while Guard is
// held.
struct CardRepository::Data {
    using Evals = std::vector<std::shared_ptr<const CardEval>>;

    std::shared_ptr<IXmlLoader> Loader;
    std::vector<std::string> CardIds;

    // Guards what is filled at first use. One thread may come back while it fills.
    std::recursive_mutex Guard;
    // Entries are never removed, which keeps the references given out by GetDefinition valid as
    // long as the repository lives. Two spellings of one card make two entries, each with its own
    // definition.
    std::unordered_map<std::string, std::unique_ptr<const CardDefinition>, TextHash, std::equal_to<>>
        Definitions; // by name as asked for
    std::map<std::string, std::string, std::less<>> EvalTexts;
    std::map<TriggerTime, Evals> AllyEvals;
    bool AreReferencesRead = false;
    std::map<std::string, std::shared_ptr<const QueltServerCore::TargetSelector>, std::less<>> Selectors;
    std::map<std::string, PriorityModifier, std::less<>> Modifiers;

    // The definition text of the card that the name means: the card of that id, else the first one whose id
    // begins so.
    std::string LoadCardXml(std::string_view cardName) const;
};

// An exact match on the normalized id is tried first, then the first id that begins with the name
// in any case. With no database id that begins with "wolf", that name ends at wolf_token. A
// matching id whose file can't be loaded is passed over, and the search goes on.
std::string CardRepository::Data::LoadCardXml(std::string_view cardName) const {
    const std::string wanted = normalized(cardName), lower = zub::ToLower(wanted);
    const auto load = [&](std::string_view id) -> std::optional<std::string> {
        try {
            return Loader->LoadFile("CardsMain/" + std::string(id), "xml");
        } catch (const std::exception&) {
            return {}; // a card without a definition counts as missing
        }
    };
    const auto isKnown = [&](const auto& ids) { return std::ranges::find(ids, wanted) != std::end(ids); };
    if (isKnown(CardIds) || isKnown(tokenIds))
        if (auto text = load(wanted)) return *text;
    // The order of the list decides between several ids with the same beginning, so a short name
    // can mean another card once the database order changes.
    const auto firstBeginning = [&](const auto& ids) -> std::optional<std::string> {
        for (const auto& id : ids)
            if (zub::ToLower(id).starts_with(lower))
                if (auto text = load(id)) return text;
        return {};
    };
    if (auto text = firstBeginning(CardIds)) return *text;
    if (auto text = firstBeginning(tokenIds)) return *text;
    throw zub::ArgumentError("Card name " + std::string(cardName) + " not found");
}

// The loader must be stored first, since everything below reads through it. An evaluation that is
// listed but can't be loaded makes construction fail, unlike a missing card definition, which
// shows only when the card is asked for.
CardRepository::CardRepository(std::shared_ptr<IXmlLoader> loader, std::shared_ptr<ICardDatabaseV2> cardDb)
    : data_(std::make_unique<Data>()) {
    data_->Loader = std::move(loader);
    data_->CardIds = ListCardsExtensions::Ids(cardDb->Cards());
    // Line ends of either style work: "a\r\nb" becomes a, an empty line and b, and the loop skips
    // the empty one.
    const std::string ids = zub::ReplaceAll(data_->Loader->LoadFile("Evals", "txt"), "\r", "\n");
    for (std::string_view line : zub::Split(ids, '\n')) {
        if (line.empty()) continue;
        const std::string id(line);
        const bool isNew =
            data_->EvalTexts
                .emplace(id, data_->Loader->LoadFile("CardsMain/AiEvals/" + id + "_ai_normal", "txt"))
                .second;
        if (!isNew) throw zub::ArgumentError("Evals lists " + id + " twice");
    }
    // Filling these triggers now means that a broken AllyEvals or refs file that they need fails
    // here and not in the middle of a game.
    for (TriggerTime trigger : {TriggerTime::AllyPlayedEvil, TriggerTime::AllyPlayedGood,
                                TriggerTime::AllyPlayedSage, TriggerTime::AllyPlayedWild})
        GetAllyEvals(trigger);
}

CardRepository::~CardRepository() = default;

// The definition is complete before Enter runs, so a name that fails to load has used up no id and
// added no property.
GameCard CardRepository::LoadCard(std::string_view cardName, int ownerId, CardLocation location,
                                  GameState& state, std::optional<int> id) {
    return Enter(GameCard(GetDefinition(cardName)), ownerId, location, state, id);
}

// Builds the card in a throwaway game state, because the visible data is computed from a card and
// a state together. The card joins that state before its data is asked for.
CardData CardRepository::LoadCardData(std::string_view cardName) {
    // The aliasing constructor with an empty owner makes a pointer that counts nothing and deletes
    // nothing. An ordinary shared_ptr made from this would destroy the repository when the
    // function returns.
    const std::shared_ptr<CardRepository> self(std::shared_ptr<void>(), this); // outlives the state
    GameState scratch({}, GameConfig(data_->Loader), self, [](const std::string&) { return false; });
    const GameCard card = LoadCard(cardName, 0, CardLocation::Deck, scratch);
    scratch.AddCard(card);
    return card.CardData(scratch);
}

// The card gets no id, owner or location here. Enter takes its card by value and sets them on that
// copy, so one made card can be entered many times.
GameCard CardRepository::MakeCard(const DeckItem& item) {
    GameCard card(GetDefinition(item.Name));
    if (item.Variant != card.Variant.Text()) card.Variant = item.Variant; // the look-up waits for a lock
    return card;
}

GameCard CardRepository::Enter(GameCard card, int ownerId, CardLocation location, GameState& state,
                               std::optional<int> id) {
    // The id has to be settled first, as each property below is recorded under it. A given id
    // leaves the counter alone for the card itself, but its powers still take theirs from the
    // counter.
    card.Id = id ? *id : state.NextCardId();
    card.OwnerId = card.BaseControllerId = ownerId;
    card.Location = location;
    for (PropertyId property : card.Definition->Properties)
        state.CardProperties.Add(
            CardProperties::Get(card.Id, property, false, BuffTiming::Permanent, nullptr));
    // The powers get a block of consecutive ids. If the counter stands at 11 and the card has
    // three powers, they own 11 to 13 and the counter moves to 14; a card without powers leaves it
    // where it was.
    card.FirstPowerId = state.PeekNextCardId();
    state.SetNextCardId(card.FirstPowerId + static_cast<int>(card.Definition->Powers.size()));
    return card;
}

// The lock is held through the whole load, so a second thread that asks for the same name waits
// and then finds the entry instead of reading the file again.
const CardDefinition& CardRepository::GetDefinition(std::string_view cardName) {
    std::lock_guard lock(data_->Guard);
    if (const auto known = data_->Definitions.find(cardName); known != data_->Definitions.end())
        return *known->second;
    try {
        const pugi::xml_document document =
            ParseXml(data_->Loader ? data_->LoadCardXml(cardName) : "", cardName);
        std::unique_ptr<const CardDefinition> definition = readDefinition(document.document_element());
        // The definition is stored only when it has been read to the end. A failure leaves no
        // entry, so the next call for that name tries the load again.
        return *data_->Definitions.emplace(cardName, std::move(definition)).first->second;
    } catch (const std::exception& error) {
        // The original exception travels along as the cause, while the message names the card as
        // it was asked for.
        throw zub::Error("Error loading " + std::string(cardName) + ": " + error.what(),
                         std::current_exception());
    }
}

// The order matters: the evaluations at the end look up the card's StringId and its properties, so
// both must be filled by then. An unknown root, an unknown property or a missing Properties
// element fails the whole card.
std::unique_ptr<const CardDefinition> CardRepository::readDefinition(const xml_node& root) {
    auto card = std::make_unique<CardDefinition>();
    const std::string_view type = root.name();
    if (type != "Champion" && type != "EventCard")
        throw zub::ArgumentError("Can't find type " + std::string(type) + " of GameCard");
    card->Type = type == "Champion" ? CardType::Champion : CardType::Event;
    SetAttributesFromXml(*card, root);

    for (const xml_node& child : GetElements(GetRequiredElement(root, "Properties"))) {
        const std::string name = GetRequiredAttribute(child, "Name");
        const PropertyId property = CardProperties::Find(name);
        if (property == PropertyId::Unknown) throw zub::KeyNotFoundError("There is no card property " + name);
        card->Properties.push_back(property);
    }
    // A MainEffect counts only for events; on a champion the element is ignored without an error.
    if (const xml_node effect = GetChildElement(root, "MainEffect"); effect && card->Type == CardType::Event)
        card->MainEffect = GetEffect(OnlyChildElement(effect));
    for (const xml_node& child : GetElements(GetChildElement(root, "Abilities")))
        card->Abilities.push_back(GetAbility(child));

    card->Complete();
    card->Evals = GetEval(card->StringId.Text());
    // Evaluations for allies are only added to cards that have an evaluation text of their own. A
    // card without one keeps an empty list, whatever its properties are.
    if (data_->EvalTexts.contains(card->StringId.Text()))
        for (TriggerTime trigger : AllyTriggersOf(card->Properties))
            std::ranges::copy(GetAllyEvals(trigger), std::back_inserter(card->Evals));
    return card;
}

// Creates the effect by element name, then fills it by what kind it turns out to be, calling
// itself for effects inside it. Attributes are read near the end, so a nested effect comes back
// with its own attributes already set, which requireDelayable relies on for Time.
std::shared_ptr<Effect> CardRepository::GetEffect(const xml_node& element) {
    const std::string_view name = element.name();
    if (name == "GeneratedEffect") return GenerateEffect(InnerText(element));

    const std::shared_ptr<Effect> effect = Effect::GetInstance(name);
    if (const xml_node conditions = GetChildElement(element, "Conditions"))
        effect->Conditions = readConditions(conditions);

    // This block serves every targeted effect, and the kinds below may add to it. Here the
    // selector and the next effect are optional, while the kinds below insist on their selector.
    if (auto* targeted = dynamic_cast<TargetedEffect*>(effect.get())) {
        if (const xml_node selector = GetChildElement(element, "TargetSelector"))
            targeted->TargetSelector = ParseTargetSelector(selector, true);
        if (const xml_node next = GetChildElement(element, "NextEffect"))
            targeted->NextEffect = GetEffect(OnlyChildElement(next));
        if (auto* lua = dynamic_cast<TargetedLuaEffect*>(targeted))
            if (const xml_node script = GetChildElement(element, "LuaScript"))
                lua->LuaScript = InnerText(script);
    }

    const auto finalEffect = [&] {
        return castTo<TargetedEffect>(GetEffect(OnlyChildElement(GetRequiredElement(element, "FinalEffect"))),
                                      "A final effect");
    };
    const auto selector = [&](bool excludeUntargetable) {
        return ParseTargetSelector(GetRequiredElement(element, "TargetSelector"), excludeUntargetable);
    };
    if (auto* choice = dynamic_cast<ChoiceEffect*>(effect.get())) {
        for (const xml_node& child : GetElements(GetRequiredElement(element, "Choices")))
            choice->Choices.push_back(getEffectFromPower(child));
        return effect; // a choice takes nothing from its element's attributes
    }
    // The selectors of these two kinds don't exclude untargetable cards by default, while those of
    // damage and of plain targeted effects do.
    if (auto* selected = dynamic_cast<SelectorEffect*>(effect.get())) {
        selected->FinalEffect = finalEffect();
        selected->TargetSelector = selector(false);
    } else if (auto* driven = dynamic_cast<PlayerDrivenEffect*>(effect.get())) {
        driven->FinalEffect = finalEffect();
        requireDelayable(*driven->FinalEffect);
        driven->TargetSelector = selector(false);
    } else if (auto* damage = dynamic_cast<AssignDamageEffect*>(effect.get())) {
        damage->TargetSelector = selector(true);
        for (const xml_node& child : GetElements(GetChildElement(element, "Evaluations")))
            damage->Evals.push_back(readEval(child));
    } else if (dynamic_cast<SequenceEffect*>(effect.get()) ||
               dynamic_cast<TargetedSeqEffect*>(effect.get())) {
        for (const xml_node& child : GetElements(GetRequiredElement(element, "Powers")))
            effect->Effects.push_back(getEffectFromPower(child));
        // The check needs the finished children, as it looks at their Time and tries to copy them.
        // A plain SequenceEffect isn't checked.
        if (dynamic_cast<TargetedSeqEffect*>(effect.get()))
            for (const EffectPtr& child : effect->Effects) requireDelayable(*child);
    }
    SetAttributesFromXml(*effect, element);
    // StringId is one of the things the attributes can set, so the evaluations can be looked up
    // only after them. They are added behind those already read from the element.
    if (auto* targeted = dynamic_cast<TargetedEffect*>(effect.get()); targeted && !targeted->StringId.empty())
        std::ranges::copy(GetEval(targeted->StringId), std::back_inserter(targeted->Evals));
    return effect;
}

// An effect that waits with the targets of the one around it is copied for that (SetTargetSelector). Most
// kinds don't copy what they do: they would ask at their time, and then do nothing.
void CardRepository::requireDelayable(const Effect& effect) {
    // An effect with normal timing is never stored for later, and a SelectorEffect is exempt, so
    // neither has to prove that it can be copied.
    if (effect.Time == DelayedEffectTime::Normal || dynamic_cast<const SelectorEffect*>(&effect)) return;
    const auto* targeted = dynamic_cast<const TargetedEffect*>(&effect);
    // A trial copy with a null selector shows what the kind can do. The exact types are compared
    // because a kind that merely inherits its base's copying would come back as the base and lose
    // its own behaviour. An effect that takes no targets yields no copy and is refused.
    const std::shared_ptr<Effect> copy = targeted ? targeted->SetTargetSelector(nullptr) : nullptr;
    if (const Effect* delayed = copy.get(); !delayed || typeid(*delayed) != typeid(effect))
        throw zub::ArgumentError(std::string(effect.GetMembers().ClassName) +
                                 " can't be delayed here, only in a SelectorEffect");
}

// Conditions on the surrounding element replace those the effect read from its own element; they
// are not joined.
std::shared_ptr<Effect> CardRepository::getEffectFromPower(const xml_node& element) {
    const std::shared_ptr<Effect> effect = GetEffect(OnlyChildElement(GetRequiredElement(element, "Effect")));
    if (const xml_node conditions = GetChildElement(element, "Conditions"))
        effect->Conditions = readConditions(conditions);
    // Without this test, an element that has no Costs would overwrite the costs of the effect with
    // an empty list.
    if (HasElement(element, "Costs")) effect->Costs = readCosts(element);
    return effect;
}

// A continuous ability holds a list of effects and returns early. Any other kind needs exactly one
// effect, and only a Power reads costs.
std::shared_ptr<Ability> CardRepository::GetAbility(const xml_node& element) {
    const std::shared_ptr<Ability> ability = Ability::GetInstance(element.name());
    SetAttributesFromXml(*ability, element);
    if (const xml_node conditions = GetChildElement(element, "Conditions"))
        ability->Conditions = readConditions(conditions);
    if (auto* continuous = dynamic_cast<ContinuousAbility*>(ability.get())) {
        if (const xml_node selector = GetChildElement(element, "TargetSelector"))
            continuous->TargetSelector = ParseTargetSelector(selector, true);
        for (const xml_node& child : GetElements(GetRequiredElement(element, "Effects")))
            continuous->Effects.push_back(GetEffect(child));
        return ability;
    }
    ability->Effect = GetEffect(OnlyChildElement(GetRequiredElement(element, "Effect")));
    if (auto* power = dynamic_cast<Power*>(ability.get())) power->Costs = readCosts(element);
    return ability;
}

std::vector<ConditionPtr> CardRepository::readConditions(const xml_node& parent) {
    std::vector<ConditionPtr> conditions;
    for (const xml_node& child : GetElements(parent)) conditions.push_back(GetCondition(child));
    return conditions;
}

std::shared_ptr<Condition> CardRepository::GetCondition(const xml_node& element) {
    std::string_view name = element.name();
    // The prefix is optional: an element finds the same kind of condition with or without it.
    if (name.starts_with("If")) name.remove_prefix(2);
    const std::shared_ptr<Condition> condition = Condition::GetInstance(name);
    condition->Conditions = readConditions(GetChildElement(element, "Conditions"));

    // What comes later replaces what came before.
    const auto selectorOf = [&](const char* attribute, auto parse) {
        // A text such as "ref:abc" asks for a copy of the shared selector abc; anything else is
        // parsed as a selector text. An empty or absent attribute leaves the selector alone.
        const std::string text = GetStringAttribute(element, attribute, "");
        if (text.empty()) return;
        condition->TargetSelector =
            text.starts_with("ref:") ? GetTargetSelector(text.substr(4)) : parse(text, false);
    };
    selectorOf("SelectCards", ParseCardsTargetSelector);
    selectorOf("SelectPlayers", ParsePlayerTargetSelector);
    if (const xml_node selector = GetChildElement(element, "TargetSelector"))
        condition->TargetSelector = ParseTargetSelector(selector, false);
    if (auto* filtered = dynamic_cast<CardFilterCondition*>(condition.get()))
        if (const std::string filters = GetStringAttribute(element, "Filters", ""); !filters.empty())
            filtered->Filters = ParseFilters(filters);
    // Complete runs last, when nested conditions, selector, filters and attributes are all in
    // place.
    SetAttributesFromXml(*condition, element);
    condition->Complete();
    return condition;
}

// --- Evaluations for computer players ---

std::vector<std::shared_ptr<const CardEval>> CardRepository::GetEval(std::string_view cardId) {
    // The stored text is parsed anew at each call, so callers share no evaluation objects. No lock
    // is taken here; a modifier with a ref takes it in GetMod.
    std::vector<std::shared_ptr<const CardEval>> evals;
    const auto text = data_->EvalTexts.find(cardId);
    if (text == data_->EvalTexts.end()) return evals;
    const pugi::xml_document document = ParseXml(text->second, cardId);
    for (const xml_node& child : GetElements(document.document_element())) evals.push_back(readEval(child));
    return evals;
}

std::vector<std::shared_ptr<const CardEval>> CardRepository::GetAllyEvals(TriggerTime trigger) {
    std::lock_guard lock(data_->Guard);
    if (const auto known = data_->AllyEvals.find(trigger); known != data_->AllyEvals.end())
        return known->second;
    // The entry is made before the file is read, so a trigger for which the file has nothing is
    // known from now on and gives an empty list.
    data_->AllyEvals[trigger];
    const pugi::xml_document document = ParseXml(data_->Loader->LoadFile("AllyEvals", "xml"), "AllyEvals");
    for (const xml_node& child : GetElements(document.document_element(), "Eval")) {
        const std::shared_ptr<const CardEval> eval = readEval(child);
        data_->AllyEvals[eval->AllyTrigger].push_back(eval);
    }
    return data_->AllyEvals[trigger];
}

std::shared_ptr<const CardEval> CardRepository::readEval(const xml_node& element) {
    const auto eval = std::make_shared<CardEval>();
    SetAttributesFromXml(*eval, element);
    for (const xml_node& child : GetElements(element)) eval->Modifiers.push_back(GetMod(child));
    return eval;
}

// With a ref, the shared modifier is the starting point: attributes written here override its
// values, and conditions are added to its own. A shared modifier with two conditions and one more
// in the element gives three.
PriorityModifier CardRepository::GetMod(const xml_node& element) {
    const std::string ref = GetStringAttribute(element, "ref", "");
    PriorityModifier modifier = ref.empty() ? PriorityModifier() : GetMod(ref);
    SetAttributesFromXml(modifier, element);
    const std::vector<ConditionPtr> conditions = readConditions(element);
    // The element's text is a script only when it has neither conditions nor a ref; with a ref the
    // shared script stays.
    if (conditions.empty() && ref.empty()) modifier.Script = InnerText(element);
    std::ranges::copy(conditions, std::back_inserter(modifier.Conditions));
    return modifier;
}

PriorityModifier CardRepository::GetMod(std::string_view id) {
    std::lock_guard lock(data_->Guard);
    readReferences();
    const auto modifier = data_->Modifiers.find(id);
    if (modifier == data_->Modifiers.end())
        throw zub::ArgumentError("Unable to find mod ref " + std::string(id));
    PriorityModifier copy = modifier->second;
    // Copying the modifier copies only pointers to its conditions. Clones keep what is done to one
    // user's conditions from reaching the shared entry or other users.
    for (ConditionPtr& condition : copy.Conditions) condition = Condition::Clone(condition);
    return copy;
}

std::shared_ptr<TargetSelector> CardRepository::GetTargetSelector(std::string_view id) {
    std::lock_guard lock(data_->Guard);
    readReferences();
    const auto selector = data_->Selectors.find(id);
    if (selector == data_->Selectors.end()) throw zub::ArgumentError("Unable to find ref " + std::string(id));
    return std::make_shared<TargetSelector>(*selector->second);
}

// The caller must hold Guard. A nested call while the file is being read returns at once and sees
// only the entries stored so far, so a reference to a later entry fails as not found.
void CardRepository::readReferences() {
    // Entries refer to earlier ones, so what is read so far must be visible while we read on.
    if (data_->AreReferencesRead) return;
    data_->AreReferencesRead = true;
    try {
        const pugi::xml_document document = ParseXml(data_->Loader->LoadFile("refs", "xml"), "refs");
        const xml_node root = document.document_element();
        // Selectors are read before modifiers wherever they stand in the file, so a modifier may
        // name any of them.
        for (const xml_node& child : GetElements(root, "TargetSelector"))
            addReference(data_->Selectors, child, ParseTargetSelector(child, false));
        for (const xml_node& child : GetElements(root, "Mod"))
            addReference(data_->Modifiers, child, GetMod(child));
    } catch (...) {
        // Everything is undone so that a later call can start afresh. If the entries stayed, the
        // second reading would stop at the first id as a duplicate.
        data_->AreReferencesRead = false;
        data_->Selectors.clear();
        data_->Modifiers.clear();
        throw;
    }
}

// The emplace leaves an existing entry untouched and reports false, so a repeated id is an error
// and not a silent replacement. Selectors and modifiers have separate maps, so one id may occur in
// both.
template <class Map, class Value>
void CardRepository::addReference(Map& map, const xml_node& element, Value value) {
    const std::string id = GetRequiredAttribute(element, "id");
    if (!map.emplace(id, std::move(value)).second)
        throw zub::ArgumentError("refs has the id " + id + " twice");
}

} // namespace QueltServerCore
