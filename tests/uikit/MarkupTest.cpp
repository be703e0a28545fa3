/*
 * Checks the browser for pages written in markup, from attributes to links. A page is read as
 * text, its elements are copied from templates named by their tags, and pictures, forms and
 * further pages come from a web server inside the test. That server answers from Replies and keeps
 * what it was asked in Requests, while the browser loads over several frames, so a test that needs
 * the web must wait before it looks. A page that fails leaves no elements, only a message. One
 * test starts a second server to see which headers go where.
 */
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "client/WwwCallSettings.h"
#include "foundation/Settings.h"
#include "platform/core/scene/Attributes.h"
#include "platform/ui/Button.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/Image.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutGroup.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Toggle.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "support/TemporaryFolder.h"
#include "support/WebServer.h"
#include "uikit/markup/MarkupComponents.h"
#include "uikit/markup/QueltUxmlBrowserSetup.h"
#include "uikit/markup/UxmlContext.h"
#include "uikit/markup/UxmlImages.h"
#include "uikit/markup/ValueBadgeDecorator.h"

#include <gmock/gmock.h>

#include <mutex>

using namespace platform;
using namespace quelt;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Gives a real PNG as a reply body. Tests tell pictures apart by their size, so the pixels do not
// matter.
std::string bytesOfPicture(int width, int height) {
    const std::vector<std::uint8_t> bytes = Picture(width, height).EncodePng();
    return {bytes.begin(), bytes.end()};
}

// A browser on an empty screen, and a web server that notes what it is asked.
class MarkupTest : public ScreenFixture {
protected:
    MarkupTest() {
        // Static, so the folder is there for the whole run and the variable does not point to one
        // that is gone.
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        RegisterMarkupComponents();
        Window_ = Put("browser");
        // These reach into the browser's own parts, because the tests look at objects that a page
        // shows and hides.
        Browser = Window_->Get<UxmlBrowser>();
        Context = Browser->_context;
        Page = Browser->_target;
    }

    // A template that is nothing but this component.
    template <class T>
    T& Word(std::string name) {
        // The tag in a page is looked up by this name. The template stays inactive, so that it is
        // not seen itself.
        const Handle<Object> word = Object::Make(name, Context->Owner());
        word->Box();
        word->SetActive(false);
        Context->Prefabs.emplace_back(std::move(name), word);
        // The caller sets the template up through this reference, and must do so before the page
        // that copies it is shown.
        return *word->Add<T>();
    }

    // A page that needs nothing from the web.
    void Show(const std::string& page) { Browser->LoadText(page); }
    // An empty text means that no status is shown, whatever the hidden label still says.
    std::string Message() { return Browser->_statusObject->IsActive() ? Browser->_statusText->Text() : ""; }

    ServedReply Answer(const ServedRequest& request) {
        // The server calls this while the test goes on, so the lock guards the list. Tests write
        // Replies without it and must do so only while no request is under way.
        const std::lock_guard lock(guard_);
        Requests.push_back(request);
        // The query is cut off for the lookup but stays in what is noted: /news?a=1 finds the
        // reply for /news. A target with no question mark is looked up whole.
        const auto known = Replies.find(request.Target.substr(0, request.Target.find('?')));
        return known == Replies.end() ? ServedReply{404, "", {}} : known->second;
    }
    // What was asked since the last call: "GET /news".
    std::vector<std::string> Asked() {
        const std::lock_guard lock(guard_);
        std::vector<std::string> asked;
        // The exchange empties the list while the lock is held, so a request is reported once and
        // none is lost.
        for (const ServedRequest& request : std::exchange(Requests, {}))
            asked.push_back(request.Method + " " + request.Target +
                            (request.Body.empty() ? "" : " " + request.Body));
        return asked;
    }
    // Until nothing is loading any more.
    void Wait() {
        // The first frame comes before the question, to give loading a chance to begin. The
        // indicator could otherwise be off because nothing has started yet.
        Frame(0.02);
        RepeatUntil([this] { return !Browser->_loadIndicator->IsActive(); }, [this] { Frame(0.02); });
    }
    void Follow(const std::string& link) {
        // A link goes in as if it had been clicked, which spares a test the button when the way
        // there does not matter.
        Browser->HandleClicks(link);
        Wait();
    }

    Handle<Object> Window_;
    Handle<UxmlBrowser> Browser;
    Handle<UxmlContext> Context;
    Handle<Object> Page;
    std::map<std::string, ServedReply> Replies;
    std::vector<ServedRequest> Requests;
    WebServer Server{[this](const ServedRequest& request) { return Answer(request); }};

private:
    std::mutex guard_;
};

