#include "app/GameFixture.h"
#include "online/quests/QuestView.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "support/WebServer.h"

namespace {

using namespace quelt;
using platform::Label;

class TestPiecesTest : public GameFixture {
protected:
    TestPiecesTest() {
        Nav2Manager::Instance()->PushScreen("TestPieces");
        Wait("TestPieces");
    }
    std::string Answer() { return Get<Label>("Answer/Words").Text(); }
};

TEST_F(TestPiecesTest, PagesTurnFromTheFirstItemToTheLast) {
    const auto firstItem = [this] { return Find("Grid").Child(0)->InChildren<Label>()->Text(); };
    EXPECT_EQ(firstItem(), "1");
    EXPECT_FALSE(Get<platform::Button>("Down").IsInteractable());
    int pages = 1;
    for (; Get<platform::Button>("Up").IsInteractable() && pages < 100; ++pages) Click("Up");
    EXPECT_EQ(pages, 8);
    EXPECT_EQ(firstItem(), "351");
    Click("Down");
    EXPECT_EQ(firstItem(), "301");
}

TEST_F(TestPiecesTest, AnAddressIsAsked) {
    WebServer server([](const ServedRequest& request) {
        return ServedReply{request.Target == "/fine" ? 200 : 404, "Asked for " + request.Target};
    });
    const std::pair<const char*, const char*> answers[] = {{"/fine", "200 Asked for /fine"},
                                                           {"/lost", "404"}};
    for (const auto& [path, answer] : answers) {
        Get<platform::InputField>("Address").SetText(server.Url() + path);
        Click("Go");
        EXPECT_TRUE(Until([&, answer = answer] { return Answer().find(answer) != std::string::npos; }))
            << Answer();
    }
}

} // namespace
