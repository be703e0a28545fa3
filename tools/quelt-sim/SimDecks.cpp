#include "SimDecks.h"

#include "cards/DeckStruct.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <filesystem>
#include <fstream>
#include <sstream>

using namespace QueltServerCore;

namespace {

SimDeck makeDeck(std::string name, Deck deck) {
    return {std::move(name), std::make_shared<const DeckOptions>(std::move(deck))};
}

std::string shortName(std::string_view name) {
    const std::string lower = zub::ToLower(name);
    return lower.starts_with("ai: ") ? lower.substr(4) : lower;
}

SimDeck readFile(const std::filesystem::path& file) {
    std::ifstream stream(file);
    if (!stream) throw zub::ArgumentError("There is no deck and no file named " + file.string());
    std::ostringstream text;
    text << stream.rdbuf();
    if (text.str().find('{') == std::string::npos)
        return makeDeck(file.stem(), Deck(DeckShareText::Read(text.str())));
    return {file.stem(), std::make_shared<const DeckOptions>(text.str())};
}

} // namespace

std::vector<SimDeck> BuiltInDecks(IXmlLoader& loader) {
    std::vector<SimDeck> decks;
    for (const QueltCampaignCore::DeckStruct& deck : QueltCampaignCore::ComputerDecks(loader))
        decks.push_back(makeDeck(deck.Name, deck.GetDeck().Source()));
    decks.push_back({"random30", nullptr});
    return decks;
}

SimDeck FindDeck(const std::vector<SimDeck>& decks, const std::string& nameOrFile) {
    for (const SimDeck& deck : decks)
        if (shortName(deck.Name) == shortName(nameOrFile)) return deck;
    return readFile(nameOrFile);
}