TEST_F(MarkupTest, AttributesFillComponents) {
    // These templates get values unlike those a page falls back to. Where a case expects 16 for a
    // size set to 30, the value was reset and not merely copied.
    Label& label = Word<Label>("Label");
    label.SetFontSize(30);
    label.SetColor({0, 1, 0, 1});
    Word<TextMesh>("Rich").SetFontSize(30);
    Word<Dropdown>("Choice").SetOptions({"a", "b"});
    Word<Toggle>("Switch");
    Word<Image>("Picture").PreserveAspect = true;
    Word<VerticalLayout>("Column").Spacing = 7;
    Word<HorizontalLayout>("Row").ForceWidth = true;
    Word<Button>("Button");

    const struct {
        const char* Page;
        const char* Attribute;
        const char* Value;
    } cases[] = {
        // What a page leaves out is reset, apart from colours.
        {"<Label/>", "fontsize", "16"},
        {"<Label/>", "alignment", "MiddleCenter"},
        {"<Label/>", "horizontaloverflow", "Overflow"},
        {"<Label/>", "color", "#00FF00FF"},
        {"<Rich/>", "fontsize", "16"},
        {"<Rich/>", "alignment", "Top"},
        {"<Choice/>", "options", "NoOption"},
        {"<Switch/>", "ison", "True"},
        {"<Picture/>", "image.preserveaspect", "True"},
        {"<Column/>", "spacing", "0"},
        {"<Column/>", "forcewidth", "True"},
        {"<Row/>", "forcewidth", "False"},
        {"<scrollview><Label/></scrollview>", "vertical", "False"},

        {"<Label text='Hi' fontstyle='BOLDandItalic'/>", "fontstyle", "BoldAndItalic"},
        {"<Label alignment='8'/>", "alignment", "LowerRight"},
        {"<Label color='1,0,0'/>", "color", "#FF0000FF"},
        {"<Label color='1,0,0,0.5,9'/>", "color", "#FF000080"},
        {"<Label bestfit='10.9,20.2'/>", "bestfit", "10,20"},
        {"<Label shadow='1,-2'/>", "shadowcolor", "#00000080"},
        {"<Label horizontaloverflow='wrap'/>", "horizontaloverflow", "Wrap"},
        {"<Rich fontstyle='bold+ITALIC'/>", "fontstyle", "Bold+Italic"},
        {"<Rich alignment='midlineright'/>", "alignment", "MidlineRight"},
        {"<Rich shadow='1,2,3,4'/>", "shadow", "1,2,3,4"},
        {"<Rich gradient='1,0,0+0,1,0+0,0,1+1,1,1'/>", "gradient", "#FF0000FF+#00FF00FF+#0000FFFF+#FFFFFFFF"},
        {"<Choice options='a,b,c' value='2'/>", "value", "2"},
        {"<Switch ison='FALSE'/>", "ison", "False"},
        {"<Button interactable='false'/>", "interactable", "False"},
        {"<Button color.pressed='1,0,0'/>", "transition", "ColorTint"},
        {"<Column padding='1.9,2,3,-1.5'/>", "padding", "1,2,3,-1"},
        {"<Label preferredwidth='12.5'/>", "preferredwidth", "12.5"},
        {"<Label verticalfit='preferredsize'/>", "verticalfit", "PreferredSize"},
    };
    // The first group leaves attributes out; the second gives them. Names are matched in any case
    // and alignment also by number, 8 being LowerRight. Where whole numbers are wanted, fractions
    // are cut towards zero, so 10.9 becomes 10 and -1.5 becomes -1. Colours run from 0 to 1, so an
    // alpha of 0.5 is printed as 80 in hex, and a fifth number is ignored. A colour for the
    // pressed state also switches the transition to ColorTint.
    for (const auto& one : cases) {
        Show(one.Page);
        // Ends the test at once, since the next lines read child 0. The message tells why the page
        // failed.
        ASSERT_EQ(Page->ChildCount(), 1) << one.Page << Message();
        std::string value;
        // An attribute may belong to the element's layout instead of its main component, so all of
        // them are asked. The value is printed back as text, which lets one table hold every type.
        for (const Handle<Component>& component : Page->Child(0)->Components())
            if (const zub::Member* member = FindAttribute(*component, one.Attribute, &Component::Members))
                value = member->Type->Print(member->Address(*component));
        EXPECT_EQ(value, one.Value) << one.Page << " " << one.Attribute;
    }
}

