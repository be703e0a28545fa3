#include "EffectWriter.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "Wording.h"

#include <algorithm>
#include <cctype>

namespace {

using Nodes = std::vector<pugi::xml_node>;

bool isOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

bool isElement(const pugi::xml_node& node) {
    return node.type() == pugi::node_element;
}

Nodes effectsOf(const pugi::xml_node& source) {
    Nodes effects;
    for (const pugi::xml_node& child : source.children())
        if (isElement(child) && EffectWriter::IsEffect(child)) effects.push_back(child);
    return effects;
}

// Effects that several cards have, with a name for them.
struct ShortForm {
    std::string_view Name;
    const char* Effect;
};
constexpr ShortForm shortForms[] = {
    {"Recycle", R"(
        <BanishTargetEffect StringId="Recycle" Text="Recycle" MinTargets="2" MaxTargets="2" Optional="true"
                            TargetEffectType="Recycle" Target="Controller.Discard">
            <Then><DrawCardsEffect CardsToDraw="1" On="Controller"/></Then>
        </BanishTargetEffect>)"},
    // The move within play takes the champion out of its combat, or it would go on fighting unasked.
    {"Borrow", R"(
        <TargetedSeqEffect TargetEffectType="Erase" Target="opposing">
            <MoveCardEffect Loc="InPlay" Position="Prepared"/>
            <BuffEffect Controller="Initiative"/>
            <GrantEffect Property="Blitz"/>
            <Turn/>
        </TargetedSeqEffect>)"},
};

bool holdsSteps(std::string_view effect) {
    return isOneOf(effect, {"SequenceEffect", "TargetedSeqEffect"});
}

// The computer players judge the targets of an effect by the kind of harm or help that it does.
std::string_view targetEffectType(std::string_view effect, std::string_view selector) {
    const bool inDiscard = selector.find(".Discard") != std::string_view::npos;
    if (isOneOf(effect,
                {"DealDamageToTargetEffect", "LoseHealthForTargetEffect", "AssignDamageEffect", "Wither"}))
        return "Damage";
    if (isOneOf(effect, {"BreakTargetChampionEffect", "Vilify"})) return "BreakCombat";
    if (isOneOf(effect, {"BanishTargetEffect", "VitalMission"}))
        return inDiscard ? "BanishDiscard" : "Banish";
    if (effect == "MoveCardEffect") return inDiscard ? "Recover" : "Erase";
    if (effect == "TransformEffect") return "Transform";
    if (effect == "PutIntoPlayEffect") return "PutToPlay";
    if (effect == "DiscardCardEffect") return "Discard";
    return "Buff";
}

bool asksNobody(const pugi::xml_node& effect) {
    return bool(effect.attribute("On"));
}

// The rules would let players pay with their last health, and lose the game by it.
void requireMoreHealth(pugi::xml_node parent, const std::string& cost) {
    pugi::xml_node conditions = parent.child("Conditions");
    if (!conditions) conditions = parent.append_child("Conditions");
    conditions.append_child("Count").append_attribute("SelectPlayers") =
        ("Controller.Health(Gt:" + cost + ")").c_str();
}

bool isLocation(std::string_view word) {
    return isOneOf(word, {"Hand", "Deck", "Discard", "InPlay", "SpellCast", "RevealDeck"});
}

} // namespace

bool EffectWriter::IsEffect(const pugi::xml_node& child) {
    return !isOneOf(child.name(), {"Conditions", "TargetSelector", "FinalEffect", "Then", "LuaScript",
                                   "Tribute", "Loyalty", "Ally", "When", "Power", "Always", "Recall"});
}

pugi::xml_node EffectWriter::WriteSelector(std::string_view selector, pugi::xml_node parent) {
    pugi::xml_node element = parent.append_child("TargetSelector");
    const std::string text(selector);
    const bool isShared = !text.empty() && std::islower(static_cast<unsigned char>(text[0]));
    if (isShared) {
        element.append_attribute("ref") = text.c_str();
        return element;
    }
    // Selectors of cards name a zone in their second part; those of players do not.
    const std::vector<std::string_view> parts = zub::Split(text, '.');
    const bool isCards = parts.size() > 1 && isLocation(zub::Split(parts[1], '+')[0]);
    element.append_attribute(isCards ? "SelectCards" : "SelectPlayers") = text.c_str();
    return element;
}

std::string EffectWriter::WriteCosts(std::string_view costs, pugi::xml_node parent) const {
    std::vector<std::string> words;
    pugi::xml_node list = parent.append_child("Costs");
    for (std::string_view item : zub::Split(costs, ',')) {
        try {
            const Wording::Cost cost = Wording::ParseCost(item);
            pugi::xml_node element = list.append_child(cost.Element.c_str());
            for (const auto& [name, value] : cost.Attributes)
                element.append_attribute(name.c_str()) = value.c_str();
            if (cost.Element == "HealthPowerCost") requireMoreHealth(parent, cost.Attributes[0].second);
            words.push_back(cost.Text);
        } catch (const zub::Error& error) {
            report_(error.Message());
        }
    }
    return Wording::Capitalised(zub::Join(words, ", "));
}

