#include "SheetReader.h"

#include "EffectWriter.h"
#include "foundation/Errors.h"
#include "foundation/StringUtils.h"
#include "foundation/Text.h"
#include "Wording.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace {

constexpr const char* sets[] = {"coreset", "bramble", "cinder", "thistle", "campaign"};

// The elements that only sheets have, with their attributes. All others belong to the rules.
struct SheetElement {
    std::string_view Name, Attributes;
};
constexpr SheetElement sheetElements[] = {
    {"Champion", "Name Alignment Cost Stats Kind Has Rarity Icon Advice Rulings"},
    {"Event", "Name Alignment Cost Kind Rarity Icon Advice Rulings Says"},
    {"Tribute", "Says"},
    {"Loyalty", "Reveal Says"},
    {"Ally", "With Says InDiscard"},
    {"When", "Trigger Says InDiscard SameController YourTurn Silent"},
    {"Power", "Costs Says InDiscard"},
    {"Always", "For Says"},
    {"Recall", "With Costs"},
    {"Choice", "Says Costs"},
    {"Recycle", ""},
    {"Borrow", ""},
    {"Then", ""},
};

std::vector<std::string> listOf(std::string_view text, char separator) {
    std::vector<std::string> items;
    for (std::string_view item : zub::Split(text, separator))
        if (!zub::Trim(item).empty()) items.emplace_back(zub::Trim(item));
    return items;
}

void addText(std::string& texts, const std::string& text) {
    if (!texts.empty() && !text.empty()) texts += "<p>";
    texts += text;
}

// Reads one card: its record, and its definition as the rules want it.
class CardReader {
public:
    CardReader(const pugi::xml_node& source, const pugi::xml_node& advice, Card& card, Problems& problems)
        : source_(source), advice_(advice), card_(card),
          effects_([&](const std::string& what) { report(what); }), problems_(problems) {}

    void Read() {
        checkAttributes(source_);
        readRecord();
        writeProperties();
        if (card_.IsChampion)
            writeTraits();
        else
            writeMainEffect();
        for (const pugi::xml_node& child : source_.children()) readAbility(child);
        writeEvaluations();
    }

private:
    void report(const std::string& what) { problems_.Add(card_.Sheet + " " + card_.Name, what); }

    void checkAttributes(const pugi::xml_node& element) {
        const auto known =
            std::ranges::find(sheetElements, std::string_view(element.name()), &SheetElement::Name);
        if (known != std::end(sheetElements)) {
            const std::vector<std::string> names = listOf(known->Attributes, ' ');
            for (const pugi::xml_attribute& attribute : element.attributes())
                if (std::ranges::find(names, attribute.name()) == names.end())
                    report("<" + std::string(element.name()) + "> has no attribute \"" + attribute.name() +
                           "\"");
        }
        for (const pugi::xml_node& child : element.children()) checkAttributes(child);
    }

    std::string required(const pugi::xml_node& node, const char* name) {
        const std::string value = node.attribute(name).value();
        if (value.empty()) report("\"" + std::string(name) + "\" is missing");
        return value;
    }

    int number(std::string_view text, const std::string& what) {
        if (text.empty()) return 0; // told already
        try {
            return zub::ParseInt(text);
        } catch (const zub::Error&) {
            report(what + " is no number: '" + std::string(text) + "'");
            return 0;
        }
    }

    void readRecord() {
        card_.IsChampion = std::string_view(source_.name()) == "Champion";
        card_.Cost = number(required(source_, "Cost"), "\"Cost\"");
        card_.Kinds = listOf(source_.attribute("Kind").value(), ' ');
        card_.Traits = listOf(source_.attribute("Has").value(), ',');
        card_.Rarity = required(source_, "Rarity");
        card_.Icon = required(source_, "Icon");
        card_.Rulings = source_.attribute("Rulings").value();

        definition_ = card_.Definition.append_child(card_.IsChampion ? "Champion" : "EventCard");
        definition_.append_attribute("Name") = card_.Name.c_str();
        definition_.append_attribute("GoldCost") = card_.Cost;
        if (card_.IsChampion) readStats();
    }

    void readStats() {
        const std::vector<std::string> stats = listOf(required(source_, "Stats"), '/');
        if (stats.size() != 2) return report("\"Stats\" is offense/defense, such as 6/8");
        card_.Offense = number(stats[0], "the offense");
        card_.Defense = number(stats[1], "the defense");
        definition_.append_attribute("OriginalOffense") = card_.Offense;
        definition_.append_attribute("OriginalDefense") = card_.Defense;
    }

    void writeProperties() {
        pugi::xml_node properties = definition_.append_child("Properties");
        const auto add = [&](const std::string& name) {
            properties.append_child("Property").append_attribute("Name") = name.c_str();
        };
        add(Wording::Capitalised(card_.Alignment));
        for (const std::string& kind : card_.Kinds) add(kind);
        for (const std::string& trait : card_.Traits) add(trait);
        if (card_.IsToken) {
            add("Token");
            add(card_.Name);
        }
    }

