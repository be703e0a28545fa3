/*
 * Turns the XML text of an encounter into the records that the scripted player works from, and
 * tells how far its tests are. InitScript loads and parses the text, then walks the children of
 * the root, where the player and the scripted sides each get a deck generated from their Deck
 * element. One random generator serves these decks, so the order of elements in the text also
 * decides the order of the draws. The queries at the end read the same records in which the tests
 * are marked as they run.
 */
#include "engine/encounters/CardScriptController.h"

#include "cards/CardDatabaseV2.h"
#include "cards/CardRepository.h"
#include "cards/IXmlLoader.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "foundation/XmlExtensions.h"

#include <algorithm>
#include <pugixml.hpp>

namespace QueltServerCore {

using namespace zub::XmlExtensions;
using pugi::xml_node;

namespace {

std::string trimmedText(const xml_node& element) {
    return std::string(zub::Trim(InnerText(element)));
}

// The returned document owns the tree and xml_node handles only point into it, so the caller has
// to keep it while reading. load_buffer parses a copy, so the text itself may be a temporary.
pugi::xml_document parse(const std::string& text, const std::string& where) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (result.status == pugi::status_no_document_element)
        throw zub::InvalidOperationError(where + ". xdoc.DocumentElement is NULL");
    if (!result) throw zub::FormatError(result.description());
    return document;
}

std::vector<CardScriptCard> readCards(const xml_node& parent) {
    std::vector<CardScriptCard> cards;
    for (const xml_node& child : GetElements(parent)) SetAttributesFromXml(cards.emplace_back(), child);
    return cards;
}

CardScriptPlayer readPlayer(const xml_node& element, zub::ZubRandom& random) {
    CardScriptPlayer player;
    SetAttributesFromXml(player, element);
    // Only the lines are kept, not the generated stack: an order of a, b, a arrives here as a
    // twice, then b once.
    player.DeckCards = CardScriptDeck(GetRequiredElement(element, "Deck"), random).DeckCards;
    return player;
}

CardScriptAI readSide(const xml_node& element, zub::ZubRandom& random, CardRepository& repository) {
    CardScriptAI side;
    SetAttributesFromXml(side, element);
    CardScriptDeck deck(GetRequiredElement(element, "Deck"), random);
    side.DeckCards = std::move(deck.DeckCards);
    side.StackDeck = std::move(deck.StackDeck);
    // Laid over the generated stack, so a Cards attribute here replaces the generated order.
    if (const xml_node stack = GetChildElement(element, "StackDeck"))
        SetAttributesFromXml(side.StackDeck, stack);
    side.StartHand = readCards(GetChildElement(element, "StartHand"));
    for (const xml_node& phase : GetElements(GetRequiredElement(element, "TurnPhases")))
        side.TurnPhases.emplace_back(phase, repository);
    // Has to come last, as it reads StackDeck and StartHand and reverses DeckCards.
    side.BuildDeckOptions();
    return side;
}

} // namespace

CardScriptData CardScriptController::InitScript(const std::string& scriptName, const std::string& folder,
                                                zub::ZubRandom& random,
                                                const std::shared_ptr<IXmlLoader>& loader) {
    const std::string failure = "[CardScriptController] [InitScript] Error loading [" + scriptName + "] xml";
    try {
        // The repository lives only for this call, so nothing that is read below may keep a
        // reference to it.
        CardRepository repository(loader, std::make_shared<CardDatabaseV2>(*loader));
        const std::string path = folder + "/" + scriptName;
        zub::ZubLogger::Log("[InitScript] path = " + path);
        const pugi::xml_document document = parse(loader->LoadFile(path, "xml"), failure);
        const xml_node root = document.document_element();

        QueltServerCore::CardScriptData data;
        data.Id = scriptName;
        // No separator is put after the folder: with folder "Encounters" and the text "den", the
        // name is "EncountersScripts/den_script".
        if (const xml_node script = GetChildElement(root, "Script"))
            data.Script = loader->LoadFile(folder + "Scripts/" + trimmedText(script) + "_script", "txt");
        data.Name = trimmedText(GetChildElement(root, "Name"));
        data.Description = trimmedText(GetChildElement(root, "Description"));
        data.Background = trimmedText(GetChildElement(root, "Background"));
        for (const xml_node& rule : GetElements(GetChildElement(root, "Rules")))
            data.Rules.push_back(trimmedText(rule));
        for (const xml_node& child : GetElements(root)) {
            const std::string_view name = child.name();
            // A later Player element replaces an earlier one, while AI elements add up in document
            // order, which is the index by which QueltAi picks a side.
            if (name == "Player") data.Player = readPlayer(child, random);
            if (name == "AI") data.AI.push_back(readSide(child, random, repository));
        }
        return data;
    } catch (...) {
        // Keeps the original exception as the cause, whatever its type.
        throw zub::Error(failure, std::current_exception());
    }
}

CardScriptAI& CardScriptController::AI() {
    if (data_.AI.empty()) throw zub::InvalidOperationError("The encounter has no scripted side");
    return data_.AI.front();
}

// The pointers lead into data_ and hold only until sides, phases or tests are added, removed or
// replaced.
std::vector<const CardTestData*> CardScriptController::Tests() const {
    std::vector<const CardTestData*> tests;
    for (const CardScriptAI& side : data_.AI)
        for (const CardScriptTurnPhase& phase : side.TurnPhases)
            for (const CardTestData& test : phase.Tests) tests.push_back(&test);
    return tests;
}

bool CardScriptController::IsTestsPassed() const {
    return std::ranges::all_of(Tests(),
                               [](const CardTestData* test) { return test->Completed && test->Passed(); });
}

} // namespace QueltServerCore
