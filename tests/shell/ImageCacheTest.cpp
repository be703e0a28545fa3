/*
 * Checks the image cache and the foils against the bundles on disk, so those have to be built
 * before the tests run. Load drives ImageCache::LoadAsync to its end on Host and leaves "loaded"
 * or "failed" in the notes for each callback. Faces come straight from the cache, while foils and
 * blank cards arrive later through routines, so a test waits for them with RunUntil. One test also
 * serves the hosted folder through a web server, and the last one checks the bundle names alone.
 */
#include "foundation/Errors.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/Texture.h"
#include "platform/ui/RawImage.h"
#include "platform/world/MeshRenderer.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "ShellFixture.h"
#include "support/WebServer.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace {

using namespace quelt;
using platform::Folders;

// These tests show the real cards, from the bundles that the build has made.
class ImageCacheTest : public ShellFixture {
protected:
    // The success callback can run more than once in a load; the cache given last is returned. A
    // failure that comes after a success does not take the cache away, but if no success came the
    // result is null.
    ImageCachePtr Load(std::vector<std::string> blankCards = {}) {
        ImageCachePtr images;
        const auto onLoaded = [&](const ImageCachePtr& loaded) {
            images = loaded;
            Noted.push_back("loaded");
        };
        EXPECT_TRUE(Run(ImageCache::LoadAsync(Host, onLoaded, Note("failed"), std::move(blankCards))));
        return images;
    }
    // Hands out the renderer; a test that wants to destroy the whole card goes through Owner().
    platform::Handle<platform::MeshRenderer> MakeCard() {
        return platform::Object::Make("Card")->Add<platform::MeshRenderer>();
    }
};

TEST_F(ImageCacheTest, EveryCardHasItsPictures) {
    const ImageCachePtr images = Load();
    const auto has = [](const std::string& bundle) {
        return std::filesystem::exists(Folders::Bundles() / (bundle + ".assetbundle"));
    };
    const auto cards = nlohmann::json::parse(platform::TextResources::Shared().Load("CardsDB"));
    // Without this an empty or shortened card list would let the loop below pass with little or
    // nothing checked.
    EXPECT_GT(cards.size(), 100u);
    for (const auto& card : cards) {
        const std::string id = card.at("StringId");
        EXPECT_TRUE(images->GetCardFace256(id)) << id;
        EXPECT_TRUE(has(BundleHelper::BlankCard_Bundle(id))) << id;
        // Nobody collects tokens.
        if (id.ends_with("_token")) continue;
        // Both collections use the same file name for a card and differ only in their folder.
        for (const char* collection : {"foils2", "foilssmall"})
            EXPECT_TRUE(has(std::string("hosted/") + collection + "/bundles-standalone/" +
                            BundleHelper::GetFoilName(id)))
                << id;
    }
}

TEST_F(ImageCacheTest, OneWholeFaceComesAtOnceAndMoreOfThemSoon) {
    const ImageCachePtr images = Load({"Thought Plucker", "medusa"});
    // One note is for the faces and one for the blank cards that were asked for; compare "loaded
    // failed" further down, where only the blank card is missing.
    EXPECT_EQ(Notes(), "loaded loaded");
    const auto face = images->GetCardFace("medusa");
    ASSERT_TRUE(face);
    EXPECT_EQ(face->Width(), 720);
    EXPECT_EQ(face, images->GetCardFace("medusa"));
    // The texture handed out for the second face is filled in later. It stays the same object, so
    // whoever holds the pointer sees the width become 720 without asking again.
    const auto second = images->GetCardFace("gold_dragon");
    EXPECT_EQ(second, images->GetCardFace("gold_dragon"));
    EXPECT_TRUE(RunUntil([&] { return second->Width() == 720; }));
    // The small face is 240 wide, despite the number in the method's name.
    EXPECT_EQ(images->GetCardFace256("medusa")->Width(), 240);
    EXPECT_FALSE(images->GetCardFace("nobody"));

    ImageCache::TexturePtr blank;
    images->GetBlankCardAssync(Host, "medusa", [&](const auto& texture) { blank = texture; });
    EXPECT_TRUE(RunUntil([&] { return blank != nullptr; }));

    // An unknown blank card makes the load report a failure, yet the cache is there to be asked,
    // and an unknown name gives a null face.
    EXPECT_FALSE(Load({"nobody"})->GetCardFace("nobody"));
    EXPECT_EQ(Notes(), "loaded failed") << "the faces are there all the same";
    // This has to come last: once the screen is gone the cache gives no face, not even one that it
    // gave before.
    Screen->Destroy();
    EXPECT_FALSE(images->GetCardFace("medusa"));
}

