#pragma once

#include "engine/encounters/CardScriptData.h"

#include <memory>
#include <string>

namespace QueltServerCore {

class IXmlLoader;

// One encounter, and how far its tests are.
class CardScriptController {
public:
    explicit CardScriptController(QueltServerCore::CardScriptData data) : data_(std::move(data)) {}
    CardScriptController(const std::string& scriptName, const std::string& folder, zub::ZubRandom& random,
                         const std::shared_ptr<IXmlLoader>& loader)
        : data_(InitScript(scriptName, folder, random, loader)) {}

    // Reads the text resource of that name in the folder; what fails comes in an Error that names the script.
    // The generator decides what the decks leave to chance.
    static QueltServerCore::CardScriptData InitScript(const std::string& scriptName,
                                                      const std::string& folder, zub::ZubRandom& random,
                                                      const std::shared_ptr<IXmlLoader>& loader);

    QueltServerCore::CardScriptData& CardScriptData() { return data_; }
    std::vector<CardScriptAI>& AIs() { return data_.AI; }
    // The first scripted side. Throws when there is none.
    CardScriptAI& AI();
    std::optional<CardScriptPlayer>& Player() { return data_.Player; }

    // Of all scripted sides, in the order of their phases.
    std::vector<const CardTestData*> Tests() const;
    // Whether all tests have run, and passed; also when there is none.
    bool IsTestsPassed() const;
    // A snapshot of the texts and of how the tests went.
    CardScriptController Clone() const { return CardScriptController(data_.Clone()); }

private:
    QueltServerCore::CardScriptData data_;
};

} // namespace QueltServerCore
