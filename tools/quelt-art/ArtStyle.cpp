/*
 * Turns the JSON text of the style file into lookup tables, from which painters take colours,
 * icons and the figure of a card. The constructor does the reading and checking, and throws when a
 * needed part is missing or has the wrong type; the other methods only look things up. An unknown
 * name gets a substitute or a null pointer, while RulesMark() throws. The tables keep icons by
 * name, and icons_ supplies the shapes. References and pointers handed out lead into this object,
 * so it must outlive them.
 */
#include "ArtStyle.h"

#include "foundation/Errors.h"

#include <nlohmann/json.hpp>

namespace art_build {

namespace {

using nlohmann::json;

// A value that is not a string makes get_ref throw a json::exception, which the constructor turns
// into a FormatError.
Ink inkOf(const json& value) {
    return Ink::Parse(value.get_ref<const std::string&>());
}

AlignmentStyle readAlignment(const std::string& name, const json& data) {
    AlignmentStyle style;
    style.Name = name;
    // Pairs each key with the member it fills. Two keys are named differently from their members:
    // "ink" goes to Deep and "rulesColour" to Rules.
    const std::pair<const char*, Ink AlignmentStyle::*> inks[] = {
        {"base", &AlignmentStyle::Base},
        {"light", &AlignmentStyle::Light},
        {"dark", &AlignmentStyle::Dark},
        {"ink", &AlignmentStyle::Deep},
        {"text", &AlignmentStyle::Text},
        {"paperTop", &AlignmentStyle::PaperTop},
        {"paperBottom", &AlignmentStyle::PaperBottom},
        {"rulesColour", &AlignmentStyle::Rules}};
    for (const auto& [key, member] : inks) style.*member = inkOf(data.at(key));
    data.at("icon").get_to(style.Icon);
    // The order is lamp, middle, shade; a sky with fewer than three colours throws, and further
    // ones are ignored.
    for (const json& sky : data.at("skies"))
        style.Skies.push_back({inkOf(sky.at(0)), inkOf(sky.at(1)), inkOf(sky.at(2))});
    data.at("scenery").get_to(style.Scenery);
    data.at("plants").get_to(style.Plants);
    data.at("fallback").get_to(style.Fallback);
    // FigureFor() takes a remainder by the size of Fallback, which must therefore not be 0. This
    // error is no json::exception, so it passes the constructor's catch with its own text.
    if (style.Skies.empty() || style.Scenery.empty() || style.Plants.empty() || style.Fallback.empty())
        throw zub::FormatError("The style of the alignment " + name + " has an empty list");
    return style;
}

// The words of a text in lower case, without punctuation.
std::vector<std::string> wordsOf(std::string_view text) {
    // The last entry is the word being built. It stays empty through a run of other characters, so
    // no empty words arise: "Fire-Mage's 2nd" gives fire, mage, s, nd. Digits and bytes outside
    // ASCII split words too, and a text without letters gives an empty list.
    std::vector<std::string> words(1);
    for (char c : text) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
        if (c >= 'a' && c <= 'z') {
            words.back() += c;
        } else if (!words.back().empty()) {
            words.emplace_back();
        }
    }
    if (words.back().empty()) words.pop_back();
    return words;
}

} // namespace

ArtStyle::ArtStyle(std::string_view style, std::string_view icons) : icons_(icons) {
    try {
        const json file = json::parse(style);
        for (const auto& [name, data] : file.at("alignments").items())
            alignments_.emplace(name, readAlignment(name, data));
        for (const auto& [name, colour] : file.at("rarities").items()) rarities_.emplace(name, inkOf(colour));
        for (const auto& [name, data] : file.at("rulesIcons").items()) {
            // BlackInk merely fills the field of a plain icon.
            const bool plain = !data.contains("colour");
            rulesIcons_[name] = {data.at("icon"), plain ? BlackInk : inkOf(data.at("colour")), plain};
        }
        // Has to follow the two loops that fill alignments_ and rulesIcons_: it reads the first
        // and replaces an entry of the same name in the second.
        for (const auto& [name, alignment] : alignments_)
            rulesIcons_[name] = {alignment.Icon, alignment.Rules, false};
        file.at("sets").get_to(sets_);
        file.at("words").get_to(words_);
        file.at("byId").get_to(byId_);
    } catch (const json::exception& error) {
        throw zub::FormatError(std::string("The style of the cards cannot be read: ") + error.what());
    }
    // Alignment() uses the entry for neutral without a check, so no object may come to exist
    // without it.
    if (!alignments_.contains("neutral"))
        throw zub::FormatError("The style of the cards lacks the alignment neutral");
}

