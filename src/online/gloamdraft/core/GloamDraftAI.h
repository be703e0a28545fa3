#pragma once

#include "online/gloamdraft/core/GloamDraftLogic.h"

#include <map>
#include <set>
#include <string_view>

// The computer player of drafts: each card has a score, which the cards drafted and passed before can change.
namespace quelt {

enum class CardModifierType : int {
    Drafted,        // for each card of the category in the own deck
    Passed,         // for each that was passed to the opponent
    FutureDrafts,   // for each card with this modifier in the own deck, when the category holds the card on
                    // offer
    RoundDeduction, // less while the own deck holds fewer of the category than rounds were begun, then more
    Loyalty         // as Drafted
};
zub::EnumNames NamesOf(CardModifierType);

struct CardModifier {
    int Modifier = 0;
    CardModifierType ModifierType = CardModifierType::Drafted;
    std::set<std::string> AppliesTo; // the category: ids of cards
};

struct CardInfo {
    std::string Card; // its id
    int BaseScore = 0;
    std::vector<CardModifier> Modifiers;
};

class GloamDraftAI {
public:
    using Ids = std::vector<std::string>;

    // Throws when there are two entries for one card.
    explicit GloamDraftAI(std::vector<CardInfo> cards);

    // The best of these cards for that player, of equal ones the first. Throws an ArgumentError, as the
    // others do, when it knows nothing of a card.
    std::string Evaluate(const Ids& cards, const GloamDraftPlayer& player, int round) const;
    float EvaluateCard(const std::string& card, const GloamDraftPlayer& player, int round) const;
    float EvaluateFutureDrafts(const std::string& card, const Ids& drafted) const;
    static float EvaluateMod(const GloamDraftPlayer& player, int round, const CardModifier& modifier);

private:
    const CardInfo& Lookup(const std::string& card) const;

    std::map<std::string, CardInfo> CardInfos;
};

// {"categories": {"name": ["Gorm", ...]}, "cards": [{"card": "gorm", "score": 512, "mods": [{"modifier": 3,
// "modifierType": "Drafted", "category": "name"}]}]}: categories hold names or ids of cards.
struct GloamDraftAIParser {
    static GloamDraftAI Parse(std::string_view text);
    // The same file with ids in its categories.
    static std::string FixAiFile(std::string_view text);
};

} // namespace quelt
