#include "screens/deckbuilder/controller/DeckBuilderCard.h"

namespace quelt {

std::string VariantText(CardVariant variant) {
    return variant == CardVariant::Foil ? QueltServerCore::DeckItem::VARIANT_FOIL
                                        : QueltServerCore::DeckItem::VARIANT_REGULAR;
}

zub::EnumNames NamesOf(CardAlignment) {
    static constexpr zub::EnumName names[] = {{"good", 0}, {"evil", 1}, {"sage", 2}, {"wild", 3}};
    return names;
}

} // namespace quelt
