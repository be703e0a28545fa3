#include "foundation/Errors.h"
#include "quelt-art/BundleBuilder.h"
#include "quelt-art/Score.h"
#include "quelt-art/Synth.h"

#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

using namespace art_build;
namespace fs = std::filesystem;

namespace {

std::string textOf(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

const fs::path Sounds = fs::path(QUELT_SOURCE_DIR) / "resources/sound";

class Bundles : public testing::Test {
protected:
    void SetUp() override {
        folder = fs::temp_directory_path() / ("quelt-art-" + std::to_string(::getpid()));
        fs::remove_all(folder);
    }
    void TearDown() override { fs::remove_all(folder); }

    Asset asset(const std::string& name, const std::string& inputs) {
        return {name, inputs, [this, inputs] {
                    ++made;
                    if (inputs == "broken") throw std::runtime_error("no ink");
                    return Bytes(inputs.begin(), inputs.end());
                }};
    }

    fs::path folder;
    std::atomic<int> made = 0;
};

} // namespace

TEST_F(Bundles, OnlyWhatChangedIsMadeAgain) {
    std::vector<BundlePlan> plans{{"one", {asset("a.txt", "1"), asset("b.txt", "2")}},
                                  {"deep/two", {asset("c.png", "3")}}};
    EXPECT_EQ(BuildBundles(plans, folder, "p").Made, 3);
    const std::string before = textOf(folder / "one.assetbundle");
    EXPECT_EQ(BuildBundles(plans, folder, "p").Made, 0);

    plans[0].Assets[1] = asset("b.txt", "changed");
    const BuildResult result = BuildBundles(plans, folder, "p");
    EXPECT_EQ(result.Made, 1);
    EXPECT_EQ(result.Kept, 2);

    // Back to the first state: the same bytes, whatever way led there.
    plans[0].Assets[1] = asset("b.txt", "2");
    BuildBundles(plans, folder, "p");
    EXPECT_EQ(textOf(folder / "one.assetbundle"), before);

    EXPECT_EQ(BuildBundles(plans, folder, "new program").Made, 3);
}

TEST_F(Bundles, AFailureLeavesTheOtherBundlesWhole) {
    const BuildResult result = BuildBundles(
        {{"bad", {asset("a.txt", "1"), asset("b.txt", "broken")}}, {"good", {asset("c.txt", "3")}}}, folder,
        "p");
    ASSERT_EQ(result.Failures.size(), 1u);
    EXPECT_EQ(result.Failures[0], "bad: b.txt: no ink");
    EXPECT_FALSE(fs::exists(folder / "bad.assetbundle"));
    EXPECT_TRUE(fs::exists(folder / "good.assetbundle"));
}

TEST(Music, ScoresBecomeNotes) {
    const std::string head = "tempo 60\nbeats 2\npart a program 1\nsection s\nchords c3 e3 | d3 f3 |\n";
    const Bytes midi = MidiOf(head + "a melody f#4/2 | bb4 . |\nplay s\n");
    const auto has = [&midi](std::initializer_list<std::uint8_t> bytes) {
        return std::search(midi.begin(), midi.end(), bytes.begin(), bytes.end()) != midi.end();
    };
    EXPECT_TRUE(has({0x90, 66}));
    EXPECT_TRUE(has({0x90, 70}));
    for (const char* wrong :
         {"a melody c4 | c4 |\nplay s", "a melody c4/2 |\nplay s", "a melody h4/2 | c4/2\nplay s",
          "a hold 3\nplay s", "b hold 1\nplay s", "play t", "a hold 1"})
        EXPECT_THROW(MidiOf(head + wrong), zub::FormatError) << wrong;
}

TEST(Music, EveryPieceOfThePlayListsCanBePlayed) {
    for (const auto& list : nlohmann::json::parse(textOf(Sounds / "playlists.json"))) {
        for (const std::string title : list) {
            const std::string score = textOf(Sounds / "music" / (title + ".score"));
            EXPECT_NO_THROW(EXPECT_GT(MidiOf(score).size(), 300u)) << title;
        }
    }
}

TEST(SoundRecipes, AreShortAndNeitherSilentNorCut) {
    const auto recipes = nlohmann::json::parse(textOf(Sounds / "sounds.json")).at("sounds");
    for (const auto& [name, recipe] : recipes.items()) {
        const Sound sound = ReadSound(recipe);
        const Bytes wav = WavOf(sound);
        const auto* samples = reinterpret_cast<const std::int16_t*>(wav.data() + 44);
        const std::size_t count = (wav.size() - 44) / 2;
        int peak = 0;
        double sum = 0;
        for (std::size_t i = 0; i < count; ++i) {
            peak = std::max(peak, std::abs(static_cast<int>(samples[i])));
            sum += samples[i];
        }
        EXPECT_NEAR(peak / 32767.0, sound.Peak, 0.01) << name;
        // Only what is heard all the time may take longer.
        const double longest = name == "opponent_ambience" ? 6 : 3.5;
        EXPECT_LT(static_cast<double>(count) / 44100, longest) << name;
        EXPECT_LT(std::abs(sum / static_cast<double>(count)), 300) << name << " is off its middle";
        EXPECT_LT(std::abs(samples[count - 1]), 60) << name << " ends with a click";
    }
}
