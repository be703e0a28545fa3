#include "cards/CardRepository.h"
#include "engine/effects/TargetSelector.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <pugixml.hpp>

// The reader of the targeting language: "players.locations.filters" with orders and counts, and its XML form.
namespace QueltServerCore {

namespace {

using Texts = std::vector<std::string>;

// Empty pieces count.
Texts split(std::string_view text, std::string_view separators) {
    Texts pieces;
    for (std::size_t start = 0;;) {
        const std::size_t end = text.find_first_of(separators, start);
        pieces.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos) return pieces;
        start = end + 1;
    }
}

const std::string& piece(const Texts& pieces, std::size_t index) {
    if (index < pieces.size()) return pieces[index];
    throw zub::OutOfRangeError("Index was outside the bounds of the array.");
}

template <class Word>
std::vector<Word> words(std::string_view text) {
    std::vector<Word> result;
    for (const std::string& word : split(text, "+")) zub::TypeOf<Word>().Parse(&result.emplace_back(), word);
    return result;
}

int number(const std::string& text) {
    int value = 0;
    zub::TypeOf<int>().Parse(&value, text);
    return value;
}

// "Name(argument)" in pieces; the argument is empty when there is none.
std::pair<std::string, std::string> nameAndArgument(std::string_view text) {
    const Texts pieces = split(text, "()");
    return {pieces[0], pieces.size() > 1 ? pieces[1] : std::string()};
}

void readOrder(TargetSelector& selector, const std::string& argument) {
    const Texts parts = split(argument, ":");
    selector.OrderBy = parts[0];
    if (parts.size() > 1) selector.Desc = zub::ToLower(parts[1]) == "desc";
}

// Everything from the locations on.
void readCards(TargetSelector& selector, const Texts& segments,
               std::vector<TargetSelectorPlayerEnum> players) {
    auto entry = std::make_shared<TargetSelectorLoc>();
    entry->Player = std::move(players);
    entry->Loc = words<CardLocation>(piece(segments, 1));
    for (std::size_t i = 2; i < segments.size(); ++i) {
        const std::string lower = zub::ToLower(segments[i]);
        if (lower.starts_with("orderby"))
            readOrder(selector, piece(split(segments[i], "()"), 1));
        else if (lower.starts_with("take"))
            selector.Take = number(piece(split(segments[i], "()"), 1));
        else
            entry->CardFilters =
                CardRepository::ParseFilters(segments[i]); // a later segment replaces an earlier one
    }
    selector.Locs = {std::move(entry)};
}

void readPlayers(TargetSelector& selector, std::string_view text) {
    const Texts segments = split(text, ".");
    auto entry = std::make_shared<TargetSelectorPlayer>();
    entry->Player = words<TargetSelectorPlayerEnum>(segments[0]);
    if (segments.size() > 1)
        for (const std::string& filter : split(segments[1], "+")) {
            const auto [name, argument] = nameAndArgument(filter);
            entry->PlayerFilters.push_back(CardRepository::GetPlayerFilter(name, argument));
        }
    selector.TargetPlayers = {std::move(entry)};
}

std::shared_ptr<TargetSelector> newSelector(bool excludeUntargetable) {
    auto selector = std::make_shared<TargetSelector>();
    selector->ExcludeUntargetable = excludeUntargetable;
    return selector;
}

// What the argument of a filter says, by the filter's name. Filters that are not listed take no argument.
enum class Argument { Value, Threshold, Flags };
struct FilterArgument {
    std::string_view Filter;
    Argument Kind;
    std::string_view Member = {}; // of a Value
};
constexpr FilterArgument cardArguments[] = {{"Is", Argument::Value, "Property"},
                                            {"NotIs", Argument::Value, "Property"},
                                            {"Id", Argument::Value, "Id"},
                                            {"Ids", Argument::Value, "Ids"},
                                            {"Named", Argument::Value, "Names"},
                                            {"IsCost", Argument::Value, "Cost"},
                                            {"Position", Argument::Value, "Position"},
                                            {"Damage", Argument::Threshold},
                                            {"Health", Argument::Threshold},
                                            {"Offense", Argument::Threshold},
                                            {"Defense", Argument::Threshold},
                                            {"CanBlock", Argument::Flags},
                                            {"CanPlay", Argument::Flags}};
constexpr FilterArgument playerArguments[] = {{"Is", Argument::Value, "Property"},
                                              {"NotIs", Argument::Value, "Property"},
                                              {"Health", Argument::Threshold}};

struct MemberName {
    std::string_view Written, Member;
};
constexpr MemberName operators[] = {{"eq", "Eq"}, {"gt", "Gt"}, {"lt", "Lt"}, {"gte", "Gte"}, {"lte", "Lte"}};
// The acting player's flag sets another member than its name says: the server reads it so.
constexpr MemberName flags[] = {{"IgnorePhase", "IgnorePhase"},
                                {"IgnoreLocation", "IgnoreLocation"},
                                {"IgnoreCost", "IgnoreCost"},
                                {"UseActingPlayer", "IgnoreCost"}};

void fill(zub::Bindable& filter, std::span<const FilterArgument> kinds, std::string_view name,
          std::string_view argument) {
    const auto kind = std::ranges::find(kinds, name, &FilterArgument::Filter);
    if (kind == kinds.end()) return;
    const Texts parts = split(argument, ":");
    switch (kind->Kind) {
    case Argument::Value:
        zub::SetMember(filter, kind->Member, piece(parts, 1));
        break;
    case Argument::Threshold: {
        const auto threshold = std::ranges::find(operators, zub::ToLower(parts[0]), &MemberName::Written);
        if (threshold != std::end(operators)) zub::SetMember(filter, threshold->Member, piece(parts, 1));
        break;
    }
    case Argument::Flags:
        if (argument.empty()) break;
        for (const std::string& pair : split(argument, ",")) {
            const Texts flag = split(pair, ":");
            const auto member = std::ranges::find(flags, flag[0], &MemberName::Written);
            if (member != std::end(flags) && filter.GetMembers().Find(member->Member))
                zub::SetMember(filter, member->Member, piece(flag, 1));
        }
        break;
    }
}

template <class Filter>
std::shared_ptr<const Filter> filterFromElement(const pugi::xml_node& element) {
    const std::shared_ptr<Filter> filter = Filter::GetInstance(element.name());
    zub::XmlExtensions::SetAttributesFromXml(*filter, element);
    return filter;
}

} // namespace

