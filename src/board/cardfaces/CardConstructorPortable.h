#pragma once

#include "board/cardfaces/CardConstructorManager.h"
#include "board/cardfaces/HiResScreenShots.h"

#include <memory>
#include <string>

namespace quelt {

// Makes faces of cards while the game runs: for cards that say something else than they usually do.
//
//     auto face = constructor->GenerateEventCard("flame_strike", loadArt, "Deal 2 damage.",
//                                                CardTextureSize::Zoom);
class CardConstructorPortable : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using DbCard = QueltServerCore::DbCard;
    // Gives the art for the name of a card's image.
    using ImageLoader = CardConstructorManager::ImageLoader;

    platform::Handle<CardConstructorManager> cardConstructor;
    platform::Handle<HiResScreenShots> screenshotMaker;

    // The card of the database. Throws when there is none.
    platform::TexturePtr GenerateCardTexture(const std::string& stringId, const ImageLoader& loadCardImage,
                                             CardTextureSize size);
    // The same card with other rules.
    platform::TexturePtr GenerateEventCard(const std::string& stringId, const ImageLoader& loadCardImage,
                                           const std::string& eventText, CardTextureSize size);
    platform::TexturePtr GenerateCardByData(DbCard card, const ImageLoader& loadCardImage,
                                            CardTextureSize size, bool isTagsTxtBlank);

protected:
    void OnWake() override;

private:
    std::unique_ptr<QueltServerCore::ICardDatabaseV2> cardsDB;
};

} // namespace quelt
