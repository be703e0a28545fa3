// Kills games against the computer at random moments and goes on with them. See docs/tools.md.

#include "cards/XmlLoaders.h"
#include "foundation/Logging.h"
#include "KilledGame.h"

#include <atomic>
#include <fmt/core.h>
#include <iostream>
#include <new>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr const char* usage = "quelt-resume [GAMES [FIRST-SEED [PROCESSES]]]\n";

// What all processes add up together.
struct Totals {
    std::atomic<int> Next = 0, Games = 0, Problems = 0, Kills = 0, HalfWritten = 0, UnseenMoves = 0,
                     CutMoves = 0;
};

void work(Totals& totals, int games, int firstSeed, const QueltServerCore::CardLibrary& library,
          const std::filesystem::path& folder) {
    for (int game; (game = totals.Next++) < games;) {
        const int seed = firstSeed + game;
        KilledGame killed(seed, library, folder / std::to_string(seed));
        const std::string problem = killed.Play();
        if (!problem.empty()) {
            ++totals.Problems;
            std::cout << problem + "\n" << std::flush;
        }
        const KilledGame::Counts& counts = killed.Counted();
        ++totals.Games;
        totals.Kills += counts.Kills;
        totals.HalfWritten += counts.HalfWritten;
        totals.UnseenMoves += counts.UnseenMoves;
        totals.CutMoves += counts.CutMoves;
    }
}

} // namespace

int main(int argc, char** argv) {
    int numbers[] = {20, 1, 2};
    for (int i = 1; i < argc; ++i)
        if (i > 3 || (numbers[i - 1] = std::atoi(argv[i])) < 1) {
            std::cerr << usage;
            return 2;
        }
    const auto [games, firstSeed, processes] = numbers;
    zub::LogConsole::PrintToStandardError();
    zub::LogConsole::PrintFrom(zub::LogLevel::Error);

    void* memory = mmap(nullptr, sizeof(Totals), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED) return 2;
    Totals& totals = *new (memory) Totals;
    const QueltServerCore::CardLibrary library(std::make_shared<QueltServerCore::OrvelXmlLoader>());
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / fmt::format("quelt-resume-{}", getpid());
    for (int i = 0; i < processes; ++i)
        if (fork() == 0) {
            work(totals, games, firstSeed, library, folder);
            _exit(0);
        }
    while (wait(nullptr) > 0) {
    }

    std::cout << fmt::format(
        "{} games, {} kills: {} within the writing of a file, {} between saving and showing "
        "a move, {} more with that move then cut off\n{} problems\n",
        totals.Games.load(), totals.Kills.load(), totals.HalfWritten.load(), totals.UnseenMoves.load(),
        totals.CutMoves.load(), totals.Problems.load());
    if (totals.Problems == 0) std::filesystem::remove_all(folder);
    return totals.Problems == 0 && totals.Games == games ? 0 : 1;
}