std::shared_ptr<TargetSelector> CardRepository::ParseCardsTargetSelector(std::string_view text,
                                                                         bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    const Texts segments = split(text, ".");
    readCards(*selector, segments, words<TargetSelectorPlayerEnum>(segments[0]));
    return selector;
}

std::shared_ptr<TargetSelector> CardRepository::ParsePlayerTargetSelector(std::string_view text,
                                                                          bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    readPlayers(*selector, text);
    return selector;
}

std::shared_ptr<TargetSelector> CardRepository::ParseTargetSelector(std::string_view cardsText,
                                                                    std::string_view playersText,
                                                                    bool excludeUntargetable) {
    const auto selector = newSelector(excludeUntargetable);
    readPlayers(*selector, playersText);
    const Texts segments = split(cardsText, ".");
    std::vector<TargetSelectorPlayerEnum> players;
    if (!segments[0].empty()) players = words<TargetSelectorPlayerEnum>(segments[0]);
    readCards(*selector, segments, std::move(players));
    return selector;
}

CardFilters CardRepository::ParseFilters(std::string_view segment) {
    CardFilters filters;
    for (const std::string& text : split(segment, "+")) {
        const auto [name, argument] = nameAndArgument(text);
        filters.push_back(GetFilter(name, argument));
    }
    return filters;
}

std::shared_ptr<const TargetCardFilter> CardRepository::GetFilter(std::string_view name,
                                                                  std::string_view argument) {
    const std::shared_ptr<TargetCardFilter> filter = TargetCardFilter::GetInstance(name);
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
    if (const pugi::xml_attribute ref = element.attribute("ref")) {
        const std::shared_ptr<TargetSelector> shared = GetTargetSelector(ref.value());
        shared->ExcludeUntargetable = excludeUntargetable;
        zub::XmlExtensions::SetAttributesFromXml(*shared, element);
        return shared;
    }
    const auto selector = newSelector(excludeUntargetable);
    zub::XmlExtensions::SetAttributesFromXml(*selector, element);
    // A text replaces everything else that the attributes said.
    if (!selector->SelectCards.empty())
        return ParseCardsTargetSelector(selector->SelectCards, selector->ExcludeUntargetable);
    if (!selector->SelectPlayers.empty())
        return ParsePlayerTargetSelector(selector->SelectPlayers, selector->ExcludeUntargetable);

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
