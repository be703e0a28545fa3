/*
 * Tests the house ads from reading their list to showing them and counting clicks. Most tests give
 * a list to the script directly and advance the frames by hand, so that show times can be measured
 * exactly; one fetches list and pictures from a local web server and has to wait in real time.
 * Clicks end up in a fake analytics service whose notes belong to the fixture.
 */
#include "net/ads/AdScriptHandler.h"
#include "net/ads/ZubAdScript.h"
#include "net/ads/ZubImageAd.h"
#include "net/NetComponents.h"
#include "platform/core/PlatformServices.h"
#include "platform/drawing/Picture.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextGraphic.h"
#include "platform/ui/Widgets.h"
#include "shell/ShellComponents.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "support/WebServer.h"

using namespace quelt;
using platform::PlatformServices;

namespace {

// Notes only the first value of an event, and so needs events with at least one. The list is
// borrowed and must outlive the service.
struct FakeAnalytics : platform::AnalyticsService {
    explicit FakeAnalytics(std::vector<std::string>& notes) : Notes(notes) {}
    void SendEvent(const std::string& name,
                   const std::vector<std::pair<std::string, std::string>>& values) override {
        Notes.push_back(name + " " + values.front().first + "=" + values.front().second);
    }
    std::vector<std::string>& Notes;
};

class AdTest : public ScreenFixture {
protected:
    AdTest() {
        platform::RegisterWidgets();
        RegisterShellComponents();
        RegisterNetComponents();
        PlatformServices::Replace(std::make_unique<FakeAnalytics>(Noted));
    }
    ~AdTest() override {
        // The service refers to the fixture's list, so it has to go before that list does.
        PlatformServices::Replace(std::unique_ptr<platform::AnalyticsService>());
        // Otherwise later tests would ask a server that no longer exists.
        unsetenv("QUELT_HOUSE_ADS");
    }

