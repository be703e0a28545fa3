/*
 * Builds TargetSelector objects from short texts or from XML elements. A text is split at dots
 * into segments, a segment at plus signs into words or filters, and a filter into its name and the
 * argument in brackets; fill then writes that argument into the filter's members as the tables
 * prescribe. readPlayers and readCards fill separate parts of a selector, so one selector can hold
 * both. An XML element may refer to a named selector, hold such a text in an attribute, or spell
 * out its entries as child elements.
 */
#include "cards/CardRepository.h"
#include "cards/EnumWord.h"
#include "engine/effects/TargetSelector.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <optional>
#include <pugixml.hpp>

// The reader of the targeting language: "players.locations.filters" with orders and counts, and its XML form.
namespace QueltServerCore {

namespace {

using Pieces = std::vector<std::string_view>;

// For pieces that must be there: a text that is too short ends in this exception instead of a read
// past the end.
std::string_view piece(const Pieces& pieces, std::size_t index) {
    if (index < pieces.size()) return pieces[index];
    throw zub::OutOfRangeError("Index was outside the bounds of the array.");
}

// Reads "A+B" as two values in the written order. An unknown word throws in ParseEnumWord, so
// there is no partial result.
template <class Word>
std::vector<Word> words(std::string_view text) {
    std::vector<Word> result;
    for (std::string_view word : zub::Split(text, '+')) result.push_back(ParseEnumWord<Word>(word));
    return result;
}

// A word and what follows it in brackets: "Name(argument)".
struct Call {
    // Both views point into the text that was read, which has to outlive the Call.
    std::string_view Name;
    // Unset when there were no brackets, but set and empty for "Name()". requiredArgument depends
    // on this difference.
    std::optional<std::string_view> Argument;
};

// "Damage(gt:3)" gives the name "Damage" and the argument "gt:3". The argument ends at the next
// bracket of either kind; what follows is dropped, and without a closing bracket it runs to the
// end of the text.
Call readCall(std::string_view text) {
    const std::size_t open = text.find_first_of("()");
    if (open == std::string_view::npos) return {text, {}};
    const std::string_view rest = text.substr(open + 1);
    return {text.substr(0, open), rest.substr(0, rest.find_first_of("()"))};
}

std::string_view requiredArgument(std::string_view text) {
    if (const Call call = readCall(text); call.Argument) return *call.Argument;
    throw zub::FormatError(std::string(text) + " needs an argument");
}

// "Offense:DESC" orders by Offense with Desc true. Without a second part Desc keeps the value it
// had, and a second part other than "desc" sets it to false.
void readOrder(TargetSelector& selector, std::string_view argument) {
    const Pieces parts = zub::Split(argument, ':');
    selector.OrderBy = parts[0];
    if (parts.size() > 1) selector.Desc = zub::EqualsIgnoreCase(parts[1], "desc");
}

// Everything from the locations on.
void readCards(TargetSelector& selector, const Pieces& segments,
               std::vector<TargetSelectorPlayerEnum> players) {
    // Segment 0 holds the players, which the caller has already read, because callers differ on
    // whether it may be empty. Segment 1, the locations, is required. The rest may come in any
    // order.
    auto entry = std::make_shared<TargetSelectorLoc>();
    entry->Player = std::move(players);
    entry->Loc = words<CardLocation>(piece(segments, 1));
    for (std::size_t i = 2; i < segments.size(); ++i) {
        // Lower case serves just to recognise the keyword; the argument is taken from the segment
        // as written, so the name to order by keeps its case. The test looks at the beginning
        // alone, so a filter segment must not begin with "orderby" or "take".
        const std::string lower = zub::ToLower(segments[i]);
        if (lower.starts_with("orderby"))
            readOrder(selector, requiredArgument(segments[i]));
        else if (lower.starts_with("take"))
            selector.Take = zub::ParseInt(requiredArgument(segments[i]));
        else
            entry->CardFilters =
                CardRepository::ParseFilters(segments[i]); // a later segment replaces an earlier one
    }
    // A text describes exactly one entry, which replaces what Locs held. Several entries are
    // possible just in the XML form.
    selector.Locs = {std::move(entry)};
}

// The first segment names the players and the second, if there is one, their filters:
// "A.Is(x:B)+Health(gt:3)" gives one entry with two filters. Further segments are not read.
void readPlayers(TargetSelector& selector, std::string_view text) {
    const Pieces segments = zub::Split(text, '.');
    auto entry = std::make_shared<TargetSelectorPlayer>();
    entry->Player = words<TargetSelectorPlayerEnum>(segments[0]);
    if (segments.size() > 1)
        for (std::string_view filter : zub::Split(segments[1], '+')) {
            const Call call = readCall(filter);
            entry->PlayerFilters.push_back(
                CardRepository::GetPlayerFilter(call.Name, call.Argument.value_or("")));
        }
    selector.TargetPlayers = {std::move(entry)};
}

std::shared_ptr<TargetSelector> newSelector(bool excludeUntargetable) {
    auto selector = std::make_shared<TargetSelector>();
    selector->ExcludeUntargetable = excludeUntargetable;
    return selector;
}

// What the argument of a filter says, by the filter's name. Filters that are not listed take no argument.
enum class Argument { Value, Position, Threshold, Flags };
// One row of the tables below. fill looks a row up by the exact filter name, so a new filter that
// takes an argument needs a row, or its argument is ignored.
struct FilterArgument {
    std::string_view Filter;
    Argument Kind;
    std::string_view Member = {}; // of a Value
};
// Member is the name under which the filter's own class lists the member, since SetMember finds it
// by that text. The other kinds leave it empty and get the member from the argument.
constexpr FilterArgument cardArguments[] = {
    {"Is", Argument::Value, "Property"}, {"NotIs", Argument::Value, "Property"},
    {"Id", Argument::Value, "Id"},       {"Ids", Argument::Value, "Ids"},
    {"Named", Argument::Value, "Names"}, {"IsCost", Argument::Value, "Cost"},
    {"Position", Argument::Position},    {"Damage", Argument::Threshold},
    {"Health", Argument::Threshold},     {"Offense", Argument::Threshold},
    {"Defense", Argument::Threshold},    {"CanBlock", Argument::Flags},
    {"CanPlay", Argument::Flags}};
// Kept apart from the card filters, since the same filter name can exist for both. A player filter
// that isn't in this table takes no argument.
constexpr FilterArgument playerArguments[] = {{"Is", Argument::Value, "Property"},
                                              {"NotIs", Argument::Value, "Property"},
                                              {"Health", Argument::Threshold}};

// Pairs the word in the text with the name of the member that it sets.
struct MemberName {
    std::string_view Written, Member;
};
// Written in lower case because fill lowers the operator before it searches here; "GTE" therefore
// works as well.
constexpr MemberName operators[] = {{"eq", "Eq"}, {"gt", "Gt"}, {"lt", "Lt"}, {"gte", "Gte"}, {"lte", "Lte"}};
// The acting player's flag sets another member than its name says: the server reads it so.
constexpr MemberName flags[] = {{"IgnorePhase", "IgnorePhase"},
                                {"IgnoreLocation", "IgnoreLocation"},
                                {"IgnoreCost", "IgnoreCost"},
                                {"UseActingPlayer", "IgnoreCost"}};

// Sets members of the filter from an argument of the form "first:second". The row's kind decides
// what the first part means: it is ignored for a Value or a Position, names the comparison for a
// Threshold, and names the flag in each pair of Flags.
void fill(zub::Bindable& filter, std::span<const FilterArgument> kinds, std::string_view name,
          std::string_view argument) {
    const auto kind = std::ranges::find(kinds, name, &FilterArgument::Filter);
    if (kind == kinds.end()) return;
    const Pieces parts = zub::Split(argument, ':');
    switch (kind->Kind) {
    case Argument::Value:
        // For "Is(x:B)" this sets Property to "B"; the part before the colon isn't looked at. An
        // argument without a colon throws in piece.
        zub::SetMember(filter, kind->Member, piece(parts, 1));
        break;
    case Argument::Position:
        // The word is turned into the enumeration and back into text, so that a misspelt position
        // throws here, and a number is accepted as well as a name.
        zub::SetMember(filter, "Position", zub::ToText(ParseEnumWord<CardPosition>(piece(parts, 1))));
        break;
    case Argument::Threshold: {
        // "gte:3" sets Gte to 3. An operator that isn't in the table sets nothing, and then the
        // number isn't asked for either.
        const auto threshold = std::ranges::find(operators, zub::ToLower(parts[0]), &MemberName::Written);
        if (threshold != std::end(operators)) zub::SetMember(filter, threshold->Member, piece(parts, 1));
        break;
    }
    case Argument::Flags:
        // Flags are optional: a filter written without brackets arrives here with an empty
        // argument and keeps its members as they are.
        if (argument.empty()) break;
        for (std::string_view pair : zub::Split(argument, ',')) {
            const Pieces flag = zub::Split(pair, ':');
            const auto member = std::ranges::find(flags, flag[0], &MemberName::Written);
            // CanBlock and CanPlay share one table of flags, so a flag is passed over when this
            // filter has no such member. A value is required just for a flag that is applied.
            if (member != std::end(flags) && filter.GetMembers().Find(member->Member))
                zub::SetMember(filter, member->Member, piece(flag, 1));
        }
        break;
    }
}

// In XML the element's name is the filter's name and its attributes set the members directly, so
// the argument tables and fill play no part.
template <class Filter>
std::shared_ptr<const Filter> filterFromElement(const pugi::xml_node& element) {
    const std::shared_ptr<Filter> filter = Filter::GetInstance(element.name());
    zub::XmlExtensions::SetAttributesFromXml(*filter, element);
    return filter;
}

} // namespace

// Here the players segment must hold valid words, unlike in the form with two texts, where it may
// be empty.
std::shared_ptr<TargetSelector> CardRepository::ParseCardsTargetSelector(std::string_view text,
                                                                         bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    const Pieces segments = zub::Split(text, '.');
    readCards(*selector, segments, words<TargetSelectorPlayerEnum>(segments[0]));
    return selector;
}

std::shared_ptr<TargetSelector> CardRepository::ParsePlayerTargetSelector(std::string_view text,
                                                                          bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    readPlayers(*selector, text);
    return selector;
}

// Both parts go into the same selector: the players' text fills TargetPlayers, the cards' text
// fills Locs and the order and count.
std::shared_ptr<TargetSelector> CardRepository::ParseTargetSelector(std::string_view cardsText,
                                                                    std::string_view playersText,
                                                                    bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    readPlayers(*selector, playersText);
    const Pieces segments = zub::Split(cardsText, '.');
    std::vector<TargetSelectorPlayerEnum> players;
    // A cards' text that begins with a dot names no players, and the entry's Player list stays
    // empty. Without this test the empty word would go to ParseEnumWord.
    if (!segments[0].empty()) players = words<TargetSelectorPlayerEnum>(segments[0]);
    readCards(*selector, segments, std::move(players));
    return selector;
}

// Filters keep the order in which they are written. A filter without brackets and one with empty
// brackets are treated alike, since both pass an empty argument.
CardFilters CardRepository::ParseFilters(std::string_view segment) {
    CardFilters filters;
    for (std::string_view text : zub::Split(segment, '+')) {
        const Call call = readCall(text);
        filters.push_back(GetFilter(call.Name, call.Argument.value_or("")));
    }
    return filters;
}

std::shared_ptr<const TargetCardFilter> CardRepository::GetFilter(std::string_view name,
                                                                  std::string_view argument) {
    const std::shared_ptr<TargetCardFilter> filter = TargetCardFilter::GetInstance(name);
    // The argument is written while the filter can still be changed; callers get it as const.
    fill(*filter, cardArguments, name, argument);
    return filter;
}

std::shared_ptr<const TargetPlayerFilter> CardRepository::GetPlayerFilter(std::string_view name,
                                                                          std::string_view argument) {
    const std::shared_ptr<TargetPlayerFilter> filter = TargetPlayerFilter::GetInstance(name);
    fill(*filter, playerArguments, name, argument);
    return filter;
}

std::shared_ptr<TargetSelector> CardRepository::ParseTargetSelector(const pugi::xml_node& element,
                                                                    bool excludeUntargetable) {
    // A reference settles the matter: the element's attributes are laid over the named selector,
    // and its child elements are not read.
    if (const pugi::xml_attribute ref = element.attribute("ref")) {
        const std::shared_ptr<TargetSelector> shared = GetTargetSelector(ref.value());
        // Set before the attributes are applied, so that an attribute of the element can override
        // the caller's value.
        shared->ExcludeUntargetable = excludeUntargetable;
        zub::XmlExtensions::SetAttributesFromXml(*shared, element);
        return shared;
    }
    const auto selector = newSelector(excludeUntargetable);
    zub::XmlExtensions::SetAttributesFromXml(*selector, element);
    // A text replaces everything else that the attributes said.
    if (!selector->SelectCards.empty())
        return ParseCardsTargetSelector(selector->SelectCards, selector->ExcludeUntargetable);
    // Reached just when there is no text for cards, so SelectCards wins if both are given. The
    // flag is passed on from the selector, not from the parameter, because an attribute may have
    // changed it.
    if (!selector->SelectPlayers.empty())
        return ParsePlayerTargetSelector(selector->SelectPlayers, selector->ExcludeUntargetable);

    // Without a text, each Cards element becomes an entry of its own, in document order, with its
    // child elements as filters. An element without Cards or Players children gives a selector
    // with just its attributes.
    for (const pugi::xml_node& child : element.children("Cards")) {
        auto entry = std::make_shared<TargetSelectorLoc>();
        zub::XmlExtensions::SetAttributesFromXml(*entry, child);
        for (const pugi::xml_node& filter : zub::XmlExtensions::GetElements(child))
            entry->CardFilters.push_back(filterFromElement<TargetCardFilter>(filter));
        selector->Locs.push_back(std::move(entry));
    }
    for (const pugi::xml_node& child : element.children("Players")) {
        auto entry = std::make_shared<TargetSelectorPlayer>();
        zub::XmlExtensions::SetAttributesFromXml(*entry, child);
        for (const pugi::xml_node& filter : zub::XmlExtensions::GetElements(child))
            entry->PlayerFilters.push_back(filterFromElement<TargetPlayerFilter>(filter));
        selector->TargetPlayers.push_back(std::move(entry));
    }
    return selector;
}

} // namespace QueltServerCore
