#pragma once

#include <memory>
#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

// One card as its sheet describes it, and everything that the game's resources need of it.
struct Card {
    std::string Name, Id, Set, Alignment;
    std::vector<std::string> Kinds;  // creature types
    std::vector<std::string> Traits; // keywords that the champion has from the start
    std::string Rarity, Icon, Rulings;
    bool IsChampion = false, IsToken = false;
    int Cost = 0, Offense = 0, Defense = 0;

    // The rules box and the recall box of the card face.
    std::string RulesText, RecallText;
    std::vector<std::string> Keywords;
    pugi::xml_document Definition, Evaluations;

    std::string Sheet; // file and line, for messages
    bool IsFast() const;
};

using Cards = std::vector<std::unique_ptr<Card>>;

// Everything that is wrong with the sheets, so that a designer sees all of it at once.
class Problems {
public:
    void Add(std::string_view where, std::string_view what);
    bool None() const { return texts_.empty(); }
    const std::vector<std::string>& Texts() const { return texts_; }

private:
    std::vector<std::string> texts_;
};
