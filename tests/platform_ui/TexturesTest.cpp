/*
 * Checks how Textures keeps, drops and loads pictures. The tests hold weak pointers to see whether
 * the cache alone keeps a picture alive, and compare pointers to see whether a second request
 * gives the same object.
 */
#include "platform/drawing/Textures.h"
#include "platform/core/Bundle.h"
#include "platform/core/Folders.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"

using namespace platform;

class TexturesTest : public SceneFixture {};

TEST_F(TexturesTest, KeepsPicturesForTheNextScreen) {
    TexturePtr texture = Textures::Load("icons/cog");
    const std::weak_ptr seen = texture;
    // Gives up the last reference of the test, so from here on only the cache can keep the
    // picture.
    texture.reset();
    ASSERT_FALSE(seen.expired());
    EXPECT_EQ(Textures::Load("icons/cog"), seen.lock());
}

TEST_F(TexturesTest, ForgetsWhatWasNotAskedForLongest) {
    const TexturePtr shown = Textures::Load("icons/cog");
    const std::weak_ptr oldest = Textures::Load("icons/sun");
    std::weak_ptr<Texture> latest;
    std::size_t bytes = 0;
    const Bundle faces(Folders::Bundles() / "cardsfaces.assetbundle");
    for (const std::string& name : faces.AssetNames()) {
        // Goes a quarter beyond the limit: with a limit of 100 bytes it would stop above 125. Each
        // face is let go at the end of its turn.
        if (bytes > Textures::MostBytesKept * 5 / 4) break;
        const TexturePtr face = Textures::Load("cardsfaces/" + name);
        bytes += face->Bytes();
        latest = face;
    }
    // Fails if the bundle had too few pictures to overflow the cache, as the checks below would
    // then prove nothing.
    ASSERT_GT(bytes, Textures::MostBytesKept * 5 / 4);
    EXPECT_TRUE(oldest.expired());
    EXPECT_FALSE(latest.expired());
    // Asked for before all the others, yet still the same object, since "shown" holds it.
    EXPECT_EQ(Textures::Load("icons/cog"), shown);
}

TEST_F(TexturesTest, ReadsLargePicturesInTheBackground) {
    TexturePtr arrived, again, missing;
    const auto load = [](const char* name, TexturePtr& target) {
        // The target is written when the picture arrives, so it has to live until then.
        Textures::LoadLater(name, {}, [&target](TexturePtr texture) { target = std::move(texture); });
    };
    load("environments/good1_bottom", arrived);
    load("environments/none", missing);
    EXPECT_EQ(arrived, nullptr);
    // A missing picture also brings a texture that is not null, so both can be waited for.
    ASSERT_TRUE(PumpUntil([&] { return arrived && missing; }));
    EXPECT_GT(arrived->Width(), 1000);
    ASSERT_EQ(Errors.size(), 1u);
    EXPECT_NE(Errors[0].find("environments/none"), std::string::npos);
    // Known from now on.
    load("environments/good1_bottom", again);
    // Answers within the call, without pumping, and adds no second error.
    load("environments/none", again);
    EXPECT_EQ(again, missing);
    EXPECT_EQ(Textures::Load("environments/good1_bottom"), arrived);
    EXPECT_EQ(Errors.size(), 1u);
}