    void writeTraits() {
        std::vector<std::string> names;
        for (const std::string& trait : card_.Traits) names.push_back(Wording::TraitName(trait));
        if (!names.empty()) card_.RulesText = "<b>" + Wording::Capitalised(zub::Join(names, ", ")) + "</b>";
    }

    void writeMainEffect() {
        card_.RulesText = source_.attribute("Says").value();
        for (const pugi::xml_node& choice : source_.children("Choice"))
            card_.RulesText +=
                (card_.RulesText.empty() ? "" : "<or>") + std::string(choice.attribute("Says").value());
        if (card_.RulesText.empty()) report("the event says nothing");
        effects_.Write(source_, definition_.append_child("MainEffect"), Wording::ForPrompt(card_.RulesText));
    }

    void readAbility(const pugi::xml_node& source) {
        const std::string_view kind = source.name();
        if (source.type() != pugi::node_element) return;
        if (kind == "Tribute")
            writeTrigger(source, "Tribute");
        else if (kind == "Ally")
            writeTrigger(source, "AllyPlayed" + required(source, "With"));
        else if (kind == "When")
            writeTrigger(source, required(source, "Trigger"));
        else if (kind == "Loyalty")
            writeLoyalty(source);
        else if (kind == "Power")
            writePower(source);
        else if (kind == "Always")
            writeContinuous(source);
        else if (kind == "Recall")
            writeRecall(source);
        else if (card_.IsChampion)
            report("a champion has no <" + std::string(kind) + ">");
    }

    pugi::xml_node addAbility(const char* kind, bool inDiscard) {
        pugi::xml_node abilities = definition_.child("Abilities");
        if (!abilities) abilities = definition_.append_child("Abilities");
        pugi::xml_node ability = abilities.append_child(kind);
        if (inDiscard) ability.append_attribute("ActiveInDiscardOnly") = "true";
        return ability;
    }

    void say(const std::string& text, const pugi::xml_node& source, bool inDiscard) {
        if (!source.attribute("Silent")) addText(inDiscard ? card_.RecallText : card_.RulesText, text);
    }

    // What the ability says; for the short form <Recycle/> the keyword itself.
    std::string textOf(const pugi::xml_node& source) {
        if (source.child("Recycle") && !source.attribute("Says")) return "Recycle.";
        return required(source, "Says");
    }

    void writeTrigger(const pugi::xml_node& source, const std::string& trigger) {
        const bool inDiscard = source.attribute("InDiscard").as_bool();
        pugi::xml_node ability = addAbility("TriggeredAbility", inDiscard);
        ability.append_attribute("TriggerTime") = trigger.c_str();
        if (source.attribute("SameController")) ability.append_copy(source.attribute("SameController"));

        std::string intro(Wording::Intro(trigger));
        if (intro.empty()) report("cards have no words for the trigger '" + trigger + "'");
        if (const bool yourTurn = source.attribute("YourTurn").as_bool()) {
            ability.append_child("Conditions").append_child("Turn").append_attribute("Your") = yourTurn;
            intro = "At the end of your turn, ";
        } else if (const pugi::xml_node conditions = source.child("Conditions")) {
            ability.append_copy(conditions);
        }
        const std::string text = textOf(source);
        say(intro + text, source, inDiscard);
        effects_.Write(source, ability.append_child("Effect"),
                       Wording::ForPrompt(Wording::Capitalised(text)));
    }

    void writeLoyalty(const pugi::xml_node& source) {
        const std::string reveal = required(source, "Reveal"), text = textOf(source);
        pugi::xml_node ability = addAbility("TriggeredAbility", false);
        ability.append_attribute("TriggerTime") = "Loyalty";
        say("<b>Loyalty " + reveal + ":</b> " + text, source, false);

        pugi::xml_node effect = ability.append_child("Effect");
        if (reveal == "X") return effects_.Write(source, effect, "");
        if (reveal != "1" && reveal != "2") report("loyalty reveals 1, 2 or X cards");
        pugi::xml_node loyalty = effect.append_child(reveal == "2" ? "Loyalty2Effect" : "LoyaltyEffect");
        effects_.Write(source, loyalty.append_child("NextEffect"), Wording::ForPrompt(text));
    }

    // The costs of a power; the text gets them with a colon in front of what the power does.
    void writeCosts(const pugi::xml_node& source, pugi::xml_node power, std::string& text) {
        text = effects_.WriteCosts(required(source, "Costs"), power) + ": " + text;
    }

    void writePower(const pugi::xml_node& source) {
        const bool inDiscard = source.attribute("InDiscard").as_bool();
        std::string text = textOf(source);
        pugi::xml_node power = addAbility("Power", inDiscard);
        effects_.Write(source, power.append_child("Effect"), Wording::ForPrompt(text));
        if (const pugi::xml_node conditions = source.child("Conditions")) power.append_copy(conditions);
        writeCosts(source, power, text);
        say(text, source, inDiscard);
    }