void EffectWriter::Write(const pugi::xml_node& source, pugi::xml_node parent, const std::string& text) const {
    const Nodes effects = effectsOf(source);
    const auto isChoice = [](const pugi::xml_node& node) {
        return std::string_view(node.name()) == "Choice";
    };
    if (effects.empty()) return report_("<" + std::string(source.name()) + "> has no effect");
    if (std::all_of(effects.begin(), effects.end(), isChoice)) return writeChoices(effects, parent);
    if (std::any_of(effects.begin(), effects.end(), isChoice))
        return report_("a <Choice> stands beside an effect: choices have only choices beside them");
    if (effects.size() == 1) return writeEffect(effects[0], parent, text);

    pugi::xml_node sequence = parent.append_child("SequenceEffect");
    sequence.append_attribute("Text") = text.c_str();
    // Then the player need not put it in an order with other triggers.
    if (std::ranges::all_of(effects, asksNobody)) sequence.append_attribute("Stackable") = "true";
    writeSteps(effects, sequence, text);
}

void EffectWriter::writeChoices(const Nodes& choices, pugi::xml_node parent) const {
    pugi::xml_node list = parent.append_child("ChoiceEffect").append_child("Choices");
    for (const pugi::xml_node& choice : choices) {
        pugi::xml_node alternative = list.append_child("Choice");
        const std::string text = Wording::ForPrompt(choice.attribute("Says").value());
        if (text.empty()) report_("a <Choice> needs its text in \"Says\"");
        Write(choice, alternative.append_child("Effect"), text);
        if (const pugi::xml_node conditions = choice.child("Conditions")) alternative.append_copy(conditions);
        if (const pugi::xml_attribute costs = choice.attribute("Costs"))
            WriteCosts(costs.value(), alternative);
    }
}

void EffectWriter::writeSteps(const Nodes& steps, pugi::xml_node parent, const std::string& text) const {
    pugi::xml_node list = parent.append_child("Powers");
    for (const pugi::xml_node& step : steps)
        writeEffect(step, list.append_child("Step").append_child("Effect"), text);
}

void EffectWriter::writeEffect(const pugi::xml_node& source, pugi::xml_node parent,
                               const std::string& text) const {
    const std::string_view name = source.name();
    if (source.attribute("On")) return writeOnAll(source, parent, text);
    if (name == "GeneratedEffect") {
        parent.append_copy(source);
        return;
    }
    if (const ShortForm* shortForm = std::ranges::find(shortForms, name, &ShortForm::Name);
        shortForm != std::end(shortForms)) {
        pugi::xml_document whole;
        whole.load_string(shortForm->Effect);
        return writeEffect(whole.document_element(), parent, text);
    }

    pugi::xml_node effect = parent.append_child(source.name());
    // Who discards is asked in the rules' own words: the card speaks to its player, not to the opponent.
    const bool takesText = name != "DiscardCardEffect" && !source.attribute("Text");
    if (takesText && !text.empty()) effect.append_attribute("Text") = text.c_str();
    for (const pugi::xml_attribute& attribute : source.attributes())
        if (std::string_view(attribute.name()) != "Target") effect.append_copy(attribute);
    if (const std::string target = source.attribute("Target").value(); !target.empty()) {
        if (!source.attribute("TargetEffectType"))
            effect.append_attribute("TargetEffectType") = std::string(targetEffectType(name, target)).c_str();
        WriteSelector(target, effect);
    }
    writeChildren(source, effect, text);
}

// What concerns all is applied at once, and may resolve together with other such triggers.
void EffectWriter::writeOnAll(const pugi::xml_node& source, pugi::xml_node parent,
                              const std::string& text) const {
    if (source.attribute("Target")) report_("an effect has either \"Target\" or \"On\", not both");
    pugi::xml_node selector = parent.append_child("SelectorEffect");
    if (!text.empty()) selector.append_attribute("Text") = text.c_str();
    selector.append_attribute("Stackable") = "true";
    WriteSelector(source.attribute("On").value(), selector);

    pugi::xml_document copy;
    pugi::xml_node effect = copy.append_copy(source);
    effect.remove_attribute("On");
    for (const char* name : {"ExecutingPlayer", "Time"})
        if (const pugi::xml_attribute attribute = effect.attribute(name)) {
            selector.append_copy(attribute);
            effect.remove_attribute(name);
        }
    writeEffect(effect, selector.append_child("FinalEffect"), "");
}

void EffectWriter::writeChildren(const pugi::xml_node& source, pugi::xml_node effect,
                                 const std::string& text) const {
    Nodes steps;
    for (const pugi::xml_node& child : source.children()) {
        const std::string_view name = child.name();
        if (!isElement(child)) continue;
        if (name == "Then")
            Write(child, effect.append_child("NextEffect"), text);
        else if (name == "FinalEffect")
            Write(child, effect.append_child("FinalEffect"), "");
        else if (isOneOf(name, {"Conditions", "TargetSelector", "LuaScript"}))
            effect.append_copy(child);
        else if (holdsSteps(source.name()))
            steps.push_back(child);
        else
            report_("<" + std::string(source.name()) + "> can't hold <" + std::string(name) + ">");
    }
    // The steps of a targeted sequence act on its own targets, so they never ask anything.
    const bool asks = std::string_view(source.name()) == "SequenceEffect";
    if (!steps.empty()) writeSteps(steps, effect, asks ? text : "");
}
