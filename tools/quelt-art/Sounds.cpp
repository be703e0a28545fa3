/*
 * Plans the bundles of sounds and music. Both public functions parse a JSON list and make assets
 * that hold a name, the text they come from and a closure that makes the bytes. Recipes become WAV
 * files and scores MIDI files, so a fault inside a recipe or score shows when its closure runs,
 * not while planning.
 */
#include "Sounds.h"

#include "Catalogue.h"
#include "foundation/Errors.h"
#include "Score.h"
#include "Synth.h"

#include <cmath>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>

namespace art_build {

namespace {

using nlohmann::json;

json parse(std::string_view text, const char* what) {
    try {
        return json::parse(text);
    } catch (const json::exception& error) {
        throw zub::FormatError(std::string(what) + " cannot be read: " + error.what());
    }
}

Asset soundAsset(const std::string& name, const json& recipe) {
    return {name + ".wav", recipe.dump(), [recipe] { return WavOf(ReadSound(recipe)); }};
}

// The card's voice with notes of its own: the hash of its id chooses three steps of the alignment's scale.
json cardRecipe(const json& voices, const FaceRecord& card) {
    const json& voice = voices.contains(card.Alignment) ? voices.at(card.Alignment) : voices.at("neutral");
    const bool champion = card.Offense || card.Defense;
    // A copy, so the notes added below stay out of the voice that other cards share.
    json sound = voice.at(champion ? "champion" : "event");
    const json& scale = voice.at("scale");
    std::uint32_t hash = HashOf(card.Id);
    double at = 0;
    for (int i = 0; i < 3; ++i) {
        json note = voice.at("note");
        // The remainder picks the step, and dividing by 7 gives the next pick a new number. With
        // seven steps, a hash of 100 picks 2, then 14 picks 0, then 2 picks 2.
        note["pitch"] = scale.at(hash % scale.size());
        note["at"] = at;
        sound["layers"].push_back(note);
        hash /= 7;
        at += voice.at("step").get<double>();
    }
    return sound;
}

std::string readFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw zub::Error("Cannot read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

} // namespace

std::vector<BundlePlan> SoundBundles(std::string_view recipes, const std::vector<FaceRecord>& cards) {
    const json file = parse(recipes, "The list of sounds");
    BundlePlan sounds{"sounds", {}}, cardSounds{"cardssound", {}};
    // Also covers cardRecipe, whose lookups throw when a voice lacks an entry.
    try {
        for (const auto& [name, recipe] : file.at("sounds").items())
            sounds.Assets.push_back(soundAsset(name, recipe));
        for (const auto& card : cards)
            cardSounds.Assets.push_back(soundAsset(card.Id, cardRecipe(file.at("cards"), card)));
    } catch (const json::exception& error) {
        throw zub::FormatError(std::string("The list of sounds lacks something: ") + error.what());
    }
    return {std::move(sounds), std::move(cardSounds)};
}

std::vector<BundlePlan> MusicBundles(std::string_view playLists, const std::filesystem::path& scores) {
    const json lists = parse(playLists, "The list of music");
    std::vector<BundlePlan> bundles;
    for (const auto& [name, pieces] : lists.items()) {
        BundlePlan bundle{HostedName("music3", "music_" + name), {}};
        for (const json& piece : pieces) {
            // Scores are read while planning, so a file that cannot be opened stops it here. The
            // closure keeps its own copy of the text.
            const std::string title = piece.get<std::string>(), score = readFile(scores / (title + ".score"));
            bundle.Assets.push_back({title + ".mid", score, [score] { return MidiOf(score); }});
        }
        bundles.push_back(std::move(bundle));
    }
    return bundles;
}

} // namespace art_build
