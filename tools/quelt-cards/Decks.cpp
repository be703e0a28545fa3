#include "Decks.h"

#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

namespace {

constexpr int deckSize = 60, maxCopies = 3;

// "3 ice_drake"
std::pair<std::string, int> parseItem(std::string_view text) {
    const std::size_t blank = text.find(' ');
    return {std::string(zub::Trim(text.substr(std::min(blank, text.size())))),
            zub::ParseInt(text.substr(0, blank))};
}

const Card* find(const Cards& cards, const std::string& id) {
    const auto card =
        std::find_if(cards.begin(), cards.end(), [&](const auto& card) { return card->Id == id; });
    return card == cards.end() ? nullptr : card->get();
}

void check(const ReadyDeck& deck, const Cards& cards, Problems& problems) {
    int total = 0;
    std::map<std::string, int> copies, surplus; // surplus: gold cards less twice the free ones, by alignment
    for (const auto& [id, count] : deck.Cards) {
        const Card* card = find(cards, id);
        if (!card) {
            problems.Add(deck.Name, "there is no card '" + id + "'");
            continue;
        }
        total += count;
        surplus[card->Alignment] += card->Cost > 0 ? count : -2 * count;
        if ((copies[id] += count) > maxCopies) problems.Add(deck.Name, "too many copies of " + id);
    }
    if (total != deckSize)
        problems.Add(deck.Name, "the deck has " + std::to_string(total) + " cards, not 60");
    for (const auto& [alignment, count] : surplus)
        if (count < 0)
            problems.Add(deck.Name, "the deck needs two gold cards for each free card of " + alignment);
}

} // namespace

std::string ReadyDeck::ShareText() const {
    auto list = nlohmann::ordered_json::array();
    for (const auto& [id, count] : Cards) list.push_back({{"c", count}, {"n", id}});
    return zub::ToBase64(list.dump());
}

std::vector<ReadyDeck> ReadDecks(const std::filesystem::path& file, const Cards& cards, Problems& problems) {
    std::vector<ReadyDeck> decks;
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result) {
        problems.Add(file.filename().string(), result.description());
        return decks;
    }
    for (const pugi::xml_node& source : document.document_element().children("Deck")) {
        ReadyDeck deck{source.attribute("Name").value(), {}};
        try {
            for (std::string_view item : zub::Split(source.child_value(), ','))
                deck.Cards.push_back(parseItem(zub::Trim(item)));
        } catch (const zub::Error& error) {
            problems.Add(deck.Name, error.Message());
        }
        check(deck, cards, problems);
        decks.push_back(std::move(deck));
    }
    return decks;
}
