#include "Decks.h"

#include "cards/Deck.h"
#include "cards/DeckValidator.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "ResourceWriter.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

namespace {

constexpr int maxCopies = 3;

// "3 ice_drake"
std::pair<std::string, int> parseItem(std::string_view text) {
    const std::size_t blank = text.find(' ');
    return {std::string(zub::Trim(text.substr(std::min(blank, text.size())))),
            zub::ParseInt(text.substr(0, blank))};
}

void check(const ReadyDeck& deck, const Cards& cards, const std::string& table, Problems& problems) {
    QueltServerCore::Deck list;
    std::map<std::string, int> copies;
    for (const auto& [id, count] : deck.Cards) {
        if (std::ranges::find(cards, id, [](const auto& card) { return card->Id; }) == cards.end())
            problems.Add(deck.Name, "there is no card '" + id + "'");
        if ((copies[id] += count) > maxCopies) problems.Add(deck.Name, "too many copies of " + id);
        list.AddItem({id, QueltServerCore::DeckItem::VARIANT_REGULAR, count});
    }
    for (const std::string& error : QueltServerCore::DeckValidator::Validate(list, table).Errors())
        problems.Add(deck.Name, error);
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
    const std::string table = CardTable(cards);
    for (const pugi::xml_node& source : document.document_element().children("Deck")) {
        ReadyDeck deck{source.attribute("Name").value(), {}};
        try {
            for (std::string_view item : zub::Split(source.child_value(), ','))
                deck.Cards.push_back(parseItem(zub::Trim(item)));
        } catch (const zub::Error& error) {
            problems.Add(deck.Name, error.Message());
        }
        check(deck, cards, table, problems);
        decks.push_back(std::move(deck));
    }
    return decks;
}
