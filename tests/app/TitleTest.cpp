#include "app/title/TitleComponents.h"
#include "foundation/Settings.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "support/ScreenFixture.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace platform;

namespace {

// The title in a game that has the scene Kit, but no card table.
class TitleTest : public ScreenFixture {
protected:
    TitleTest() {
        quelt::RegisterTitle();
        RegisterSound();
        std::filesystem::create_directory(Folder.Path() / "scenes");
        std::ofstream(Folder.Path() / "scenes/Kit.xml") << "<Scene/>";
        std::vector<std::filesystem::path> folders = Folders::Resources();
        folders.insert(folders.begin(), Folder.Path());
        Texts = std::make_unique<TextResources>(folders);
        Loop.Scenes().SetTexts(*Texts);
        Open("Title");
    }
    ~TitleTest() override { zub::Settings::Close(); }

    std::string Selected() {
        const Handle<Object> selected = Ui.Focus().Selected();
        return selected ? selected->Name() : "";
    }
    const std::string& SceneName() { return Loop.Scenes().ActiveScene().Name(); }

    TemporaryFolder Folder;
    std::unique_ptr<TextResources> Texts;
};

TEST_F(TitleTest, ShowsOnlyWhatExistsAndIsPlayedByKeys) {
    EXPECT_THAT(Errors, testing::IsEmpty());
    EXPECT_TRUE(Find("Kit").IsActive());
    EXPECT_FALSE(Loop.Scenes().FindObject("CardTable"));

    std::vector<std::string> order;
    for (int i = 0; i < 5; ++i) {
        PressKey(Key::Tab);
        order.push_back(Selected());
    }
    EXPECT_THAT(order, testing::ElementsAre("Kit", "Music", "FullScreen", "Quit", "Kit"));
    PressKey(Key::Return);
    Frames(2);
    EXPECT_EQ(SceneName(), "Kit");
    PressKey(Key::Escape);
    Frames(2);
    EXPECT_EQ(SceneName(), "Title");

    PressKey(Key::Escape);
    EXPECT_EQ(Selected(), "Quit");
    EXPECT_FALSE(Loop.IsQuitting());
    PressKey(Key::Escape);
    EXPECT_TRUE(Loop.IsQuitting());
}

TEST_F(TitleTest, MusicPlaysUntilItIsSwitchedOffAndStaysSo) {
    const auto isPlaying = [this] { return Find("Title").Need<SoundSource>().IsPlaying(); };
    EXPECT_TRUE(isPlaying());
    Click("Music");
    EXPECT_FALSE(isPlaying());
    Open("Title");
    EXPECT_FALSE(isPlaying());
    Click("Music");
    EXPECT_TRUE(isPlaying());
}

} // namespace
