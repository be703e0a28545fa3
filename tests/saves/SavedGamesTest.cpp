/*
 * Checks how games and snapshots are stored, and above all how they survive interruptions. A game
 * is kept twice: as a file with a few lines followed by its moves, and as copies in the
 * preferences. Loading combines the two, so a move is lost only if neither has it whole. The tests
 * damage one side or both, load, save another move and then load again from a single side. Further
 * tests cover full disks, separators within texts, snapshots, games kept under a second name and
 * the removal of old files.
 */
#include "engine/StateSnapshot.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Prefs.h"
#include "foundation/Settings.h"
#include "foundation/Text.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "platform/core/DataFiles.h"
#include "SavesFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using namespace QueltServerCore;
using Repository = SaveGameRepository;
using testing::ElementsAre;

namespace {

struct SavedGames : SavesFixture {
    const std::string Key = Repository::VsAiAdress, File = "gamestates/game_" + Key;
    const AiSaveGame New{-5, R"({"oak":3})", R"({"elm":2})", AiGameType::Constructed, {}};

    std::string Copy(const std::string& part) {
        return zub::PrefString(Key + part, true).StringValue().value_or("none");
    }
    void SetCopy(const std::string& part, const std::string& text) {
        zub::PrefString(Key + part, true).SetStringValue(text);
    }
    // The moves of these tests are concessions of player 1, 2, 3...
    void SaveMoves(int first, int last) {
        for (int i = first; i <= last; ++i) Repository::SaveMove(Key, ConcedeMove(i));
    }
    // Gives "none" for a missing game but an empty text for a game without moves, so the tests can
    // tell the two apart.
    std::string Moves() {
        std::string text;
        const auto game = Repository::LoadGame(Key);
        if (!game) return "none";
        for (const GameMovePtr& move : game->GameMoves.Moves)
            text += std::to_string(dynamic_cast<const ConcedeMove&>(*move).LoserId);
        return text;
    }
};

} // namespace

TEST_F(SavedGames, AreLinesWithTheMovesBehindThem) {
    Repository::SaveGame(Key, New);
    // Seed, both decks and the type have a line each, and an empty line ends the head. Moves can
    // then be appended, each with a "|" in front, without rewriting what is there.
    const std::string head = "-5\n{\"oak\":3}\n{\"elm\":2}\nConstructed\n\n";
    EXPECT_EQ(Files().ReadBytes(File), head);
    SaveMoves(1, 2);
    const std::string moves =
        "|" + Repository::BuildMoveJson(ConcedeMove(1)) + "|" + Repository::BuildMoveJson(ConcedeMove(2));
    EXPECT_EQ(Files().ReadBytes(File), head + moves);
    EXPECT_EQ(Copy(".seed") + Copy(".p1deck") + Copy(".p2deck") + Copy(".aigametype"),
              R"(-5{"oak":3}{"elm":2}Constructed)");
    EXPECT_EQ(Copy(".state"), moves);

    const AiSaveGame game = *Repository::LoadGame(Key);
    EXPECT_EQ(game.Seed, -5);
    EXPECT_EQ(game.P2Deck, New.P2Deck);
    EXPECT_EQ(game.AiGameType, AiGameType::Constructed);
    EXPECT_EQ(game.GameMoves.Moves.size(), 2u);

    Repository::SaveGame(Key, New);
    EXPECT_EQ(Moves(), "") << "a new game does not begin with the moves of the old one";
    Repository::DeleteGame(Key);
    EXPECT_EQ(Moves(), "none");
    EXPECT_EQ(Copy(".seed"), "none");
}

