/*
 * Loads two JSON tables, from card to keywords and from keyword to description, and joins them on
 * request. Both are read once in the constructor, and the lookups afterwards just read the maps.
 */
#include "cards/KeywordsRepository.h"

#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

template <class Value>
void readTable(IXmlLoader& loader, const char* resource, std::map<std::string, Value, std::less<>>& table) {
    const auto json = zub::ObjectExtensions::ParseJson(loader.LoadFile(resource, "txt"));
    if (!json.is_object()) throw zub::FormatError(std::string(resource) + " must be a JSON object");
    for (const auto& [key, value] : json.items()) zub::TypeOf<Value>().FromJson(&table[key], value);
}

} // namespace

// The loader is needed just while the tables are read; the maps hold their own strings, so it may
// end with this constructor.
KeywordsRepository::KeywordsRepository() {
    OrvelXmlLoader loader;
    *this = KeywordsRepository(loader);
}

KeywordsRepository::KeywordsRepository(IXmlLoader& loader) {
    readTable(loader, "CardKeywordsMap", keywordsMap_);
    readTable(loader, "KeywordDescriptions", keywordDescriptions_);
}

std::optional<KeywordsRepository::Keywords>
KeywordsRepository::GetKeywordsForCard(std::string_view stringId) const {
    // A card missing from the table gives nullopt, while a card listed with no keywords gives an
    // empty list.
    const auto keywords = keywordsMap_.find(stringId);
    if (keywords == keywordsMap_.end()) return std::nullopt;
    Keywords found;
    for (const std::string& keyword : keywords->second) {
        const auto description = keywordDescriptions_.find(keyword);
        if (description == keywordDescriptions_.end())
            throw zub::KeyNotFoundError("The keyword " + keyword + " has no description");
        // Searches the keywords gathered so far, comparing by name, so that the result holds no
        // keyword twice.
        if (std::ranges::find(found, keyword, &Keywords::value_type::first) != found.end())
            throw zub::ArgumentError("A card has the keyword " + keyword + " twice");
        found.push_back(*description);
    }
    return found;
}

std::string KeywordsRepository::Describe(std::string_view keyword) const {
    const auto description = keywordDescriptions_.find(keyword);
    return description == keywordDescriptions_.end() ? "" : description->second;
}

} // namespace QueltServerCore
