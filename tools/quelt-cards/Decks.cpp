#include "Decks.h"

#include "cards/DeckValidator.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "ResourceWriter.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

using QueltServerCore::DeckItem;

namespace {

constexpr int maxCopies = 3;

// "3 ice_drake"
DeckItem parseItem(std::string_view text) {
    const std::size_t blank = text.find(' ');
    return {std::string(zub::Trim(text.substr(std::min(blank, text.size())))), DeckItem::VARIANT_REGULAR,
            zub::ParseInt(text.substr(0, blank))};
}

void check(const ReadyDeck& deck, const Cards& cards, const std::string& table, Problems& problems) {
    std::map<std::string, int> copies;
    for (const DeckItem& item : deck.Cards.Items) {
        if (std::ranges::find(cards, item.Name, [](const auto& card) { return card->Id; }) == cards.end())
            problems.Add(deck.Name, "there is no card '" + item.Name + "'");
        if ((copies[item.Name] += item.Count) > maxCopies)
            problems.Add(deck.Name, "too many copies of " + item.Name);
    }
    for (const std::string& error : QueltServerCore::DeckValidator::Validate(deck.Cards, table).Errors())
        problems.Add(deck.Name, error);
}

} // namespace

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
                deck.Cards.AddItem(parseItem(zub::Trim(item)));
        } catch (const zub::Error& error) {
            problems.Add(deck.Name, error.Message());
        }
        check(deck, cards, table, problems);
        decks.push_back(std::move(deck));
    }
    return decks;
}
