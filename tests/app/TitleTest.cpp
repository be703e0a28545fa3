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

class TitleTest : public ScreenFixture {
protected:
    TitleTest() {
        quelt::RegisterTitle();
        RegisterSound();
        Open("Title");
    }
    ~TitleTest() override { zub::Settings::Close(); }

    std::string Selected() {
        const Handle<Object> selected = Ui.Focus().Selected();
        return selected ? selected->Name() : "";
    }
    const std::string& SceneName() { return Loop.Scenes().ActiveScene().Name(); }
};

TEST_F(TitleTest, IsPlayedByKeys) {
    EXPECT_THAT(Errors, testing::IsEmpty());
    const auto buttons = Find("Title").AllInChildren<Button>();
    for (const Handle<Button>& button : buttons) {
        PressKey(Key::Tab);
        EXPECT_EQ(Selected(), button->Owner().Name());
    }
    PressKey(Key::Tab);
    EXPECT_EQ(Selected(), buttons.front()->Owner().Name());

    while (Selected() != "Kit") PressKey(Key::Tab);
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

TEST_F(TitleTest, LinksToScenesThatDoNotExistAreHidden) {
    const TemporaryFolder folder;
    std::filesystem::create_directory(folder.Path() / "scenes");
    std::ofstream(folder.Path() / "scenes/Menu.xml")
        << R"(<Scene><Canvas><TitleButton name="Known"><SceneLink scene="Menu"/></TitleButton>
              <TitleButton name="Lost"><SceneLink scene="Nowhere"/></TitleButton></Canvas></Scene>)";
    std::vector<std::filesystem::path> folders = Folders::Resources();
    folders.insert(folders.begin(), folder.Path());
    const TextResources texts(folders);
    Loop.Scenes().SetTexts(texts);
    Open("Menu");
    EXPECT_TRUE(Loop.Scenes().FindObject("Known"));
    EXPECT_FALSE(Loop.Scenes().FindObject("Lost"));
    Loop.Scenes().SetTexts(TextResources::Shared());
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