const AlignmentStyle& ArtStyle::Alignment(std::string_view name) const {
    const auto found = alignments_.find(name);
    return found != alignments_.end() ? found->second : alignments_.find("neutral")->second;
}

Ink ArtStyle::Rarity(std::string_view name) const {
    const auto found = rarities_.find(name);
    return found != rarities_.end() ? found->second : Ink{0xA9B4C4};
}

const Icon* ArtStyle::SetMark(std::string_view expansion) const {
    const auto found = sets_.find(expansion);
    return found != sets_.end() ? &icons_.Get(found->second) : nullptr;
}

const RulesIcon* ArtStyle::FindRulesIcon(std::string_view token) const {
    const auto found = rulesIcons_.find(token);
    return found != rulesIcons_.end() ? &found->second : nullptr;
}

const Icon& ArtStyle::RulesMark(std::string_view token) const {
    const RulesIcon* found = FindRulesIcon(token);
    if (!found) throw zub::ArgumentError("The style of the cards lacks the rules icon " + std::string(token));
    return IconNamed(found->Icon);
}

const std::vector<std::string>* ArtStyle::figuresOf(std::string word) const {
    auto found = words_.find(word);
    // The exact word goes first, so a listed word that ends in s keeps its own figures. Otherwise
    // one s is cut: "knights" finds "knight", but "wolves" looks for "wolve".
    if (found == words_.end() && word.ends_with('s')) {
        word.pop_back();
        found = words_.find(word);
    }
    return found != words_.end() ? &found->second : nullptr;
}

const std::string& ArtStyle::FigureFor(const std::string& id, std::string_view alignment,
                                       std::string_view subtype, std::string_view name) const {
    if (const auto chosen = byId_.find(id); chosen != byId_.end()) return chosen->second;
    // Comes from the id, so a card keeps its figure while the lists keep their length and order. A
    // pick of 200 among three figures gives 200 % 3 = 2, the third.
    const std::uint32_t pick = HashOf(id) >> 24;
    // All words of the subtype go before those of the name: "Elder Dragon" tries dragon, then
    // elder, then the name from its last word back.
    for (std::string_view text : {subtype, name}) {
        const std::vector<std::string> words = wordsOf(text);
        for (auto word = words.rbegin(); word != words.rend(); ++word) {
            if (const auto* figures = figuresOf(*word)) return (*figures)[pick % figures->size()];
        }
    }
    const auto& fallback = Alignment(alignment).Fallback;
    return fallback[pick % fallback.size()];
}

std::set<std::string> ArtStyle::IconNames() const {
    std::set<std::string> names;
    const auto add = [&names](const std::vector<std::string>& list) {
        names.insert(list.begin(), list.end());
    };
    for (const auto& [name, alignment] : alignments_) {
        names.insert(alignment.Icon);
        add(alignment.Scenery);
        add(alignment.Plants);
        add(alignment.Fallback);
    }
    for (const auto& [word, figures] : words_) add(figures);
    for (const auto& [name, icon] : sets_) names.insert(icon);
    for (const auto& [id, icon] : byId_) names.insert(icon);
    // The icons of the alignments turn up here again, since the constructor copies them into
    // rulesIcons_; the set keeps each name once.
    for (const auto& [token, icon] : rulesIcons_) names.insert(icon.Icon);
    return names;
}

} // namespace art_build