// A kill or a power cut can fall between any two writes, and within one.
TEST_F(SavedGames, AreWholeAgainAfterAnyInterruption) {
    // Cuts from the end, where an interrupted append would stop. The number must not exceed the
    // length, or the subtraction wraps around and nothing is cut.
    const auto cutFile = [&](std::size_t bytes) {
        const std::string text = Files().ReadBytes(File);
        Files().Write(File, text.substr(0, text.size() - bytes));
    };
    const struct {
        const char* What;
        std::function<void()> Interrupt;
        const char* Expected;
    } cases[] = {
        {"the file is lost", [&] { Files().Delete(File); }, "123"},
        {"the copy lacks the last move", [&] { SetCopy(".state", Copy(".state").substr(0, 40)); }, "123"},
        {"the copies are those of an older game", [&] { SetCopy(".seed", "7"); }, "123"},
        {"the last move was cut off", [&] { cutFile(5); }, "123"},
        {"the same, before the copies had it",
         [&] {
             // The third move is whole in neither place: the file has its beginning, and the
             // copies know the first move only. So the file supplies 1 and 2, and 3 is lost.
             cutFile(5);
             SetCopy(".state", "|" + Repository::BuildMoveJson(ConcedeMove(1)));
         },
         "12"},
        {"only the separator of a move was written", [&] { Files().Append(File, "|"); }, "123"},
        {"the file is much too short", [&] { cutFile(100); }, "123"},
        {"the file is empty", [&] { Files().Write(File, ""); }, "123"},
        {"a deck of the file is damaged",
         [&] { Files().Write(File, zub::ReplaceAll(Files().ReadBytes(File), "elm\"", "elm")); }, "123"},
        {"a move of the file is damaged",
         [&] { Files().Write(File, zub::ReplaceAll(Files().ReadBytes(File), "\":1", "\"x1")); }, "123"},
        {"room was made for a move but not filled", [&] { Files().Append(File, std::string(9, '\0')); },
         "123"},
        {"the copies have gone", [&] { zub::Settings::Close(); }, "123"}};
    // Each interruption has to be repaired for good. The game is loaded, gets a fourth move, and
    // then loses its file, so the copies alone have to give the same moves. The seed is checked
    // last because one case puts a wrong one into the copies.
    for (const auto& test : cases) {
        Repository::SaveGame(Key, New);
        SaveMoves(1, 3);
        test.Interrupt();
        EXPECT_EQ(Moves(), test.Expected) << test.What;
        SaveMoves(4, 4);
        EXPECT_EQ(Moves(), std::string(test.Expected) + "4") << test.What;
        Files().Delete(File);
        EXPECT_EQ(Moves(), std::string(test.Expected) + "4") << test.What << ", from the copies";
        EXPECT_EQ(Repository::LoadGame(Key)->Seed, -5) << test.What;
    }
}

TEST_F(SavedGames, LeaveNothingHalfWrittenBehind) {
    Files().Write("gamestates/game_x.7-1~", "half");
    // Loading one game also clears away the unfinished file of another.
    Repository::LoadGame(Key);
    EXPECT_FALSE(Files().Exists("gamestates/game_x.7-1~"));
}

TEST_F(SavedGames, ThatAreDamagedAreRefused) {
    for (const char* text : {"", "x\n\n\nConstructed\n\n", "1\n\n\nNobody\n\n",
                             "1\n\n\nConstructed\n\n|nonsense|{\"MoveType\":\"GainGoldMove\"}",
                             "1\n\n\nConstructed\n\n|{\"MoveType\":\"Nothing\"}"}) {
        // No copies are saved in this test, so there is nothing to repair the text from. The
        // refusal has to leave the file as it is, byte for byte.
        Files().Write(File, text);
        EXPECT_THROW(Repository::LoadGame(Key), zub::Error) << text;
        EXPECT_EQ(Files().ReadBytes(File), text);
    }
}

TEST_F(SavedGames, GoOnWhenTheDiskIsFull) {
    Repository::SaveGame(Key, New);
    SaveMoves(1, 1);
    // A file where the folder should be stands for a disk that takes nothing.
    const auto folder = Files().PathOf("gamestates"), aside = Files().PathOf("aside");
    std::filesystem::rename(folder, aside);
    Files().Write("gamestates", "");
    bool goesOn = false;
    int told = 0;
    Repository::OnUnsaved = [&] { ++told; };
    // The callback has to run even though the write fails, or the game would stop waiting for it.
    Repository::SaveMove(Key, ConcedeMove(2), [&] { goesOn = true; });
    EXPECT_TRUE(goesOn);
    SaveMoves(3, 3);
    // Moves 2 and 3 both fail to reach the disk, but the player is told once.
    EXPECT_EQ(told, 1);
    Repository::OnUnsaved = {};
    std::filesystem::remove(folder);
    std::filesystem::rename(aside, folder);
    // With the folder back, this save also brings moves 2 and 3 into the file. Closing the
    // settings afterwards takes the copies out of play and proves it.
    SaveMoves(4, 4);
    zub::Settings::Close(); // the file alone
    EXPECT_EQ(Moves(), "1234");
}

