#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace QueltServerCore {

class IXmlLoader;

// The keywords of the cards and what they mean, for players who look at a card closely.
class KeywordsRepository {
public:
    // Keyword and description.
    using Keywords = std::vector<std::pair<std::string, std::string>>;

    // Reads the game's own resources.
    KeywordsRepository();
    explicit KeywordsRepository(IXmlLoader& loader);

    // In the card's own order; nothing for a card without keywords. Throws when a keyword has no description.
    std::optional<Keywords> GetKeywordsForCard(std::string_view stringId) const;
    // Empty for what is no keyword.
    std::string Describe(std::string_view keyword) const;

private:
    std::map<std::string, std::vector<std::string>, std::less<>> keywordsMap_;
    std::map<std::string, std::string, std::less<>> keywordDescriptions_;
};

} // namespace QueltServerCore
