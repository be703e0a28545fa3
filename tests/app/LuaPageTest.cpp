// Scripts that are sent to the running game and drive it.
#include "devtools/luatest/LuaPage.h"
#include "app/GameFixture.h"
#include "client/ConsoleInput.h"
#include "foundation/Logging.h"

#include <atomic>
#include <httplib.h>

namespace {

using namespace quelt;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;

class LuaPageTest : public GameFixture {
protected:
    LuaPageTest() {
        platform::Find<zub::luatest::LuaPage>()->Serve(server_);
        EXPECT_TRUE(server_.Start(0));
    }

    // Someone outside, who has sent a script and reads its answer as it comes.
    class Client {
    public:
        Client(int port, std::string script)
            : thread_([this, port, script = std::move(script)] {
                  httplib::Client client("127.0.0.1", port);
                  const auto reply = client.Post("/", script, "text/plain");
                  if (reply) answer_ = std::to_string(reply->status) + " " + reply->body;
                  isDone_ = true;
              }) {}
        ~Client() { thread_.join(); }
        bool IsDone() const { return isDone_; }
        const std::string& Answer() const { return answer_; }

    private:
        std::string answer_;
        std::atomic<bool> isDone_ = false;
        std::thread thread_;
    };

    std::string Run(const std::string& script, double seconds = 60) {
        const Client client(server_.Port(), script);
        EXPECT_TRUE(Until([&client] { return client.IsDone(); }, seconds));
        return client.Answer();
    }

    platform::DeveloperServer server_;
};

TEST_F(LuaPageTest, AScriptIsAnsweredWithItsResultOrItsFailure) {
    EXPECT_EQ(Run("return 1+1"), "200 2\n");
    EXPECT_EQ(Run("log('a') script.Log(nil) return script.Click('b')"), "200 a\nnil\nb not found\nnil\n");

    const std::string failure = "\n!TEST ERROR!\n";
    const struct {
        const char *Script, *Start, *Line;
    } broken[] = {
        {"log(1", "500 script:1: ", "')' expected"},
        {"local a = 1\n  a.b.c = 2", "500 script:2: ", "\n== [a.b.c = 2]\n"},
        {"function f()\n script.GetType('Nobody')\nend\nf()", "500 script:2: No such type Nobody\n",
         "\n== [script.GetType('Nobody')]\n== [f()]\n"},
        // Its status depends on what has gone out already.
        {"return coroutine.create(function()\n error('late') end)", "",
         "coroutine\nStarting coroutine\nscript:2: late\n"},
        {"script.FindByType(script.GetType('LobbyScreenV2'))[1].Fly()", "500 ", "has no member Fly"},
        {"while true do end", "500 ", "takes too long"},
    };
    for (const auto& [script, start, line] : broken)
        EXPECT_THAT(Run(script), AllOf(testing::StartsWith(start), HasSubstr(line), EndsWith(failure)));
}

TEST_F(LuaPageTest, AScriptStartsAGame) {
    const Client client(server_.Port(), R"(return coroutine.create(function()
        wait("LobbyScreen")
        coroutine.yield()
        wait("VsAiScreen")
        script.FindByType(script.GetType("LobbyScreenV2"))[1].VsAiClick()
        coroutine.yield()
        log(tags[4].Tag .. " " .. tags[4].Target.Name)
        script.Click("Random")
    end))");
    Rest(30);
    EXPECT_FALSE(client.IsDone());
    Click("Settings");
    Wait("SettingsScreen");
    Nav2Manager::Instance()->PopScreen();
    Wait("PlayScreen");
    EXPECT_TRUE(WaitForQuestion());
    ASSERT_TRUE(client.IsDone());
    EXPECT_THAT(client.Answer(), HasSubstr("\nBeginner Beginner\n"));
    EXPECT_THAT(client.Answer(), Not(HasSubstr("!TEST ERROR!")));
}

TEST_F(LuaPageTest, ScriptsUseTheConsoleAndReadWhatIsShown) {
    zub::diag::ConsoleCommand login;
    login.Command = "Login";
    login.IsSecret = true;
    std::string typed;
    login.OnCommand.Add([&typed](const std::string& argument) { typed = argument; });
    platform::Object::Make("Console")->Add<zub::diag::ConsoleInput>()->commands = {login};
    const std::string answer = Run(R"(quelt.ConsoleCommand("login hush")
        for _, button in ipairs(script.FindByType(script.GetType("Button"))) do
            if button.Owner.Name == "Decks" then button.text = "My " .. button.text; log(button.text) end
        end)");
    EXPECT_EQ(typed, "hush");
    EXPECT_EQ(answer, "200 LuaTest.Execute login\nMy Decks\nnil\n");
}

TEST_F(LuaPageTest, AScriptOpensAnyScreen) {
    EXPECT_THAT(Run(R"(script.LoadScene("SettingsScreen"))"), testing::StartsWith("200"));
    Wait("SettingsScreen");
    EXPECT_TRUE(IsShown("GameOptions"));
    Click("Back");
    Wait("LobbyScreen");
}

// The log must not be written for somebody who has gone.
TEST_F(LuaPageTest, AScriptEndsWithItsClient) {
    const auto page = platform::Find<zub::luatest::LuaPage>();
    httplib::Client client("127.0.0.1", server_.Port());
    std::thread thread([&client] {
        client.Post("/", "return coroutine.create(function() wait('Never') coroutine.yield() end)",
                    "text/plain");
    });
    EXPECT_TRUE(Until([&] { return page->RunningCount() == 1; }));
    client.stop();
    thread.join();
    EXPECT_TRUE(Until([&] {
        zub::ZubLogger::Log("Something happens");
        return page->RunningCount() == 0;
    }));
}

} // namespace
