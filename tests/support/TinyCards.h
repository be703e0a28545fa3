/*
 * Serves card data from memory in place of resource files. Calls that add cards or texts return
 * the object, so they can be chained, and loading then answers from what was collected. The card
 * table is written out anew at each request, so cards added in between appear in it.
 */
#pragma once

#include "cards/IXmlLoader.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <map>
#include <nlohmann/json.hpp>

namespace QueltServerCore {

// The text resources of a card set that is written down in a test.
class TinyCards : public IXmlLoader {
public:
    using Json = nlohmann::ordered_json;

    // Adds a card record: a free, regular champion of the core set unless `fields` say otherwise.
    TinyCards& Card(const std::string& id, const Json& fields = Json::object()) {
        Json record{{"Name", id},
                    {"StringId", id},
                    {"Cost", 0},
                    {"Alignment", "Good"},
                    {"Type", ""},
                    {"Subtype", ""},
                    {"Offense", ""},
                    {"Defense", ""},
                    {"GemColor", ""},
                    {"Rarity", "common"},
                    {"Rulings", ""},
                    {"RulesText", ""},
                    {"IsFast", false},
                    {"DiscardPileText", ""},
                    {"Expansion", "coreset"}};
        // Given fields replace the defaults of the same name, and others are added. With {"Cost":
        // 3} the record keeps its other defaults and costs 3.
        record.update(fields);
        records_.push_back(std::move(record));
        return *this;
    }
    // Adds a card with the definition from which the engine makes it.
    TinyCards& Defined(const std::string& id, const std::string& definition,
                       const Json& fields = Json::object()) {
        // The definition is found under the card's id, so "Ogre" is loaded as "CardsMain/Ogre".
        Text("CardsMain/" + id, definition);
        return Card(id, fields);
    }
    TinyCards& Text(const std::string& path, std::string text) {
        // A later text for the same path replaces the earlier one.
        texts_[path] = std::move(text);
        return *this;
    }

    std::string Table() const { return records_.dump(); }

    // The extension plays no part in the search. A path that nobody has filled throws.
    std::string LoadFile(const std::string& filePath, const std::string&) override {
        if (filePath == "CardsDB") return Table();
        const auto text = texts_.find(filePath);
        if (text == texts_.end()) throw zub::KeyNotFoundError("There is no text " + filePath);
        return text->second;
    }
    std::vector<std::string> LoadFileLines(const std::string& filePath,
                                           const std::string& extension) override {
        const std::string text = LoadFile(filePath, extension);
        std::vector<std::string> lines;
        // The pieces are views into the local text and are copied into strings before it goes.
        for (std::string_view line : zub::Split(text, '\n')) lines.emplace_back(line);
        return lines;
    }

private:
    Json records_ = Json::array();
    // Present from the start; Text with the same path replaces them.
    std::map<std::string, std::string> texts_{{"Evals", ""}, {"AllyEvals", "<Evals/>"}, {"refs", "<Refs/>"}};
};

} // namespace QueltServerCore