TEST_F(MarkupTest, ElementsArePlacedInTheirParents) {
    // No template is called "what", so the element is made from the one for missing tags and keeps
    // its name unless the page gives another. Text and remarks between elements make no objects:
    // two children are left.
    Show("<what name='Ground'><what sizedelta='-20,-10' pivot='0,1'/>text<!-- note --><what/></what>");
    Object& ground = *Page->Child("Ground");
    ASSERT_EQ(ground.ChildCount(), 2);
    EXPECT_EQ(ground.Child(0)->Name(), "MissingContextPrefab");
    // A size delta is added to the parent's size. The second child gives none and fills its
    // parent.
    EXPECT_EQ(ground.Child(0)->Box().Size(), ground.Box().Size() - Vector2(20, 10));
    EXPECT_EQ(ground.Child(1)->Box().RectInParent().Size(), ground.Box().Size());

    // What a scroll view holds is the page's alone.
    Show("<scrollview vertical='true'><what name='Long'/></scrollview>");
    const Handle<ScrollView> view = Page->Child(0)->Get<ScrollView>();
    EXPECT_EQ(view->Content->Name(), "Long");
    // The one child is Long itself: whatever content the template had is gone and does not stay
    // beside it.
    EXPECT_EQ(view->Viewport->ChildCount(), 1);
}

TEST_F(MarkupTest, ProcessorsSeeEachElementTwice) {
    struct Noting : UxmlCustomProcessor {
        std::vector<std::string>* Notes = nullptr;
        void PreprocessUxml(UxmlContext&, const pugi::xml_node&) override { Notes->push_back("begin"); }
        void PostprocessUxml(UxmlContext&, const pugi::xml_node&) override { Notes->push_back("end"); }
        void ProcessElement(UxmlContext&, Object& object, const pugi::xml_node&) override {
            // An object that already had a parent or children would be noted as late, so "made"
            // shows that the first call comes before anything is attached.
            Notes->push_back(object.Parent() || object.ChildCount() > 0 ? "late" : "made");
        }
        void PostProcessElement(UxmlContext&, Object& object, const pugi::xml_node&) override {
            Notes->push_back(object.Name() + std::to_string(object.ChildCount()));
        }
    };
    const Handle<Noting> noting = Context->Owner().Add<Noting>();
    noting->Notes = &Noted;
    Context->Decorators.push_back(noting);
    Show("<a name='a'><b name='b'/><c name='c'/></a>");
    // The second call comes once an element's children are done and attached: b and c finish
    // before a, which then counts two. Begin and end frame the page as a whole.
    EXPECT_EQ(Notes(), "begin made made b0 made c0 a2 end");
}

TEST_F(MarkupTest, BadPagesLeaveOnlyTheirMessage) {
    Word<Label>("Label");
    Word<TextMesh>("Rich");
    // Counted after the templates are made. An object left over from a page that broke off would
    // have no parent and show up as one root too many.
    const int roots = int(Loop.Scenes().ActiveScene().Roots().size());
    std::string deep;
    // Nesting this deep could exhaust the call stack of a reader that recurses without limit, so
    // it must be refused with a message.
    for (int i = 0; i < 100000; ++i) deep += "<a>";
    for (int i = 0; i < 100000; ++i) deep += "</a>";
    const struct {
        std::string Page;
        const char* Message;
    } cases[] = {
        {"<column><Label/><row><Label color='red'/></row></column>", "Unable to parse color red"},
        {"<Label fontsize='16.5'/>", "16.5"},
        {"<Rich fontstyle='Bold+Loud'/>", "Loud"},
        {"<Label alignment='9'/>", "9"},
        {"<Label sizedelta='10'/>", "10"},
        {"<badge value='many'/>", "many"},
        {"<column><scrollview/></column>", "scroll"},
        {"<column><row></column>", "tag"},
        {"", "document"},
        {deep, "deep"},
    };
    // A good page comes first, so the empty page and the message are known to come from the bad
    // one, and each case also shows that the browser recovers from the case before. In the table,
    // 16.5 is refused as a font size although bestfit cuts its fractions, alignment ends at 8, and
    // sizedelta needs two numbers.
    for (const auto& one : cases) {
        Show("<Label text='before'/>");
        EXPECT_EQ(Message(), "");
        Show(one.Page);
        EXPECT_THAT(Message(), HasSubstr(one.Message));
        EXPECT_EQ(Page->ChildCount(), 0);
        EXPECT_FALSE(Page->IsActiveSelf());
        EXPECT_FALSE(Browser->_loadIndicator->IsActive());
        EXPECT_EQ(int(Loop.Scenes().ActiveScene().Roots().size()), roots);
    }
}

