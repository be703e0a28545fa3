#pragma once

#include "IconSet.h"
#include "Paint.h"

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace art_build {

// The colours of one picture: the lamp behind the figure, the sky around it, the shade far from it.
struct Sky {
    Ink Lamp, Middle, Shade;
};

// The look that all cards of one alignment share.
struct AlignmentStyle {
    std::string Name;
    Ink Base, Light, Dark, Deep, Text, PaperTop, PaperBottom, Rules;
    std::string Icon;
    std::vector<Sky> Skies;
    std::vector<std::string> Scenery, Plants, Fallback;
};

// An icon that rules texts name in braces, such as {offense}.
struct RulesIcon {
    std::string Icon;
    Ink Colour;
    // Takes the colour of the text around it.
    bool Plain = true;
};

// The look of cards as data, together with the silhouettes it names. Shared by all painters; never changes.
class ArtStyle {
public:
    // Takes the text of the style file and that of the icon file. Throws a zub::FormatError.
    ArtStyle(std::string_view style, std::string_view icons);

    // An alignment without a style of its own looks neutral.
    const AlignmentStyle& Alignment(std::string_view name) const;
    // Grey for an unknown rarity.
    Ink Rarity(std::string_view name) const;
    // The set's mark; none for an unknown set.
    const Icon* SetMark(std::string_view expansion) const;
    const RulesIcon* FindRulesIcon(std::string_view token) const;
    // The silhouette behind a token that the style must have; throws a zub::ArgumentError.
    const Icon& RulesMark(std::string_view token) const;
    const Icon& IconNamed(std::string_view name) const { return icons_.Get(name); }
    const IconSet& Icons() const { return icons_; }

    // The figure on a card: chosen for it by hand, else by the words of its subtype and name, last word
    // first, else one of its alignment's. Two cards with the same words may still get different figures.
    const std::string& FigureFor(const std::string& id, std::string_view alignment, std::string_view subtype,
                                 std::string_view name) const;
    // Every icon that the style file names.
    std::set<std::string> IconNames() const;

private:
    const std::vector<std::string>* figuresOf(std::string word) const;

    IconSet icons_;
    std::map<std::string, AlignmentStyle, std::less<>> alignments_;
    std::map<std::string, Ink, std::less<>> rarities_;
    std::map<std::string, std::string, std::less<>> sets_, byId_;
    std::map<std::string, RulesIcon, std::less<>> rulesIcons_;
    std::map<std::string, std::vector<std::string>, std::less<>> words_;
};

} // namespace art_build
