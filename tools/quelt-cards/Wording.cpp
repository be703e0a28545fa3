/*
 * Turns the short codes of the card sheets into the English that is printed on cards and shown in
 * prompts. Two constant tables hold the trigger phrases and the token replacements, and the
 * functions share no other state, so they can be called in any order. Costs go a longer way than
 * the rest: the text is cut into words, and the first word together with the number of words picks
 * the definition.
 */
#include "Wording.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <cctype>

namespace Wording {

namespace {

struct TriggerWords {
    std::string_view Trigger, Words;
};

// Each phrase ends with a space, so the text of the ability can be put straight behind it.
constexpr TriggerWords triggers[] = {
    {"EntersPlay", "When this champion enters play, "},
    {"StartOfYourTurn", "At the start of your turn, "},
    {"ChampionIsBroken", "When a zombie is broken, "},
    {"NonZombieIsBroken", "When another champion that is not a zombie is broken, "},
    {"WolfBroken", "When a wolf you control is broken, "},
    {"ThisCardAttacks", "When this champion attacks, "},
    {"ThisCardBlocks", "When this champion blocks, "},
    {"ThisCardBlocked", "When this champion is blocked, "},
    {"DealsDamage", "When this champion deals combat damage, "},
    {"DamagesAnOpponent", "When this champion deals combat damage to a player, "},
    {"EndOfCombat", "At the end of each combat, "},
    {"EndOfTurn", "At the end of each turn, "},
    {"ThisChampionBroken", "When this champion is broken, "},
    {"YouDrawACard", "When you draw a card, "},
    {"ThisCardDiscarded", "When your opponent makes you discard this card, "},
    {"EntersDiscardPile", "When this card enters your discard pile, "},
    {"CardLeavesDiscardPile", "When this card leaves your discard pile, "},
    {"CardRecalled", "When this card is recalled, "},
    {"Tribute", "<b>Tribute:</b> "},
    {"AllyPlayedGood", "<b>Ally</b> {good}<b>:</b> "},
    {"AllyPlayedSage", "<b>Ally</b> {sage}<b>:</b> "},
    {"AllyPlayedWild", "<b>Ally</b> {wild}<b>:</b> "},
    {"AllyPlayedEvil", "<b>Ally</b> {evil}<b>:</b> "},
};

// Empty pieces are dropped, so "Health  2" with two spaces still gives two words. The words are
// copies and don't depend on the text passed in.
std::vector<std::string> words(std::string_view text) {
    std::vector<std::string> result;
    for (std::string_view word : zub::Split(zub::Trim(text), ' '))
        if (!word.empty()) result.emplace_back(word);
    return result;
}

// Prompts and card faces have icon sheets of their own, with names of their own.
struct TokenNames {
    std::string_view OnCards, InPrompts;
};
// The replacements run from first to last, each on the result of the one before. A paragraph mark
// becomes a space so that the words around it don't run together.
constexpr TokenNames tokens[] = {
    {"{offense}", "{offence}"}, {"{1}", "{gold}"}, {"<p>", " "}, {"<or>", " "}, {"<b>", ""}, {"</b>", ""}};

} // namespace

std::string_view Intro(std::string_view trigger) {
    for (const TriggerWords& words : triggers)
        if (words.Trigger == trigger) return words.Words;
    return {};
}

// The number of words is part of the match: "Coin" is a cost, "Coin 2" ends in the error. Values
// are passed on as text, without being read as numbers.
Cost ParseCost(std::string_view text) {
    const std::vector<std::string> parts = words(text);
    const std::string kind = parts.empty() ? "" : parts[0];
    if (kind == "Coin" && parts.size() == 1) return {"CoinPowerCost", {}, "{1}"};
    if (kind == "Expend" && parts.size() == 1) return {"ExpendPowerCost", {}, "{expend}"};
    if (kind == "Break" && parts.size() == 1) return {"BreakPowerCost", {}, "break this champion"};
    if (kind == "Health" && parts.size() == 2)
        return {"HealthPowerCost", {{"Health", parts[1]}}, "lose " + parts[1] + " health"};
    if (kind == "Counter" && parts.size() == 2)
        return {"RemoveCounter", {{"CounterId", parts[1]}}, "remove a " + parts[1] + " counter"};
    // The number comes last in the sheet but first in the text: "Counter gear 3" becomes "remove 3
    // gear counters".
    if (kind == "Counter" && parts.size() == 3)
        return {"RemoveCounter",
                {{"CounterId", parts[1]}, {"Count", parts[2]}},
                "remove " + parts[2] + " " + parts[1] + " counters"};
    throw zub::FormatError("there is no cost '" + std::string(text) + "'");
}

std::string ForPrompt(std::string_view text) {
    std::string result(text);
    for (const TokenNames& token : tokens) result = zub::ReplaceAll(result, token.OnCards, token.InPrompts);
    return result;
}

std::string TraitName(std::string_view property) {
    std::string result;
    for (char c : property) {
        // The first letter gets no space before it, and each later capital gets one, so "ABTest"
        // would become "a b test".
        if (std::isupper(static_cast<unsigned char>(c)) && !result.empty()) result += ' ';
        result += static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    }
    return result;
}

std::string Capitalised(std::string text) {
    // Only the first character changes, so a text that starts with a token or with markup stays as
    // it is.
    if (!text.empty()) text[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(text[0])));
    return text;
}

} // namespace Wording
