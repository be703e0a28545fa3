// Plays the stories in this folder. Each is a scenario as quelt-replay plays it, with the small cards in
// cards/, and its moves told in words.
#include "Story.h"

#include "cards/XmlLoaders.h"
#include "engine/StateSnapshot.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>

using namespace QueltServerCore;
using Json = nlohmann::ordered_json;

namespace {

const std::filesystem::path folder = QUELT_SOURCE_DIR "/tests/scenarios";

// The resources are declared before the cards that are read from them, so they are made first and
// destroyed last. The small cards' folder is put ahead of the usual ones.
const CardLibrary& library() {
    static const platform::TextResources resources = [] {
        std::vector<std::filesystem::path> folders = platform::Folders::Resources();
        folders.insert(folders.begin(), folder / "cards");
        return platform::TextResources(folders);
    }();
    static const CardLibrary cards(std::make_shared<OrvelXmlLoader>(resources));
    return cards;
}

// A directory is listed in no particular order, so the names are sorted to keep the order of the
// tests the same everywhere.
std::vector<std::string> stories() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".json") names.push_back(file.path().stem());
    std::ranges::sort(names);
    return names;
}

class StoryTest : public testing::TestWithParam<std::string> {
protected:
    // Plays the moves from one on, and compares everything that happens with the first time.
    void Repeat(const Scenario& game, std::size_t first) {
        // The scenario goes through JSON and back, so this also shows that a story survives being
        // written down. The same is done with each move below, and its sender is then set by hand.
        const Scenario copy = Scenario::FromJson(game.ToJson());
        GameContext context = copy.Begun(library());
        for (std::size_t i = first; i < played_.size(); ++i) {
            std::shared_ptr<GameMove> move = GameMove::Deserialize(GameMove::Serialize(*copy.Moves[i]));
            move->SenderIdx = copy.Moves[i]->SenderIdx;
            ASSERT_EQ(PlayAndDescribe(context, *move).dump(1), played_[i].dump(1))
                << "move " << i + 1 << " when played from move " << first + 1 << " on";
        }
    }

    // What each move brought about, at the same index as the move in the story's list. Repeat
    // relies on that.
    std::vector<Json> played_;
};

TEST_P(StoryTest, HappensAsTold) {
    std::ifstream file(folder / (GetParam() + ".json"));
    const Json text = Json::parse(file);
    Scenario story = Scenario::FromJson(text.dump());
    GameContext game = story.Begun(library());
    // The index of the next move, with the state just before it.
    std::vector<std::pair<std::size_t, std::string>> snapshots;
    for (const Json& line : text.at("story")) {
        const StoryStep step(line);
        // This comes before the move is added, so played_.size() is the index of the move about to
        // be played. A snapshot taken after three moves is stored with 3.
        if (!game.State.GameEnded() && StateSnapshotExtensions::IsComplete(game.State))
            snapshots.emplace_back(played_.size(),
                                   StateSnapshotExtensions::ToSnapshot(game.State, 0).ToJson());
        // The move is found in the position before it is played, because the words mean cards and
        // effects that are there now.
        story.Moves.push_back(step.FindMove(game));
        played_.push_back(PlayAndDescribe(game, *story.Moves.back()));
        ASSERT_EQ(step.Differences(played_.back(), story), "") << "after " << step.Name;
    }

    // The whole story is played again from the start, then once from each snapshot to the end. A
    // snapshot with index 3 repeats moves 3 and later, and each must bring the same as the first
    // time.
    Repeat(story, 0);
    story.Start = Scenario::Begin::StartSnapshotGame;
    for (const auto& [move, snapshot] : snapshots) {
        story.Snapshot = snapshot;
        Repeat(story, move);
    }
}

// The name of the story's file becomes the name of its test, so it may hold only what a test name
// allows.
INSTANTIATE_TEST_SUITE_P(Stories, StoryTest, testing::ValuesIn(stories()),
                         [](const auto& info) { return info.param; });

} // namespace
