#include "net/www/DeckForm.h"

#include "cards/Deck.h"

namespace quelt {

platform::WebPairs DeckForm(const QueltServerCore::Deck& deck) {
    platform::WebPairs form;
    for (const QueltServerCore::DeckItem& item : deck.Items) {
        form.emplace_back("deckQty", std::to_string(item.Count));
        form.emplace_back("deckCards", item.Name);
        form.emplace_back("deckVariants", item.Variant);
    }
    if (deck.Items.empty()) form.emplace_back("isEmpty", "true");
    return form;
}

platform::WebPairs DeckForm(int slotNumber, const std::string& deckName, const QueltServerCore::Deck& deck) {
    platform::WebPairs form = DeckForm(deck);
    form.insert(form.begin(), {{"deckslotid", std::to_string(slotNumber)}, {"deckname", deckName}});
    return form;
}

} // namespace quelt
