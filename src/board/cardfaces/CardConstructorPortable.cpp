/*
 * Makes textures of card faces, from a card of the database or from a record that the caller hands
 * over. Both ways by id end in GenerateCardByData, which switches the target on, lets the card
 * constructor fill it and then takes the shot. The database is loaded in OnWake, so the methods
 * that look up an id need that to have run.
 */
#include "board/cardfaces/CardConstructorPortable.h"

#include "cards/XmlLoaders.h"
#include "platform/core/scene/Object.h"

using platform::Required;
using platform::TexturePtr;
using QueltServerCore::ListCardsExtensions;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&CardConstructorPortable::cardConstructor>("cardConstructor")),
    Required(Field<&CardConstructorPortable::screenshotMaker>("screenshotMaker")),
};

} // namespace

const zub::MemberTable CardConstructorPortable::Members{"CardConstructorPortable", &Component::Members,
                                                        members};

void CardConstructorPortable::OnWake() {
    QueltServerCore::OrvelXmlLoader loader;
    cardsDB = std::make_unique<QueltServerCore::CardDatabaseV2>(loader);
}

TexturePtr CardConstructorPortable::GenerateCardTexture(const std::string& stringId,
                                                        const ImageLoader& loadCardImage,
                                                        CardTextureSize size) {
    return GenerateCardByData(ListCardsExtensions::ById(cardsDB->Cards(), stringId), loadCardImage, size,
                              false);
}

TexturePtr CardConstructorPortable::GenerateEventCard(const std::string& stringId,
                                                      const ImageLoader& loadCardImage,
                                                      const std::string& eventText, CardTextureSize size) {
    // A copy, so the changes below leave the record in the database as it was.
    DbCard card = ListCardsExtensions::ById(cardsDB->Cards(), stringId);
    card.rulesText = eventText;
    // An event card that is a champion thus shows empty numbers and the slow dragon. The recall
    // text stays, so its box still appears if the card has one.
    card.offense.reset();
    card.defense.reset();
    card.isFast = false;
    return GenerateCardByData(std::move(card), loadCardImage, size, false);
}

// Takes the record by value because SetupCard writes markup into it.
TexturePtr CardConstructorPortable::GenerateCardByData(DbCard card, const ImageLoader& loadCardImage,
                                                       CardTextureSize size, bool isTagsTxtBlank) {
    // The labels measure their texts only while they are there.
    screenshotMaker->target->SetActive(true);
    // Has to come before the shot, which draws the target as it stands and switches it off again.
    cardConstructor->SetupCard(card, loadCardImage, isTagsTxtBlank);
    return screenshotMaker->ShotToTexture(size);
}

} // namespace quelt
