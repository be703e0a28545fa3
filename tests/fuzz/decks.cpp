// Texts of decks, as players paste them and servers send them.
#include "cards/Deck.h"
#include "cards/DeckValidator.h"
#include "foundation/Errors.h"
#include "JsonInput.h"

using namespace QueltServerCore;

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t maxSize,
                                               unsigned seed) {
    // Odd seeds give the short form, names mapped to counts, and even seeds the list form, in
    // which a variant may be given.
    return JsonInput::Mutate(data, size, maxSize, seed, [](unsigned seed) -> std::string {
        return seed % 2
                   ? R"({"gorm":2,"imp":1})"
                   : R"({"Items":[{"Name":"gorm","Variant":"foil","Count":2},{"Name":"imp","Count":3}]})";
    });
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    // Only zub::Error counts as a proper refusal of a text; an exception of another type escapes
    // and ends the run as a failure.
    try {
        const Deck deck = DeckValidator::DeckFromString({reinterpret_cast<const char*>(data), size});
        // A deck that was accepted must come back from its own JSON without loss.
        if (Deck::FromJson(deck.ToJson()).ToJson() != deck.ToJson()) std::abort();
        DeckValidator::Validate(deck, R"([{"StringId":"gorm","Name":"Gorm","Cost":0,"Alignment":"Good"}])");
        zub::ZubRandom random(1);
        DeckOptions(deck, {{"gorm"}}).GetDeck(&random);
    } catch (const zub::Error&) {
    }
    return 0;
}
