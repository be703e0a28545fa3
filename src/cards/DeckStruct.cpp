/*
 * Converts decks to and from a shareable text and works on decks as plain id lists. Writing goes
 * from items to short JSON records to Base64, and Read goes the same way back, checking the shape
 * and the counts. DeckStruct::FromBase64 builds on Read and spreads each count into single ids,
 * while GetDeck folds a list back into options for a game. ComputerDecks reads its ready-made
 * decks by the same path.
 */
#include "cards/DeckStruct.h"

#include "cards/IXmlLoader.h"
#include "foundation/Base64.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"
#include "foundation/Members.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/ZubRandom.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

// The member names given in the table are the keys in the shared text, so changing them makes
// existing texts unreadable.
struct DeckItemJson : zub::Bindable {
    int c = 0;     // copies
    std::string n; // the card's id

    const zub::MemberTable& GetMembers() const override {
        static const zub::Member members[] = {zub::Field<&DeckItemJson::c>("c"),
                                              zub::Field<&DeckItemJson::n>("n")};
        static const zub::MemberTable table{"DeckItemJson", nullptr, members};
        return table;
    }
};

} // namespace

std::string DeckShareText::Write(const std::vector<DeckItem>& items) {
    std::vector<DeckItemJson> records(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) {
        records[i].c = items[i].Count;
        records[i].n = items[i].Name;
    }
    return zub::ToBase64(zub::ObjectExtensions::SerializeJson(records));
}

std::vector<DeckItem> DeckShareText::Read(std::string_view text, std::optional<int> mostCopies) {
    const std::string json = zub::FromBase64(text);
    // Text that decodes to nothing is an empty deck and must not reach the JSON parser.
    if (json.empty()) return {};
    const nlohmann::ordered_json list = zub::ObjectExtensions::ParseJson(json);
    // The check comes before binding, so a valid JSON value of another kind gets a clear error.
    if (!list.is_array()) throw zub::FormatError("A shared deck must be a list");
    std::vector<DeckItemJson> records;
    zub::TypeOf<std::vector<DeckItemJson>>().FromJson(&records, list);
    Deck deck;
    for (const DeckItemJson& record : records) {
        // With a limit of 3, a count of 5 becomes 3 and -2 becomes 0. Without a limit, -2 stays
        // and is refused below. The limit itself must not be negative, since clamp needs ordered
        // bounds.
        const int copies = mostCopies ? std::clamp(record.c, 0, *mostCopies) : record.c;
        if (copies < 0) throw zub::ArgumentError("count");
        deck.AddItem({record.n, DeckItem::VARIANT_REGULAR, copies});
    }
    deck.CardCount(); // throws when there are too many
    return deck.Items;
}

std::vector<DeckItem> DeckShareText::ReadJoined(std::string_view text) {
    std::vector<DeckItem> joined;
    for (DeckItem& item : Read(text)) {
        const auto same = std::ranges::find(joined, item.Name, &DeckItem::Name);
        // The first line of a card fixes its place and later ones only add to it: 2 copies and
        // then 1 more give one item of 3.
        if (same == joined.end())
            joined.push_back(std::move(item));
        else
            same->Count += item.Count;
    }
    return joined;
}

} // namespace QueltServerCore

namespace QueltCampaignCore {

using QueltServerCore::Deck;
using QueltServerCore::DeckItem;

DeckStruct DeckStruct::FromBase64(std::string_view text) {
    const Deck deck(QueltServerCore::DeckShareText::Read(text));
    DeckStruct result;
    result.Cards.reserve(static_cast<std::size_t>(deck.CardCount()));
    // Read has already refused negative counts, so the cast to an unsigned size keeps the value.
    for (const DeckItem& item : deck.Items)
        result.Cards.insert(result.Cards.end(), static_cast<std::size_t>(item.Count), item.Name);
    return result;
}

DeckStruct DeckStruct::Named(std::string name) const {
    DeckStruct copy = *this;
    copy.Name = std::move(name);
    return copy;
}

DeckStruct DeckStruct::AddRange(const std::vector<std::string>& cards) const {
    DeckStruct copy = *this;
    copy.Cards.insert(copy.Cards.end(), cards.begin(), cards.end());
    return copy;
}

DeckStruct DeckStruct::Shuffle(int seed) const {
    DeckStruct copy = *this;
    // The generator is local and made from the seed, so shuffling here disturbs no game's random
    // numbers.
    zub::ZubRandom random(seed);
    zub::ShuffleList(copy.Cards, random);
    return copy;
}

DeckStruct DeckStruct::Choose(int count, int seed) const {
    // Only the cards are passed on, which is how the name gets lost.
    DeckStruct chosen(Shuffle(seed).Cards);
    // Asking for more cards than there are gives all of them, and a negative count gives none.
    chosen.Cards.resize(std::min(chosen.Cards.size(), static_cast<std::size_t>(std::max(count, 0))));
    return chosen;
}

DeckStruct DeckStruct::Multiply(int multiplier) const {
    DeckStruct copy = *this;
    // The loop starts at 1 because the copy already holds the cards once. It appends the original
    // list, not the growing one: 20 cards times 3 make 60, not 80.
    for (int i = 1; i < multiplier; ++i) copy = copy.AddRange(Cards);
    return copy;
}

QueltServerCore::DeckOptions DeckStruct::GetDeck(const DeckStruct& hand) const {
    QueltServerCore::DeckOptions options(Deck::FromIds(Cards), Deck::FromIds(hand.Cards).Items);
    // Shuffling is on by default and would undo the order of the list.
    options.Shuffle = false;
    return options;
}

std::vector<DeckStruct> ComputerDecks(QueltServerCore::IXmlLoader& loader) {
    std::vector<DeckStruct> decks;
    // Each entry needs both keys, as at throws when one is absent, and then no decks are returned
    // at all.
    for (const auto& entry : zub::ObjectExtensions::ParseJson(loader.LoadFile("ComputerDecks", "txt")))
        decks.push_back(DeckStruct::FromBase64(entry.at("Deck").get<std::string>()).Named(entry.at("Name")));
    return decks;
}

} // namespace QueltCampaignCore