TEST_F(ImageCacheTest, FoilsFollowThePlainFace) {
    // The collections as they would lie on an asset host.
    const WebServer host([](const ServedRequest& request) {
        const std::string path = request.Target.substr(std::string("/queltbundles/").size());
        // For example /queltbundles/foils2/x is looked up as hosted/foils2/x in the bundle folder.
        const auto file = Folders::Bundles() / "hosted" / path;
        if (!request.Target.starts_with("/queltbundles/") || !std::filesystem::exists(file))
            return ServedReply{404, ""};
        return ServedReply{200, platform::ReadFile(file)};
    });
    for (const std::string& address : {std::string(), host.Url()}) {
        setenv("QUELT_ASSET_HOST", address.c_str(), 1);
        // Each round makes its own cache after the variable is set, so the foils have to be
        // fetched again; the check for "Standard" below would fail with a foil already held.
        const ImageCachePtr images = Load();
        const auto card = MakeCard(), gone = MakeCard(), other = MakeCard();
        // Two awkward cases start before the plain one. This renderer asks for a foil and then at
        // once for another card, so the foil that arrives later must be dropped.
        ImageCacheExtensions::SetCardFace(images, "medusa", true, false, Host, other);
        ImageCacheExtensions::SetCardFace(images, "gold_dragon", false, false, Host, other);
        ImageCacheExtensions::SetCardFace(images, "medusa", true, false, Host, gone);
        ImageCacheExtensions::SetCardFace(images, "medusa", true, false, Host, card);
        // The foil for this card is still on its way when its object is destroyed, and its arrival
        // must do no harm to the others.
        gone->Owner().Destroy();
        // The plain face is shown within the call itself; the shader changes only when the foil
        // has come.
        EXPECT_EQ(card->Material()->Shader(), "Standard");
        EXPECT_EQ(card->Texture(), images->GetCardFace256("medusa"));
        EXPECT_TRUE(RunUntil([&] { return card->Material()->Shader() == "Foil"; })) << address;
        EXPECT_TRUE(card->Material()->GetTexture(platform::Material::Overlay));
        EXPECT_EQ(card->Texture(), images->GetCardFace256("medusa"));
        EXPECT_EQ(other->Texture(), images->GetCardFace256("gold_dragon")) << "the foil has come too late";

        const auto second = MakeCard();
        ImageCacheExtensions::SetCardFace(images, "medusa", true, false, Host, second);
        // No frame has run since the call, so the foil came from the cache and not from a new
        // load.
        EXPECT_EQ(second->Material()->Shader(), "Foil") << "it is held by now";

        const auto image = platform::Object::Make("Image")->Add<platform::RawImage>();
        // For an image the foil is not put on directly. The callback gets it together with the
        // card's id, and the caller applies it with SetFoil.
        ImageCacheExtensions::SetCardFaceUi(images, "medusa", true, *image, Host,
                                            [&](const ImageCache::MaterialPtr& foil, const std::string& id) {
                                                EXPECT_EQ(id, "medusa");
                                                ImageCacheExtensions::SetFoil(*image, foil);
                                            });
        EXPECT_TRUE(image->Texture);
        EXPECT_TRUE(RunUntil([&] { return image->Material && image->Material->Foil(); })) << address;
        // Asking for the plain card takes the foil off again at once, and no callback is needed
        // for that.
        ImageCacheExtensions::SetCardFaceUi(images, "medusa", false, *image, Host, {});
        EXPECT_FALSE(image->Material);
    }
    // The environment belongs to the whole process, so later tests would otherwise get the address
    // of a server that no longer runs.
    unsetenv("QUELT_ASSET_HOST");
}

// A foil name is in small letters, loses a ":foil" ending and has underscores for spaces, dots and
// other colons, while a hyphen stays: "a-b.c" becomes "a-b_c".
TEST(BundleHelper, Names) {
    for (const auto& [card, foil] : {std::pair{"gorm:foil", "gorm"},
                                     {"Thought Plucker", "thought_plucker"},
                                     {"a-b.c", "a-b_c"},
                                     {"Gorm:art", "gorm_art"}})
        EXPECT_EQ(BundleHelper::GetFoilName(card), foil);
    // The ending without its colon is refused and not taken for part of a name.
    EXPECT_THROW(BundleHelper::GetFoilName("gormfoil"), zub::ArgumentError);
    EXPECT_EQ(BundleHelper::BlankCard_Bundle("Thought Plucker"), "ChoiceCards/blank_thought_plucker");
    // The apostrophe and the space each become an underscore; then come the number and the part in
    // small letters.
    EXPECT_EQ(BundleHelper::GetCampaignNarratorBundleName("Gorm's Return", 3, CampaignMissionPart::Narration),
              "gorm_s_return_3_narration");
    EXPECT_EQ(BundleHelper::GetTutorialNarratorBundleName(2, 10), "tutorial_narration_2_10");
}

} // namespace
