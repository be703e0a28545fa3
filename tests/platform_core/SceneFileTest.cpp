/*
 * Writes scenes, templates, assets and a theme as text into a temporary folder, loads them and
 * compares the resulting objects and error entries with what the text says. The component and
 * record classes at the top exist to be filled from attributes through their member tables, and
 * the fixture registers them by class before anything is loaded. Load() writes the scene, requests
 * it and runs one frame, after which the change and Errors can be examined.
 */
#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/Placeholder.h"
#include "platform/core/scene/SharedAsset.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/ThemeValues.h"
#include "platform/core/TextResources.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

#include <fstream>

using namespace platform;

namespace {

struct Rule : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Condition;
    std::vector<Handle<Object>> Objects;
};

const zub::Member ruleMembers[] = {zub::Field<&Rule::Condition>("condition"),
                                   zub::Field<&Rule::Objects>("objects")};
const zub::MemberTable Rule::Members{"Rule", nullptr, ruleMembers};

// Loaded counts the calls of OnLoaded, which lets the test see that the asset was loaded exactly
// once.
class NavData : public SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Handle<Object> Global;
    int Loaded = 0;

protected:
    void OnLoaded() override { ++Loaded; }
};

const zub::Member navMembers[] = {zub::Field<&NavData::Global>("global")};
const zub::MemberTable NavData::Members{"NavData", nullptr, navMembers};

class Sign : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Text() const { return text_; }
    // The added brackets show that a value came in through the setter: "Hello" in the text must
    // read back as "<Hello>".
    void SetText(std::string text) { text_ = "<" + text + ">"; }
    Color Tint;

private:
    std::string text_;
};

const zub::Member signMembers[] = {Property<&Sign::Text, &Sign::SetText>("text"),
                                   zub::Field<&Sign::Tint>("color")};
const zub::MemberTable Sign::Members{"Sign", &Component::Members, signMembers};

class Screen : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Handle<Sign> Title;
    std::vector<Rule> Rules;
    Curve Fade;
    Event<> OnOpen;
    std::shared_ptr<NavData> Nav;
    std::string Opened;

    void Open(std::string what) { Opened = what; }
};

// Without a title the whole scene fails to load, as BrokenScenesGiveAPlaceholder checks. Open is
// listed as an operation so that the text of an event can call it by name.
const zub::Member screenMembers[] = {Required(zub::Field<&Screen::Title>("title")),
                                     zub::Field<&Screen::Rules>("rules"),
                                     zub::Field<&Screen::Fade>("fade"),
                                     zub::Field<&Screen::OnOpen>("onopen"),
                                     zub::Field<&Screen::Nav>("nav"),
                                     Operation<&Screen::Open>("Open")};
const zub::MemberTable Screen::Members{"Screen", &Component::Members, screenMembers};

class Measure : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }
    float Width = 0;
};

const zub::Member measureMembers[] = {zub::Field<&Measure::Width>("preferredwidth")};
const zub::MemberTable Measure::Members{"Measure", &Component::Members, measureMembers};

class SceneFileTest : public SceneFixture {
protected:
    SceneFileTest() {
        // Naming preferredwidth here lets the bare attribute call for a Measure: the Part element
        // below writes only preferredwidth="12", and the test then finds a Measure with Width 12
        // on that object.
        ComponentFactory::Add({ClassOf<Sign>(), ClassOf<Screen>(), ClassOf<Measure>({"preferredwidth"})});
        SharedAsset::Register({SharedAsset::ClassOf<NavData>()});
        Loop.Scenes().SetTexts(texts_);
    }

    void Write(const std::string& path, const std::string& text) {
        // An output stream creates no folders, so they have to exist first. The temporary stream
        // on the next line closes at the end of its statement, which puts the whole text on disk
        // before anyone reads it.
        std::filesystem::create_directories((folder_.Path() / path).parent_path());
        std::ofstream(folder_.Path() / path) << text;
    }
    std::shared_ptr<SceneChange> Load(const std::string& text) {
        Write("scenes/Test.xml", text);
        auto change = Loop.Scenes().Load("Test");
        // The load is carried out by the frame, not by the request, so the change is finished only
        // after this call.
        Frame();
        return change;
    }

private:
    // Has to be declared before texts_, which is built from its path; members are constructed in
    // the order of their declaration.
    TemporaryFolder folder_;
    TextResources texts_{{folder_.Path()}};
};

} // namespace

