/*
 * Goes through the assets of an art bundle twice, once for full faces and once for blank ones, and
 * saves a PNG for each. A face comes from the card record with the same id as the asset, is drawn
 * by the card constructor and is read back from the renderer. The coin set is changed before each
 * round, because it is picked up while a face is set up.
 */
#include "board/cardfaces/NewCardsGenerator.h"

#include "board/cardfaces/CardConstructorPortable.h"
#include "board/cardfaces/CardConstructorResources.h"
#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "platform/core/Bundle.h"
#include "platform/core/Folders.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Textures.h"

using platform::Required;
using platform::TexturePtr;
using QueltServerCore::DbCard;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&NewCardsGenerator::targetSize>("targetSize"),
    Required(Field<&NewCardsGenerator::cs>("cs")),
    Required(Field<&NewCardsGenerator::csResources>("csResources")),
    Field<&NewCardsGenerator::resourcesPath>("resourcesPath"),
};

// Creates the folders if need be. An id "flame_strike" with the folder "CardFaces" ends up as
// CardConstructor/CardFaces/flame_strike.png.
void saveTexture(platform::Texture& texture, const char* folder, const std::string& fileName) {
    const std::filesystem::path path = platform::Folders::Data() / "CardConstructor" / folder;
    std::filesystem::create_directories(path);
    platform::Renderer::Current().Read(texture)->SavePng((path / (fileName + ".png")).string());
}

// Works on its own copy. Alignment, cost, rarity and type stay, so the frame, the coin and the gem
// still fit the card.
DbCard blank(DbCard card) {
    card.rulesText.clear();
    card.discardPileText.clear();
    card.name.clear();
    card.offense.reset();
    card.defense.reset();
    return card;
}

} // namespace

const zub::MemberTable NewCardsGenerator::Members{"NewCardsGenerator", &Component::Members, members};

void NewCardsGenerator::OnStart() {
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::CardDatabaseV2 database(loader);
    const platform::Bundle art(platform::Folders::Bundles() / (resourcesPath + ".assetbundle"));
    for (const bool isBlank : {false, true}) {
        // This has to be the same resources object that the card constructor reads, or the coins
        // on the faces won't change. After the last round the blank coins remain in use.
        csResources->ChangeCostSprites(isBlank);
        for (const std::string& id : art.AssetNames()) {
            zub::ZubLogger::Log(id);
            // Ignores the image name in the record and takes the asset with the id of this round.
            const auto load = [&](const std::string&) {
                return platform::Textures::Load(resourcesPath + "/" + id);
            };
            // A reference is enough here: the call below gets a copy in both cases, so the second
            // round finds the record unchanged.
            const DbCard& card = QueltServerCore::ListCardsExtensions::ById(database.Cards(), id);
            const TexturePtr face =
                cs->GenerateCardByData(isBlank ? blank(card) : card, load, targetSize, isBlank);
            saveTexture(*face, isBlank ? "BlankCards" : "CardFaces", id);
        }
    }
}

} // namespace quelt
