// What others ask the board about its cards: the table knows.

#include "board/Battleboard.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "cards/CardDatabaseV2.h"
#include "cards/ItemRarity.h"
#include "platform/core/scene/Object.h"

namespace quelt {

using platform::Handle;
using platform::Object;

Handle<ViewCard> Battleboard::GetViewCard(int id) const {
    return table->Register().View(id);
}

Handle<ViewCard> Battleboard::GetViewCardByGameObject(const Handle<Object>& card) const {
    return card ? card->Get<ViewCard>() : nullptr;
}

Handle<ViewCard> Battleboard::GetViewCardByStringId(const std::string& stringId) const {
    return table->Register().View(stringId);
}

const Battleboard::CardData* Battleboard::GetCardById(int id) const {
    return table->Register().Card(id);
}

const Battleboard::CardData* Battleboard::GetCardByStringId(const std::string& stringId) const {
    return table->Register().Card(stringId);
}

std::vector<Battleboard::CardData>
Battleboard::GetCardDataByLocations(int ownerId,
                                    const std::vector<QueltServerCore::CardLocation>& locations) const {
    return table->Register().CardsIn(ownerId, locations);
}

ItemRarity Battleboard::GetCardRarity(const std::string& cardId) const {
    using QueltServerCore::ListCardsExtensions;
    return ItemRarityExtensions::ToItemRarity(
        ListCardsExtensions::ById(GameDetails()->CardDB->Cards(), cardId).rarity);
}

void Battleboard::SetCardFace(const Handle<ViewCard>& card, CardTextureSize size) {
    table->SetCardFace(card, size);
}

void Battleboard::UpdateInHandCounts() {
    table->UpdateInHandCounts();
}

void Battleboard::MoveCards(const QueltServerCore::MoveCardsAction& action, bool dontRestack) {
    table->MoveCards(action, dontRestack);
}

void Battleboard::MoveCards(const std::vector<CardData>& cards, QueltServerCore::MoveCardReason reason,
                            bool dontRestack) {
    table->MoveCards(cards, reason, dontRestack);
}

} // namespace quelt