    // Titles of the ads that came in the next seconds, each with how long it was seen.
    std::string Watch(ZubAdScript& script, int seconds) {
        std::string seen;
        int count = 0;
        const platform::CanvasGroup& group = Find("HouseAds").Need<platform::CanvasGroup>();
        for (int i = 0; i < seconds * 10; ++i) {
            Frame(0.1);
            // The increment always yields a positive number, so this counts the frame and goes on
            // as long as an ad is visible.
            if (group.BlocksPointer && ++count) continue;
            // Reached at the first frame without an ad, when the script still names the one just
            // hidden. Ten frames are a second, rounded: 19 or 21 frames both give 2. An ad still
            // visible at the end is not reported.
            if (count > 0) seen += script.ActiveAd()->title + std::to_string((count + 5) / 10) + " ";
            count = 0;
        }
        return seen;
    }
};

TEST_F(AdTest, TheListIsReadUpToItsFirstMistake) {
    IsWatched = false;
    ZubAdScript& script = Put("HouseAds").Need<ZubAdScript>();
    const auto load = [&](const std::string& text) {
        script.LoadAdFile(text);
        std::string ads;
        for (const AdPtr& ad : script.Ads())
            ads += ad->url + "|" + ad->title + "|" + ad->description + "|" +
                   zub::FormatNumber(ad->showTime, "0.#") + " ";
        return ads;
    };
    const std::string good =
        R"(<ads><ad url="a" showTime="2.5"/><new><ad url="b" title="T" showTime="soon">Text</ad></new>)";
    // The ad inside another element is found too. A show time that is no number, or is zero,
    // becomes 5 seconds.
    EXPECT_EQ(load(good + R"(<ad url="c" showTime="0"/></ads>)"), "a|||2.5 b|T|Text|5 c|||5 ");
    // An ad without an address ends the reading, so the good one behind it is lost as well.
    EXPECT_EQ(load(good + R"(<ad/><ad url="c"/></ads>)"), "a|||2.5 b|T|Text|5 ");
    // A title demands a text; the first ad shows that having neither is allowed.
    EXPECT_EQ(load(good + R"(<ad url="c" title="no text"/></ads>)"), "a|||2.5 b|T|Text|5 ");
    // Text that is not well-formed gives no ads at all, even if one was complete.
    EXPECT_EQ(load("<ads><ad url='a'/>"), "");
    // Half a million nested elements would exhaust the stack if each level cost a call. The list
    // must come out empty instead of the program ending.
    std::string deep = "<ad url='a' title='T'>";
    for (int i = 0; i < 500'000; ++i) deep += "<b>";
    for (int i = 0; i < 500'000; ++i) deep += "</b>";
    EXPECT_EQ(load(deep + "</ad>"), "");

    auto own = std::make_shared<AdData>();
    own->url = "own";
    // An ad added this way stands before the loaded ones, survives each new load and keeps its
    // show time of 0.
    script.AddInitAd(own);
    EXPECT_EQ(load(""), "own|||0 ");
    EXPECT_EQ(load("<ad url='a'/>"), "own|||0 a|||5 ");
}

TEST_F(AdTest, AdsFollowEachOtherInTheirOrder) {
    IsWatched = false;
    ZubAdScript& script = Put("HouseAds").Need<ZubAdScript>();
    script.LoadAdFile(
        "<ads><ad url='a' title='A' showTime='2'>.</ad><ad url='b' title='B' showTime='4'>.</ad>"
        "<ad url='c' title='C'>.</ad></ads>");
    // Three rounds, so that four ads in a row can be found whichever ad came first.
    const std::string all = "A2 B4 C5 A2 B4 C5 A2 B4 C5";
    const std::string seen = Watch(script, 35);
    EXPECT_GE(seen.size(), 12u);
    // Each ad takes three characters, as in "A2 ", so twelve are four ads and include the step
    // from the last back to the first.
    EXPECT_NE(all.find(seen.substr(0, 12)), all.npos) << seen;
}

TEST_F(AdTest, PicturesAreFetchedAndBrokenOnesPassedOver) {
    const auto picture = std::make_shared<platform::Picture>(8, 4);
    const std::vector<std::uint8_t> png = picture->EncodePng();
    std::string url;
    // The handler takes url by reference because the address is known only once the server runs.
    // It is filled in before the variable that leads the script there is set.
    const WebServer server([&](const ServedRequest& request) {
        if (request.Target.starts_with("/ads-steam.xml?t="))
            return ServedReply{200, "<ads><ad url='#x' image='" + url + "/broken'/><ad url='#y' image='" +
                                        url + "/good'/></ads>"};
        // Broken pictures are answered with status 200 too, so it is their content that must be
        // found unusable.
        return ServedReply{200, request.Target == "/good" ? std::string(png.begin(), png.end()) : "broken"};
    });
    url = server.Url();
    setenv("QUELT_HOUSE_ADS", (url + "/ads").c_str(), 1);
    ZubAdScript& script = Put("HouseAds").Need<ZubAdScript>();
    // A click before any ad is shown must do nothing; the notes at the end would reveal it.
    script.OnAdClick();
    ASSERT_TRUE(PumpUntil([&] {
        Frame();
        return Find("HouseAds").Need<platform::CanvasGroup>().Alpha() == 1;
    }));
    EXPECT_EQ(script.ActiveAd()->url, "#y");
    // Eight is the width of the picture made above, which proves that the served one is on show.
    EXPECT_EQ(Get<platform::Image>("HouseAds/Picture").Sprite()->Size().x, 8);
    Click("HouseAds");
    EXPECT_EQ(Notes(), "ad click=#y");
}

TEST_F(AdTest, OnlyAnAdThatIsSeenTakesTheFocus) {
    ZubAdScript& script = Put("HouseAds").Need<ZubAdScript>();
    const auto& button = Get<platform::Button>("HouseAds");
    // With no list loaded there is nothing to see, so the button must refuse the focus.
    Frames(2);
    EXPECT_FALSE(button.IsInteractable());
    script.LoadAdFile("<ads><ad url='a' title='A' showTime='2'>.</ad></ads>");
    EXPECT_TRUE(PumpUntil([&] {
        Frame(0.1);
        return button.IsInteractable();
    }));
}

TEST_F(AdTest, LongTextsStayInTheirFrame) {
    std::string text = "Meet the other players";
    for (int i = 0; i < 4; ++i) {
        AdData ad;
        ad.title = ad.description = text;
        platform::Object& panel = Put("HouseAds");
        panel.Need<AdScriptHandler>().ShowAd(std::make_shared<AdData>(ad));
        Frames(10);
        KeepPicture("ad" + std::to_string(i));
        const platform::Object& words = *panel.Child("Words");
        float used = 0;
        for (const auto& label : words.AllInChildren<platform::TextGraphic>()) {
            // One unit of tolerance allows for rounding in the layout.
            EXPECT_LE(label->Layout().Size().y, label->Box().Size().y + 1) << text;
            used += label->Box().Size().y;
        }
        EXPECT_LE(used, 130) << text;
        // Removed before the next round, which puts up a panel of the same name.
        panel.Destroy();
        // More than doubles the text each time: 22, 71, 169 and 365 characters.
        text += " at the summer tournament, " + text;
    }
}

TEST_F(AdTest, TheBannerComesUpFromBlack) {
    platform::Object& object = *platform::Object::Make("Banner", &Ground());
    const platform::Handle<platform::Image> image = object.Add<platform::Image>();
    const platform::Handle<ZubImageAd> banner = object.Add<ZubImageAd>();
    banner->adButton = image;
    Frame();
    EXPECT_EQ(image->Alpha(), 0);
    banner->ShowAd(std::make_shared<AdData>());
    // A quarter of a second brings half the opacity, so the whole fade takes half a second.
    Frames(2, 0.125);
    const platform::Color half = image->Color();
    EXPECT_NEAR(half.a, 0.5, 0.01);
    // Colour and opacity rise together, which is what makes the picture come out of black.
    EXPECT_EQ(half.r, half.a);
    banner->HideAd();
    // 0.625 seconds, longer than a full fade needs.
    Frames(5, 0.125);
    EXPECT_EQ(image->Alpha(), 0);
}

} // namespace