TEST_F(SceneFileTest, MakesObjectsComponentsRecordsAndReferences) {
    // One color refers to another by name: text.accent leads to gold, #FF8000. With the 0.5 in the
    // scene as opacity, the sign's tint becomes #FF800080, and $gap,8 becomes the position 4,8.
    Write("look/theme.json",
          R"({"colors": {"gold": "#FF8000", "text.accent": "gold"}, "sizes": {"gap": 4}})");
    Write("assets/Nav.xml", R"(<NavData global="panel"/>)");
    Write("templates/panel.xml", R"(<Object sizedelta="50,60" active="false"><Sign text="none"/>
                                        <Object name="Inner"><Sign text="inner"/></Object></Object>)");
    // The title and the rules name objects that come later in the text, so references can be
    // resolved only once the objects exist. The element panel makes an object from the template of
    // that name, and Part changes the template's existing child Inner instead of adding one.
    auto change = Load(R"(
        <Scene>
            <Object name="Root" sizedelta="200,100" layer="popups">
                <Screen title="#Headline" fade="0:0+1:2" onopen="#Root.Open(now; here); #Menu.Show" nav="Nav">
                    <rules condition="a" objects="#Menu,#Headline"/>
                    <rules condition="b"/>
                </Screen>
                <panel name="Menu" text="Hello" color="$text.accent 0.5" anchoredposition="$gap,8">
                    <Part name="Inner" text="changed" preferredwidth="12"/>
                </panel>
                <Object name="Headline"><Sign/></Object>
            </Object>
        </Scene>)");
    EXPECT_EQ(Errors, std::vector<std::string>());
    ASSERT_FALSE(change->HasFailed());

    Screen& screen = *Find<Screen>();
    Handle<Object> menu = screen.Owner().Child("Menu");
    EXPECT_EQ(screen.Title, screen.Owner().Child("Headline")->Get<Sign>());
    ASSERT_EQ(screen.Rules.size(), 2u);
    EXPECT_EQ(screen.Rules[0].Objects[0], menu);
    EXPECT_FLOAT_EQ(screen.Fade.At(0.5f), 1);
    // The asset refers to the template itself, the same object that Template::Load gives, and not
    // to the copy in the scene.
    EXPECT_EQ(screen.Nav->Global, Template::Load("panel"));
    EXPECT_EQ(screen.Nav->Loaded, 1);

    EXPECT_FALSE(menu->IsActive());
    EXPECT_EQ(menu->Get<Sign>()->Text(), "<Hello>");
    EXPECT_EQ(menu->Get<Sign>()->Tint, Color::Parse("#FF800080"));
    EXPECT_EQ(menu->Box().Size(), (Vector2{50, 60}));
    EXPECT_EQ(menu->Box().AnchoredPosition(), (Vector2{4, 8}));
    EXPECT_EQ(menu->Child("Inner")->Get<Sign>()->Text(), "<changed>");
    EXPECT_EQ(menu->Child("Inner")->Get<Measure>()->Width, 12);
    // Headline states no size, and gets that of its parent Root.
    EXPECT_EQ(screen.Title->Owner().Box().Size(), (Vector2{200, 100}));
    EXPECT_EQ(screen.Owner().Child("Menu")->Layer(), "popups");

    screen.OnOpen.Raise();
    // A semicolon inside the parentheses belongs to the argument, while the one outside separates
    // two calls. The second call shows the menu, which was inactive until now.
    EXPECT_EQ(screen.Opened, "now; here");
    EXPECT_TRUE(menu->IsActive());
    EXPECT_FALSE(FindAll<Sign>().empty());
}

TEST_F(SceneFileTest, TellsAllProblemsInOneEntryAndGoesOn) {
    // The template contains itself, so making it has to be stopped. That gets an entry of its own,
    // next to the single one that gathers the problems of the scene.
    Write("templates/endless.xml", "<Object><endless/></Object>");
    auto change = Load(R"(<Scene>
        <Object name="A" wrong="1" position="one">
            <Sign color="red"/>
            <nothing name="Gap"/>
            <endless/>
        </Object></Scene>)");
    EXPECT_FALSE(change->HasFailed());
    ASSERT_EQ(Errors.size(), 2u);
    EXPECT_NE(Errors[0].find("templates/endless"), std::string::npos);
    for (const char* part : {"scenes/Test", "line 2: Nothing in 'A' has an attribute 'wrong'",
                             "line 2: ", "line 3: Unable to parse color red",
                             "line 4: 'nothing' is no template and no class of components"})
        EXPECT_NE(Errors[1].find(part), std::string::npos) << part << "\n" << Errors[1];
    // An unknown element still leaves an object with its name, marked by a Placeholder.
    EXPECT_TRUE(Loop.Scenes().FindObject("Gap")->Get<Placeholder>());
}

TEST_F(SceneFileTest, BrokenScenesGiveAPlaceholder) {
    // In turn: an element that is never closed, an empty text, and two objects that both lack a
    // required reference.
    for (const char* text :
         {"<Scene><Object></Scene>", "",
          "<Scene><Object name='A'><Screen/></Object><Object name='B'><Screen/></Object></Scene>"}) {
        Errors.clear();
        // Another name each time, since texts are read once.
        std::string name = "Broken" + std::to_string(std::string_view(text).size());
        Write("other/x.xml", "");
        TemporaryFolder folder;
        std::filesystem::create_directories(folder.Path() / "scenes");
        std::ofstream(folder.Path() / "scenes" / (name + ".xml")) << text;
        TextResources texts({folder.Path()});
        Loop.Scenes().SetTexts(texts);
        auto change = Loop.Scenes().Load(name);
        Frame();
        EXPECT_TRUE(change->HasFailed());
        EXPECT_EQ(Errors.size(), 1u);
        EXPECT_TRUE(Find<Placeholder>());
        EXPECT_FALSE(Find<Screen>());
    }
    // Errors still holds the entry of the last text here. Both objects appear in that one entry,
    // so checking goes on after the first missing reference.
    EXPECT_NE(Errors[0].find("'A' lacks 'title' of Screen"), std::string::npos);
    EXPECT_NE(Errors[0].find("'B' lacks 'title' of Screen"), std::string::npos);
}
