// The player's quests, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/quests/QuestsScreen.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

class QuestsTest : protected ServerFirst, public GameFixture {
protected:
    QuestsTest() { LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1"); }
    ~QuestsTest() override { zub::Settings::Close(); }

    void Answer(const std::string& quests) {
        Server.AddFailure({.Address = "/Quest", .What = Failure::Refused, .Times = 1, .Status = 200, .Sentence = quests});
    }
    void OpenQuests() {
        QuestsScreen::Open();
        Wait("QuestsScreen");
        ASSERT_TRUE(Until([&] { return !IsShown("Wheel"); }));
    }
};

} // namespace

TEST_F(QuestsTest, FinishedOnesComeFirstAndNewOnesLast) {
    Answer(R"({"result": "ok",
        "newquests": [{"questid": 4, "description": "Play five events in one game", "target": 5, "progress": 0,
                       "rewards": [{"type": 0, "amount": 40}, {"type": "Gems", "amount": 2}]}],
        "activequests": [{"questid": 2, "description": "Break ten champions", "target": 10, "progress": 6, "rewards": [{"type": "Gold", "amount": 30}]},
                         {"questid": 3, "description": "Win two arena games", "target": 2, "progress": 1, "rewards": [{"type": "Gems", "amount": 5}]}],
        "completedquests": [{"questid": 1, "description": "Win three games with a Wild deck", "target": 3, "progress": 3,
                             "rewards": [{"type": "Gold", "amount": 50}, {"itemid": "gorm", "type": "Foil", "amount": 1}]}]})");
    OpenQuests();
    Frames(10, 0.05);
    KeepPicture("quests_begin");
    Frames(120, 0.05);
    KeepPicture("quests");
}
