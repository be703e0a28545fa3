// The server as a program of its own, which is killed.
#include "ai/LegalMoves.h"
#include "ai/RandomAi.h"
#include "Caller.h"
#include "platform/core/Folders.h"
#include "support/TemporaryFolder.h"

#include <csignal>
#include <random>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using namespace QueltServerCore;

class Server {
public:
    explicit Server(const std::filesystem::path& data) {
        int output[2];
        EXPECT_EQ(pipe(output), 0);
        const std::string program = platform::Folders::Program() / "quelt-standin";
        child_ = fork();
        if (child_ == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(output[1], STDOUT_FILENO);
            execl(program.c_str(), program.c_str(), "--port", "0", "--data", data.c_str(), nullptr);
            _exit(1);
        }
        close(output[1]);
        std::string text;
        char letter;
        while (text.find(" \\\n") == text.npos && read(output[0], &letter, 1) == 1) text += letter;
        close(output[0]);
        const std::size_t start = text.find("http");
        if (start != text.npos) Url = text.substr(start, text.find(' ', start) - start);
    }
    ~Server() { Kill(); }

    void Kill() {
        if (IsKilled.exchange(true)) return;
        kill(child_, SIGKILL);
        waitpid(child_, nullptr, 0);
    }

    std::string Url;
    std::atomic<bool> IsKilled = false;

private:
    pid_t child_;
};

// Ann and Bob play and draft, and Ann saves decks. Whatever was answered must be there after the server was
// killed; what was not is done again, as clients do it.
class KilledServerTest : public testing::Test {
protected:
    Caller Player(int seat) const {
        return {server->Url, seat == 1 ? "standin-token-of-Ann" : "standin-token-of-Bob"};
    }
    Json Ask(const std::string& address) const {
        const std::string answer = Player(1).Get(address).Body;
        return answer.empty() ? Json() : Json::parse(answer);
    }
    void Begin() {
        server.emplace(folder.Path() / "server.db");
        Player(1).Post("/newmatch/JoinRealTimeQueue3", "mmdata=Random30");
        const platform::WebReply found = Player(2).Post("/newmatch/JoinRealTimeQueue3", "mmdata=Random30");
        gameId = Json::parse(found.Body).at("gameid");
        const platform::WebReply record = Player(1).Get("/Game/ListMoves?GameId=" + std::to_string(gameId));
        game = begin(dataOf(record, gameId).at("game"), GameType::Realtime);
        draftId = Json::parse(Player(1).Post("/standin/draft", "player=Ann&opponent=Bob&timing=Async").Body)
                      .at("draftid");
    }

    // Each does its next step, or the one again to which no answer came.
    void PlayMove() {
        if (game->State.GameEnded()) return;
        if (!move) move = random.NextMove(*game);
        const GameContext next = move->ProcessMove(*game);
        const Json record = Json::parse(GameMove::Serialize(*move));
        const platform::WebReply reply =
            Player(game->State.ActingPlayer().PlayerId() + 1)
                .Post(standin::Games::SendPath, moveBody(gameId, moves + 1, outcomeOf(next.State), record));
        if (!reply.Status) return;
        EXPECT_EQ(reply.Status, 200) << reply.Body;
        game = next;
        move = nullptr;
        ++moves;
    }
    void SaveDeck() {
        const std::string deck = "deckslotid=0&isempty=True&deckname=" + std::to_string(decks + 1);
        if (Player(1).Post("/Deck/Save2", deck).Status == 200) ++decks;
    }
    void Pick() {
        for (int seat : {1, 2}) {
            Json& seen = seenMoves[seat - 1];
            const std::string id = std::to_string(draftId);
            const platform::WebReply reply = Player(seat).Get("/GloamDraft/LoadDraftMoves?draftid=" + id);
            if (!reply.Status) return;
            const Json all = Json::parse(reply.Body).at("moves");
            ASSERT_GE(all.size(), seen.size());
            for (std::size_t i = 0; i < seen.size(); ++i) ASSERT_EQ(all[i], seen[i]) << i;
            seen = all;
            Json cards = all.back().at("Cards");
            if (all.back().at("MoveType") == 0 || cards.empty()) continue;
            cards.erase(cards.begin() + (cards.size() == 5 ? 1 : 2), cards.end());
            const Json pick = {{"MoveType", 0}, {"Cards", cards}};
            const Json body = {
                {"draftId", id}, {"moveOrder", std::to_string(all.size() + 1)}, {"moveData", pick}};
            if (Player(seat).Post("/GloamDraft/AddMove", body.dump()).Status == 200) seen.push_back(pick);
        }
    }

    TemporaryFolder folder;
    std::optional<Server> server;
    RandomAi random{3};
    std::optional<GameContext> game;
    GameMovePtr move;
    int gameId = 0, draftId = 0, moves = 0, decks = 0;
    std::array<Json, 2> seenMoves{Json::array(), Json::array()};
};

TEST_F(KilledServerTest, FindsAllThatItHasAnswered) {
    Begin();
    std::mt19937 chance(std::random_device{}());
    for (int kills = 0; kills < 12; ++kills) {
        std::thread killer([&, wait = std::chrono::microseconds(chance() % 150'000)] {
            std::this_thread::sleep_for(wait);
            server->Kill();
        });
        while (!server->IsKilled) {
            PlayMove();
            SaveDeck();
            Pick();
        }
        killer.join();
        server.emplace(folder.Path() / "server.db");
        const Json list = Ask("/Deck/ListDecks").at("decklist");
        // The last one may have come without its answer.
        const int last = list.empty() ? 0 : std::stoi(std::string(list[0].at("name")));
        EXPECT_THAT(last, testing::AnyOf(decks, decks + 1));
        PlayMove();
        EXPECT_EQ(Ask("/standin/state?gameid=" + std::to_string(gameId)), Json(DescribeState(game->State)));
    }
    EXPECT_GT(moves, 12);
    EXPECT_GT(seenMoves[0].size(), 4u);
}

} // namespace
