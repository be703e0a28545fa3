// Makes all pictures and sounds of the game from the recipes in resources/, as bundles.

#include "BundleBuilder.h"
#include "CardRecords.h"
#include "Catalogue.h"
#include "foundation/Errors.h"
#include "Pictures.h"
#include "Sounds.h"

#include <algorithm>
#include <chrono>
#include <fmt/format.h>
#include <fstream>
#include <iterator>
#include <map>

namespace {

using namespace art_build;
namespace fs = std::filesystem;

// Binary, so that the bytes, line ends included, are the same on every platform.
std::string readText(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw zub::Error("Cannot read " + path.string());
    return {std::istreambuf_iterator<char>(file), {}};
}

// The painters' own sources: when they change, every asset may come out differently.
std::string stampOfProgram(const fs::path& source) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(source / "tools/quelt-art"))
        files.push_back(entry.path());
    // The folder lists its files in no fixed order; unsorted, the same sources could give
    // different stamps.
    std::sort(files.begin(), files.end());
    std::string all;
    for (const fs::path& file : files) all += readText(file);
    return StampOf(all);
}

std::string readTexts(const fs::path& folder) {
    std::string all;
    // The walk also meets the subfolders themselves, which have no text to read.
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) all += readText(entry.path());
    return all;
}

void add(std::vector<BundlePlan>& plans, std::vector<BundlePlan> more) {
    std::move(more.begin(), more.end(), std::back_inserter(plans));
}

// Gathers every plan before run() builds the first bundle, so a resource file that can't be opened
// ends the program before BuildBundles is called.
std::vector<BundlePlan> planAll(const fs::path& source, const fs::path& icons, const fs::path& cardTable) {
    const fs::path resources = source / "resources";
    const std::string style = readText(resources / "art/style.json"), iconText = readText(icons);
    const Studio studio{std::make_shared<ArtStyle>(style, iconText), StampOf(style)};
    // Read once for both the pictures and the sounds of the cards.
    const auto cards = ReadCards(readText(cardTable));

    std::vector<BundlePlan> plans = CardBundles(studio, cards);
    plans.push_back(BackgroundBundle(studio));
    add(plans,
        CosmeticBundles(studio, readText(resources / "Avatars.txt"), readText(resources / "Playmats.txt")));
    add(plans, PartBundles(studio, readText(resources / "art/parts.json")));
    add(plans, BoardBundles(studio));
    add(plans, SceneryBundles(studio, readTexts(resources / "scenes") + readTexts(resources / "templates")));
    add(plans, SoundBundles(readText(resources / "sound/sounds.json"), cards));
    add(plans, MusicBundles(readText(resources / "sound/playlists.json"), resources / "sound/music"));
    return plans;
}

int run(const std::map<std::string, std::string>& options) {
    const auto start = std::chrono::steady_clock::now();
    const fs::path source = options.at("--source"), out = options.at("--out");
    std::vector<BundlePlan> plans = planAll(source, options.at("--icons"), options.at("--cards"));
    const BuildResult result = BuildBundles(plans, out, stampOfProgram(source));
    // Runs even when bundles failed; the failures are told afterwards and make the exit code 1.
    WriteCatalogues(out);
    for (const std::string& failure : result.Failures) fmt::print(stderr, "{}\n", failure);
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    fmt::print("Art and sound: {} made, {} kept, {:.1f} s\n", result.Made, result.Kept, time.count());
    return result.Failures.empty() ? 0 : 1;
}

} // namespace

// Options come in pairs of name and value. A last name without a value is dropped, a repeated one
// keeps its last value, and a name that isn't asked for is ignored. Returns 2 for a missing
// option, 1 for an error or a failed bundle, else 0.
int main(int count, char** arguments) {
    std::map<std::string, std::string> options;
    for (int i = 1; i + 1 < count; i += 2) options[arguments[i]] = arguments[i + 1];
    // run() reads these with at(), so all four have to be there by then.
    for (const char* needed : {"--source", "--icons", "--cards", "--out"}) {
        if (options.contains(needed)) continue;
        fmt::print(stderr, "Usage: quelt-art --source FOLDER --icons FILE --cards FILE --out FOLDER\n");
        return 2;
    }
    try {
        return run(options);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