TEST_F(MarkupTest, PicturesAreFetchedOnce) {
    Replies["/cat.png"].Body = bytesOfPicture(30, 20);
    const std::string page = "<column><image image='" + Server.Url() + "/cat.png' sprite.border='1,2,3,4'/>" +
                             "<image image='" + Server.Url() + "/cat.png'/></column>";
    // The address is used twice on the page, and the page is shown twice: four uses, one request.
    // The border is checked each time, since it comes from the page and must be there when the
    // picture is not fetched again.
    for (int i = 0; i < 2; ++i) {
        Show(page);
        Wait();
        const SpritePtr sprite = Page->Child(0)->Child(0)->Need<Image>().Sprite();
        ASSERT_TRUE(sprite);
        EXPECT_EQ(sprite->Size(), Vector2(30, 20));
        EXPECT_EQ(sprite->Border, Vector4(1, 2, 3, 4));
    }
    EXPECT_THAT(Asked(), ElementsAre("GET /cat.png"));
    // Letters outside ASCII must not all become the same sign, or two addresses would share one
    // name.
    EXPECT_NE(UxmlImages::Slugify("http://cards/é.png"), UxmlImages::Slugify("http://cards/è.png"));
}

TEST_F(MarkupTest, MissingPictures) {
    Context->DefaultSprite = Sprite::Of(Texture::Of(std::make_shared<Picture>(5, 5)));
    // The server answers, but with a page where a picture was expected. This gets the default
    // sprite, as do a path that climbs out of the resources, a resource that is not there, and an
    // unknown name.
    Replies["/dog.png"].Body = "<html>Log in to the wireless network</html>";
    const std::string dog = Server.Url() + "/dog.png";
    for (const std::string& reference :
         {dog, std::string("res://../../secret"), std::string("res://icons/no"), std::string("nobody")}) {
        Show("<image image='" + reference + "'/>");
        Wait();
        EXPECT_EQ(Page->Child(0)->Need<Image>().Sprite(), Context->DefaultSprite) << reference;
    }
    // What was no picture does not stay.
    Replies["/dog.png"].Body = bytesOfPicture(8, 8);
    Show("<image image='" + dog + "'/>");
    Wait();
    EXPECT_EQ(Page->Child(0)->Need<Image>().Sprite()->Size(), Vector2(8, 8));

    // A picture that cannot be had hides the whole page.
    Show("<column><image image='" + Server.Url() + "/gone.png'/></column>");
    Wait();
    EXPECT_THAT(Message(), HasSubstr("404"));
    EXPECT_EQ(Page->ChildCount(), 0);
}

TEST_F(MarkupTest, LinksAreFollowed) {
    Replies["/form"].Body = "<column>"
                            "<inputfield name='who' text='Marla &amp; Co'/>"
                            "<dropdown name='deck' options='a,b' value='1'/><toggle name='news' text='News'/>"
                            "<button name='Send' text='Send' onclick='post:" +
                            Server.Url() + "/send|log:sent'/></column>";
    Replies["/send"].Body = Replies["/vote"].Body = "<column name='Thanks'/>";
    // Notes the parts of a link that the browser leaves to the game.
    Browser->ClickHandler.Add([this](const std::string& link) { Noted.push_back("[" + link + "]"); });

    // A link may hold several parts, split at the bar. The part after this one is empty and still
    // reaches the handler, which notes [].
    Follow("go:" + Server.Url() + "/form|");
    EXPECT_EQ(Notes(), "[]");
    // A hidden field is not sent, so "who" is missing from the form below. The dropdown sends the
    // number of its choice, and the toggle True.
    Find("who").SetActive(false);
    Frame();
    Click("Send");
    Wait();
    EXPECT_TRUE(Page->Child("Thanks"));
    // Loads the current address again with GET: the form is not sent a second time.
    Browser->RefreshUrl();
    Wait();
    Follow("postempty:" + Server.Url() + "/vote");
    // A post without fields still carries a body, the single letter A. The request for /nowhere
    // comes later and is not in this list.
    EXPECT_THAT(Asked(),
                ElementsAre("GET /form", "POST /send deck=1&news=True", "GET /send", "POST /vote A"));

    // "Again" does not lead to a page that could not be had.
    Follow("go:" + Server.Url() + "/nowhere");
    EXPECT_THAT(Message(), HasSubstr("404"));
    EXPECT_EQ(Browser->_currentUrl, Server.Url() + "/vote");

    Browser->HandleClicks("shop:gems");
    // The browser does not know "shop", so the link goes to the handler whole. The "log" part of
    // the form's button left no note there.
    EXPECT_EQ(Notes(), "[shop:gems]");
}

