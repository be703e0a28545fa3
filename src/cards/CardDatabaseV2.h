#pragma once

#include "foundation/ValueTypes.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class IXmlLoader;

// The card sets.
enum class Expansions : int { coreset, bramble, cinder, campaign, custom, thistle };
zub::EnumNames NamesOf(Expansions);

// What is printed on a card, for every screen that shows cards.
struct DbCard {
    std::string name, stringId;
    int cost = 0;
    std::string alignment, type, subtype; // lower case
    std::optional<int> offense, defense;
    std::string rulings, rulesText, discardPileText;
    std::string gemColor, rarity; // lower case
    bool isFast = false;
    std::string expansion; // lower case
    std::string image;
    bool banned = false;

    bool IsChampion() const;
    std::string ToString() const;
};

class ICardDatabaseV2 {
public:
    virtual ~ICardDatabaseV2() = default;
    virtual const std::vector<DbCard>& Cards() const = 0;
};

// All card records, read from the resource "CardsDB".
class CardDatabaseV2 : public ICardDatabaseV2 {
public:
    explicit CardDatabaseV2(IXmlLoader& loader);
    const std::vector<DbCard>& Cards() const override { return cards_; }

private:
    std::vector<DbCard> cards_;
};

// Operations on lists of card records.
struct ListCardsExtensions {
    static std::vector<DbCard> GetCardsBySets(const std::vector<DbCard>& cards,
                                              const std::vector<Expansions>& sets);
    // Throws "card ... not found".
    static const DbCard& ById(const std::vector<DbCard>& cards, std::string_view stringId);
    static std::vector<std::string> Ids(const std::vector<DbCard>& cards);
    // Throws "Cannot convert ..." for a text that is no set.
    static Expansions ToExpansions(std::string_view text);
};

} // namespace QueltServerCore
