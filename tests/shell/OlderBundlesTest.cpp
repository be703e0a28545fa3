/*
 * Checks the older ways to get at bundled things: templates found by folder and name, a loader
 * that tries again, a manager of registered bundles and the list that describes bundles. The
 * fixture writes small templates to a temporary folder and makes the scenes read their texts from
 * there, so PrefabsResources finds them by its usual paths. The last two tests need no scene and
 * use plain TEST.
 */
#include "foundation/Errors.h"
#include "platform/core/Build.h"
#include "platform/core/Bundle.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"
#include "shell/bundles/BundleLoader.h"
#include "shell/bundles/BundleManager.h"
#include "shell/bundles/BundleMetaData.h"
#include "shell/bundles/PrefabsResources.h"
#include "ShellFixture.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;

class OlderBundlesTest : public ShellFixture {
protected:
    OlderBundlesTest() {
        const platform::DataFiles files(folder_.Path());
        files.Write("templates/prefabs/Coin.xml", "<Object/>");
        // Gem exists in two folders with different tags, so the tag tells which file was read. The
        // one under Bundles has to win.
        files.Write("templates/Bundles/prefabs/Gem.xml", R"(<Object tag="new"/>)");
        files.Write("templates/prefabs/Gem.xml", R"(<Object tag="old"/>)");
        Loop.Scenes().SetTexts(texts_);
    }

private:
    // Must stay above texts_, which is built from its path: members are initialised in the order
    // of their declaration.
    const TemporaryFolder folder_;
    const platform::TextResources texts_{{folder_.Path()}};
};

TEST_F(OlderBundlesTest, TemplatesAreFoundByPathAndName) {
    PrefabsResources& prefabs = PrefabsResources::Instance();
    const auto coin = prefabs.GetPrefab("Coin");
    ASSERT_TRUE(coin);
    EXPECT_TRUE(coin->IsTemplate());
    EXPECT_EQ(prefabs.GetPrefabByFullName("prefabs/Coin"), coin);
    // The key in the cache is folder and name joined without a slash. All three ways have to give
    // the same object, not copies.
    EXPECT_EQ(prefabs.GetAssetFromCache("prefabsCoin"), coin);
    EXPECT_EQ(prefabs.GetPrefab("Gem")->Tag(), "new");
    // An unknown folder gives an empty handle and one logged error, whereas a malformed full name
    // throws. A full name is one folder and one name, so no slash and two slashes are both
    // refused.
    EXPECT_FALSE(prefabs.GetPrefab("Coin", "elsewhere"));
    EXPECT_EQ(Errors.size(), 1u);
    for (const char* wrong : {"Coin", "a/b/c", ""})
        EXPECT_THROW(prefabs.GetPrefabByFullName(wrong), zub::ArgumentError) << wrong;
}

TEST_F(OlderBundlesTest, TheLoaderWaitsLongerAfterEachFailure) {
    const auto loader = Screen->Add<BundleLoader>();
    loader->StartRoutine(loader->LoadBundle({.Name = "missing"}));
    double last = Clock.Time();
    // The wait is the square of the number of failures: 1, 4 and 9 seconds.
    for (const double wait : {1., 4., 9.}) {
        // Steps of a millisecond catch the failure closely. The wait is then measured in steps of
        // 0.1, which is why the check allows 0.2.
        ASSERT_TRUE(RunUntil([&] { return !loader->Error.empty(); }, 0.001));
        last = Clock.Time();
        // The error is forgotten when the next try begins.
        while (!loader->Error.empty()) Frame(0.1);
        EXPECT_NEAR(Clock.Time() - last, wait, 0.2);
    }
    EXPECT_FALSE(BundleLoader::HasStreamingBundles("missing"));
    EXPECT_TRUE(BundleLoader::HasStreamingBundles("cardsfaces.assetbundle"));
}

TEST_F(OlderBundlesTest, RegisteredBundles) {
    BundleManager& manager = BundleManager::Instance();
    const auto faces =
        std::make_shared<platform::Bundle>(platform::Folders::Bundles() / "cardfaces256.assetbundle");
    manager.AddBundle("faces", std::make_shared<AssetBundle>("faces", faces));
    EXPECT_TRUE(manager.LoadAsset<platform::Texture>("faces", "medusa"));
    // In the form with one argument the first part names the bundle and the second the asset;
    // further parts are ignored. A name without a bundle finds nothing, even if a registered
    // bundle holds it.
    EXPECT_TRUE(manager.LoadAsset<platform::Texture>("faces/medusa/more"));
    EXPECT_FALSE(manager.LoadAsset<platform::Texture>("medusa"));
    manager.UnloadAll();
    EXPECT_FALSE(manager.LoadAsset<platform::Texture>("faces", "medusa"));
    EXPECT_THROW(manager.AddBundle("none", nullptr), zub::ArgumentError);
    // UnloadAll() has emptied the list, and the refused null added nothing, so no bundle is left
    // that could be uncached.
    EXPECT_TRUE(manager.IsCached()) << "the list is empty";
}

TEST(BundleMetaData, ReadsItsList) {
    // Here the fields are attributes, while Serialize() writes them as elements. An attribute that
    // is absent reads as an empty text.
    const auto data = BundleMetaData::Parse(
        R"(<AssetBundles><Bundle name="a" hash="1f" description="A &amp; B"/><Bundle name="b"/></AssetBundles>)");
    ASSERT_EQ(data.Items.size(), 2u);
    EXPECT_EQ(data.Items[0].Description, "A & B");
    EXPECT_EQ(data.Items[0].GetFilename(platform::ThisBuild), "a-desktop-v1f.assetbundle");
    EXPECT_EQ(data.Items[1].Description, "");
    EXPECT_THAT(data.Serialize(), testing::HasSubstr("<Description>A &amp; B</Description>"));
    // A foreign root element is no error and gives an empty list; text that is not XML throws.
    EXPECT_TRUE(BundleMetaData::Parse("<Other/>").Items.empty());
    EXPECT_THROW(BundleMetaData::Parse("<"), zub::FormatError);
}

TEST(BundleManager, FindsExtensions) {
    const TemporaryFolder folder;
    for (const char* name : {"a.meta", "a.txt", "a.txt.meta"})
        platform::DataFiles(folder.Path()).Write(name, "");
    // The .meta files are passed over, both the one beside a.txt and a.meta, which fits the
    // pattern as well. No match and no folder give the same empty answer.
    EXPECT_EQ(BundleManager::findext(folder.Path(), "a.*"), ".txt");
    EXPECT_EQ(BundleManager::findext(folder.Path(), "b.*"), std::nullopt);
    EXPECT_EQ(BundleManager::findext(folder.Path() / "missing", "a.*"), std::nullopt);
}

} // namespace