TEST_F(MarkupTest, OnlyTheGameServerLearnsWhoThePlayerIs) {
    const TemporaryFolder settings;
    zub::Settings::Open(settings.Path());
    // Stored before LoginInfo is added and before any request is made.
    zub::Settings::Secure().SetText("login_info.usertoken", "wick");
    Object::Make("Session")->Add<LoginInfo>();
    QueltClientConfig::SetGameServerUrl(Server.Url());
    // Both servers note into the same list, so the host header tells which one was asked.
    WebServer other([this](const ServedRequest& request) { return Answer(request); });
    Loop.Scenes().Define("Setup", [this](Scene&) {
        // Made inside a scene, so that its fields are set while the scene loads, before the frame
        // that follows.
        const Handle<QueltUxmlBrowserSetup> setup = Object::Make("Setup")->Add<QueltUxmlBrowserSetup>();
        setup->callSettings = std::make_shared<WwwQueltSettings>();
        setup->uxmlBrowser = Browser;
    });
    Loop.Scenes().LoadBeside("Setup");
    Frame();

    const std::string game = Server.Url().substr(7), foreign = other.Url().substr(7);
    const struct {
        std::string Address;
        std::string Host;
    } cases[] = {{"news/today", game},
                 {"/news", game},
                 {Server.Url() + "/news", game},
                 {"@" + foreign + "/news", game},
                 {other.Url() + "/news", foreign},
                 {"http://" + game + "@" + foreign + "/news", foreign}};
    // Addresses without a server belong to the game. "@" in front of a host is taken as part of
    // the path and does not change the server. In the last case, what stands before "@" is a user
    // name by the rules of URLs, so the request goes to the other host and must carry neither
    // header.
    for (const auto& one : cases) {
        const Www request = Browser->CreateWww(one.Address);
        while (!request.IsDone()) Frame();
        ASSERT_EQ(Requests.size(), 1u) << one.Address;
        // Taken out at once, so that the next turn again finds exactly one request.
        const auto headers = std::exchange(Requests, {}).front().Headers;
        EXPECT_EQ(headers.find("host")->second, one.Host) << one.Address;
        const bool isKnown = headers.contains("auth") && headers.find("auth")->second == "wick";
        EXPECT_EQ(isKnown, one.Host == game) << one.Address;
        EXPECT_EQ(headers.contains("coreversion"), one.Host == game) << one.Address;
    }
    // With an empty token the header is left out altogether, even for the game server.
    zub::Settings::Secure().SetText("login_info.usertoken", "");
    const Www request = Browser->CreateWww("/news");
    while (!request.IsDone()) Frame();
    EXPECT_FALSE(Requests.front().Headers.contains("auth"));
    // Address and settings hold for the whole process, so they are put back for the tests that
    // follow.
    QueltClientConfig::SetGameServerUrl({});
    zub::Settings::Close();
}

TEST_F(MarkupTest, TimestampsJoinTheQuery) {
    // The clock is fixed, so the stamp can be compared: year, month, day, hour, minute and second,
    // padded with zeros. It is joined with & where the address already has a query.
    Clock.SetUtc(zub::DateTime::Of(2025, 3, 4, 5, 6, 7));
    EXPECT_EQ(UxmlBrowser::WithTimestamp("feed"), "feed?ts=20250304050607");
    EXPECT_EQ(UxmlBrowser::WithTimestamp("feed?x=1"), "feed?x=1&ts=20250304050607");
}

TEST_F(MarkupTest, ElementsOfTheGame) {
    const std::pair<int, const char*> amounts[] = {{0, "0"},           {12345, "12345"},   {123456, "123k"},
                                                   {1234567, "1234k"}, {12345678, "12kk"}, {-12345, "-12k"}};
    // At most five characters are left. 123456 has six and loses three digits for a k, cut and not
    // rounded; 12345678 would still have six as 12345k and is cut again to 12kk. The minus counts
    // too, so -12345 is shortened where 12345 is not.
    for (const auto& [value, text] : amounts) EXPECT_EQ(ValueBadgeDecorator::Shorten(value), text);

    Show("<column><badge value='123456'/><foilcard/></column>");
    const Handle<Object> column = Page->Child(0);
    EXPECT_EQ(column->Child(0)->InChildren<TextMesh>()->Text(), "123k");
    EXPECT_TRUE(column->Child(0)->InChildren<Image>()->IsEnabled());
    // The card's scale and depth are read only after two frames have run.
    Frames(2);
    EXPECT_EQ(column->Child(1)->Place().LocalScale(), Vector3(0.7f, 1, 1));
    EXPECT_FLOAT_EQ(column->Child(1)->Place().LocalPosition().z, -0.01f);
}

} // namespace