TEST_F(SavedGames, TextsMayHoldTheSeparators) {
    Repository::SaveGame(Key, New);
    // The name contains the "|" that separates moves, and a backslash before one, so escaping has
    // to work for both.
    const AddCardMove move("a|b\\|", CardLocation::Hand, TargetSelectorPlayerEnum::Current);
    Repository::SaveMove(Key, move);
    const AiSaveGame game = *Repository::LoadGame(Key);
    EXPECT_EQ(dynamic_cast<const AddCardMove&>(*game.GameMoves.Moves.at(0)).CardName, "a|b\\|");

    StateSnapshot snapshot;
    // Snapshots are stored one after another with rows of dashes between them, so a long row
    // inside a log must not split the snapshot.
    snapshot.Logs = {{"a" + std::string(23, '-') + "b", 0}};
    Repository::SaveSnapshot("snapshots", snapshot);
    EXPECT_EQ(Repository::LoadSnapshot("snapshots")->Logs.at(0).Text, snapshot.Logs[0].Text);
}

TEST_F(SavedGames, KeepTheNewestFourSnapshots) {
    EXPECT_FALSE(Repository::LoadSnapshot("snapshots"));
    for (int i = 1; i <= 6; ++i) {
        StateSnapshot snapshot;
        snapshot.MoveOrder = i;
        Repository::SaveSnapshot("snapshots", snapshot);
        EXPECT_EQ(Repository::LoadSnapshot("snapshots")->MoveOrder, i);
        // The text begins with a separator as long as fewer than four snapshots are stored, so for
        // 1, 2 and 3. From the fourth on the oldest gives way, and after six 3, 4, 5 and 6 are
        // left, oldest first.
        EXPECT_EQ(Repository::LoadSnapshotsString("snapshots").starts_with("----------"), i < 4);
    }
    std::vector<int> kept;
    for (const std::string& text : Repository::LoadSnapshotsData("snapshots"))
        kept.push_back(StateSnapshot::FromJson(text).MoveOrder);
    EXPECT_THAT(kept, ElementsAre(3, 4, 5, 6));
}

TEST_F(SavedGames, CanBeKeptFromOthers) {
    AiSaveGame game = New;
    game.GameMoves.Moves = {std::make_shared<ConcedeMove>(1)};
    Repository::Save("secret", "Arena", game);
    EXPECT_EQ(Files().ReadBytes("gamestates/game_secret").find("oak"), std::string::npos);
    const auto restored = Repository::RestoreGameState("secret", "Arena");
    ASSERT_TRUE(restored);
    EXPECT_EQ(restored->P1Deck, New.P1Deck);
    EXPECT_EQ(restored->GameMoves.Moves.size(), 1u);
    // The second name has to be the one used for saving, otherwise no game comes back, just as for
    // a missing file.
    EXPECT_FALSE(Repository::RestoreGameState("secret", "Ladder"));
    EXPECT_FALSE(Repository::RestoreGameState("missing", "Arena"));
    zub::Settings::Close(); // another device
    EXPECT_FALSE(Repository::RestoreGameState("secret", "Arena"));

    for (const std::string& text : {std::string(), std::string("short"), std::string(100000, 'x') + "y"})
        EXPECT_EQ(Repository::Unzip(Repository::Zip(text)), text);
    const std::string packed = Repository::Zip("something");
    // Nothing at all, text of another kind and data that lacks its last three bytes have to be
    // reported, not unpacked in part.
    for (const std::string& wrong :
         {std::string(), std::string("no gzip"), packed.substr(0, packed.size() - 3)})
        EXPECT_THROW(Repository::Unzip(wrong), zub::FormatError);
}

TEST_F(SavedGames, AreForgottenAfterTwoDays) {
    Files().Write("gamestates/game_old", "");
    Files().Write("gamestates/game_new", "");
    const auto now = std::filesystem::file_time_type::clock::now();
    // The age is taken from the time of the last write: 50 hours are more than two days, 10 are
    // not.
    std::filesystem::last_write_time(Files().PathOf("gamestates/game_old"), now - std::chrono::hours(50));
    std::filesystem::last_write_time(Files().PathOf("gamestates/game_new"), now - std::chrono::hours(10));
    Repository::ValidateStates();
    EXPECT_THAT(Files().List("gamestates", "*"), ElementsAre("game_new"));
}
