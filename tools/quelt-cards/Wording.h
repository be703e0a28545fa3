#pragma once

#include <string>
#include <string_view>
#include <vector>

// The fixed phrases of the cards: the same thing is always said in the same words.
namespace Wording {

// What stands before the text of an ability with this trigger: "When this champion attacks, ". Empty when
// cards have no words for the trigger.
std::string_view Intro(std::string_view trigger);

// One cost as it is written in a sheet, such as "Coin", "Health 2" or "Counter gear 3".
struct Cost {
    std::string Element;                                         // the cost's name in a definition
    std::vector<std::pair<std::string, std::string>> Attributes; // and its attributes
    std::string Text;
};
// Throws a FormatError for a cost that there is not.
Cost ParseCost(std::string_view text);

// The text without markup and with the icon tokens of the prompts.
std::string ForPrompt(std::string_view text);
// How a keyword is printed: "DeathTouch" is "death touch".
std::string TraitName(std::string_view property);
std::string Capitalised(std::string text);

} // namespace Wording