    // Back to the hand: for a price, or each time a card of an alignment is played.
    void writeRecall(const pugi::xml_node& source) {
        std::string text = "Recall.";
        if (const std::string ally = source.attribute("With").value(); !ally.empty()) {
            const std::string trigger = "AllyPlayed" + ally;
            pugi::xml_node ability = addAbility("TriggeredAbility", true);
            ability.append_attribute("TriggerTime") = trigger.c_str();
            ability.append_child("Effect").append_child("Recall").append_attribute("Stackable") = "true";
            text = std::string(Wording::Intro(trigger)) + text;
        } else {
            pugi::xml_node power = addAbility("Power", true);
            power.append_child("Effect").append_child("Recall");
            writeCosts(source, power, text);
        }
        say(text, source, true);
    }

    void writeContinuous(const pugi::xml_node& source) {
        pugi::xml_node ability = addAbility("ContinuousAbility", false);
        say(textOf(source), source, false);
        // It concerns its champions without aiming at them.
        EffectWriter::WriteSelector(required(source, "For"), ability)
            .append_attribute("ExcludeUntargetable") = "false";
        pugi::xml_node effects = ability.append_child("Effects");
        for (const pugi::xml_node& child : source.children()) {
            if (child.type() != pugi::node_element) continue;
            const bool isEffect = EffectWriter::IsEffect(child);
            (isEffect ? effects : ability).append_copy(child);
        }
    }

    // Advice to the computer players: the kind that the sheet names, or the usual one.
    void writeEvaluations() {
        pugi::xml_node root = card_.Evaluations.append_child("Evals");
        const std::string kind = source_.attribute("Advice").value();
        addAdvice(root, kind.empty() ? usualAdvice() : kind);
        int index = 0;
        for (const pugi::xml_node& power : definition_.child("Abilities").children("Power")) {
            const bool inDiscard = power.attribute("ActiveInDiscardOnly").as_bool();
            addAdvice(root, inDiscard ? "discardPower" : "power");
            root.last_child().append_attribute("ChoiceIndex") = index++;
        }
    }

    std::string usualAdvice() const {
        if (card_.IsChampion) return card_.Cost > 0 ? "champion" : "freeChampion";
        if (source_.child("Choice")) return "choice";
        return card_.Cost > 0 ? "event" : "freeEvent";
    }

    void addAdvice(pugi::xml_node root, const std::string& kind) {
        const pugi::xml_node advice = advice_.find_child_by_attribute("Kind", "id", kind.c_str());
        if (!advice) report("there is no advice of the kind '" + kind + "'");
        for (const pugi::xml_node& eval : advice.children("Eval")) root.append_copy(eval);
    }

    pugi::xml_node source_, advice_;
    Card& card_;
    pugi::xml_node definition_;
    EffectWriter effects_;
    Problems& problems_;
};

std::string readFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    std::stringstream text;
    text << file.rdbuf();
    return text.str();
}

std::string lineAt(const std::string& text, std::ptrdiff_t offset) {
    return std::to_string(1 +
                          std::count(text.begin(), text.begin() + std::max<std::ptrdiff_t>(offset, 0), '\n'));
}

// A file as a document; `text` gets what stands in it. Tells what is wrong with it and leaves it empty.
void load(const std::filesystem::path& path, pugi::xml_document& document, std::string& text,
          Problems& problems) {
    text = readFile(path);
    if (const pugi::xml_parse_result result = document.load_string(text.c_str()); !result)
        problems.Add(path.string() + ":" + lineAt(text, result.offset), result.description());
}

void readSheet(const std::filesystem::path& path, const pugi::xml_node& advice, Cards& cards,
               Problems& problems) {
    const std::string name = path.parent_path().filename() / path.filename();
    std::string text;
    pugi::xml_document document;
    load(path, document, text, problems);
    const pugi::xml_node sheet = document.document_element();
    for (const pugi::xml_node& source : sheet.children()) {
        if (source.type() != pugi::node_element) continue;
        auto card = std::make_unique<Card>();
        card->Sheet = name + ":" + lineAt(text, source.offset_debug());
        card->Name = source.attribute("Name").value();
        card->Id = zub::StringUtils::NameToStringId(card->Name);
        card->Set = sheet.attribute("Set").value();
        card->Alignment = (source.attribute("Alignment") ? source : sheet).attribute("Alignment").value();
        card->IsToken = std::string_view(sheet.name()) == "Tokens";
        CardReader(source, advice, *card, problems).Read();
        cards.push_back(std::move(card));
    }
}

} // namespace

Cards ReadSheets(const std::filesystem::path& folder, Problems& problems) {
    Cards cards;
    std::string text;
    pugi::xml_document advice;
    load(folder / "advice.xml", advice, text, problems);
    for (const char* set : sets)
        for (const char* sheet : {"good", "sage", "wild", "evil", "tokens"}) {
            const std::filesystem::path path = folder / set / (std::string(sheet) + ".xml");
            if (std::filesystem::exists(path)) readSheet(path, advice.document_element(), cards, problems);
        }
    return cards;
}
