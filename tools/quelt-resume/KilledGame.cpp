/*
 * Plays one game in child processes that are killed at random moments, and compares what they tell
 * with the same moves played in this process. Each round of Play runs a child, checks its lines
 * and then looks at the files it left. The moves seen so far and the flags for begun and over pass
 * from round to round, so the check has to come before the files are inspected. The seed settles
 * the random choices, but not how far a child gets before the signal.
 */
#include "KilledGame.h"

#include "cards/DeckStruct.h"
#include "Player.h"

#include <algorithm>
#include <csignal>
#include <fmt/core.h>
#include <fstream>
#include <limits>
#include <nlohmann/json.hpp>
#include <poll.h>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

using namespace QueltServerCore;

namespace {

constexpr int patience = 120000; // milliseconds; a game that takes longer stands still

int countOf(std::string_view word, std::string_view text) {
    int count = 0;
    for (std::size_t at = 0; (at = text.find(word, at)) != text.npos; ++at) ++count;
    return count;
}

// A kill can cut the last line short, so everything behind the last line break is dropped: "at
// 1\nsav" gives only "at 1". Without a line break the result is empty.
std::vector<std::string> wholeLines(const std::string& text) {
    std::vector<std::string> lines;
    std::istringstream stream(text.substr(0, text.rfind('\n') + 1));
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    return lines;
}

// The rest of the line behind the word; none when it begins with another one.
std::optional<std::string> after(const char* word, const std::string& line) {
    const std::string start = std::string(word) + " ";
    return line.starts_with(start) ? std::optional(line.substr(start.size())) : std::nullopt;
}

} // namespace

// The decks are drawn from the seeded generator, so a seed brings the same two decks again while
// the list of decks is the same. Both players may get the same one. The library is held by
// reference and must outlive this object.
KilledGame::KilledGame(int seed, const CardLibrary& library, std::filesystem::path folder)
    : library_(library), folder_(std::move(folder)), random_(static_cast<unsigned>(seed)) {
    const auto decks = QueltCampaignCore::ComputerDecks(*library.Loader);
    const auto deck = [&] {
        return std::make_shared<const DeckOptions>(
            decks[static_cast<std::size_t>(pick(static_cast<int>(decks.size())))].GetDeck().Source());
    };
    start_.Seed = seed;
    start_.GameType = GameType::AI;
    start_.Players = {{.Name = "Player", .Deck = deck()}, {.Name = "Ai", .IsAi = true, .Deck = deck()}};
}

// With kills at 2, the starts 0 and 1 get a random moment and start 2 runs until it ends by
// itself. The folder is removed only on success; after a problem it stays as it was left.
std::string KilledGame::Play() {
    std::filesystem::create_directories(folder_);
    const int kills = 1 + pick(6);
    for (int attempt = 0; !isOver_ || attempt <= kills; ++attempt) {
        const Moment never{std::numeric_limits<int>::max(), 0};
        const std::vector<std::string> lines = runUntil(attempt < kills ? pickMoment() : never, attempt);
        if (const std::string problem = check(lines); !problem.empty())
            return fmt::format("seed {}, start {}: {}", start_.Seed, attempt + 1, problem);
        if (attempt >= kills && !isOver_) return fmt::format("seed {}: the game does not end", start_.Seed);
        // Once the game is over, a start that finds no saved game has nothing more to show.
        if (isOver_ && std::ranges::find(lines, "none") != lines.end()) break;
        inspectFiles();
    }
    std::filesystem::remove_all(folder_);
    return {};
}

// One time in four the kill comes less than 150 milliseconds after the start, otherwise less than
// 6 milliseconds after one of the moves 1 to 40.
KilledGame::Moment KilledGame::pickMoment() {
    // Some kills meet the start and the loading, the others the play.
    return pick(4) == 0 ? Moment{0, pick(150000)} : Moment{1 + pick(40), pick(6000)};
}

std::vector<std::string> KilledGame::runUntil(Moment moment, int attempt) {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        PlaySavedGame(folder_, start_, !hasBegun_, attempt, ends[1]);
        // Leaves without the exit handlers and the buffered output that the child has copied from
        // its parent.
        _exit(0);
    }
    // The reading below ends only when no process holds the writing end, so the parent must give
    // up its own.
    close(ends[1]);
    std::string told;
    bool isKilled = false;
    while (true) {
        // The line break in the word ties the match to the start of a line. After the kill the
        // loop reads on, so that what the child told before it died still counts.
        if (!isKilled && countOf("\nseen ", told) >= moment.Moves) {
            usleep(static_cast<useconds_t>(moment.Microseconds));
            kill(child, SIGKILL);
            isKilled = true;
        }
        pollfd ready{ends[0], POLLIN, 0};
        if (poll(&ready, 1, patience) == 0) kill(child, SIGKILL);
        char buffer[4096];
        const ssize_t size = read(ends[0], buffer, sizeof buffer);
        if (size <= 0) break;
        told.append(buffer, static_cast<std::size_t>(size));
    }
    close(ends[0]);
    int status = 0;
    // The child is reaped only here, so its process number can't pass to another process while the
    // loop may still send signals to it.
    waitpid(child, &status, 0);
    // A child that had already exited when the signal came is not counted.
    counts_.Kills += WIFSIGNALED(status);
    return wholeLines(told);
}

// The "saved" lines list the moves that a start has found, and "at" closes the list with the state
// they lead to. After that, "seen" adds a move and "over" gives the final state. A start that was
// killed before it told anything passes.
std::string KilledGame::check(const std::vector<std::string>& lines) {
    std::vector<std::string> moves;
    for (const std::string& line : lines) {
        if (line == "none") return isOver_ ? "" : "the saved game is gone";
        if (const auto problem = after("error", line)) return *problem;
        if (const auto move = after("saved", line)) moves.push_back(*move);
        if (const auto state = after("at", line)) {
            // What was seen must be the beginning of what was saved. The sizes are compared first
            // because std::equal would otherwise read past the end of the shorter list.
            if (moves.size() < seen_.size() || !std::equal(seen_.begin(), seen_.end(), moves.begin()))
                return fmt::format("{} moves were seen, {} are there", seen_.size(), moves.size());
            // More moves than were seen is no error: a kill can fall between saving a move and
            // showing it. With a and b seen and a, b and c saved, c counts as seen from here on.
            counts_.UnseenMoves += moves.size() > seen_.size();
            seen_ = moves;
            hasBegun_ = true;
            if (*state != stateAfter(seen_))
                return fmt::format("after {} moves it goes on elsewhere", seen_.size());
        }
        if (const auto move = after("seen", line)) seen_.push_back(*move);
        if (const auto state = after("over", line)) {
            isOver_ = true;
            if (*state != stateAfter(seen_)) return "it ends in another way than without a kill";
        }
    }
    return {};
}

// Plays all the moves again from the beginning, without any saved file, so the result is
// independent of what the kills did.
std::string KilledGame::stateAfter(const std::vector<std::string>& moves) const {
    GameContext game = start_.Begun(library_);
    for (const std::string& record : moves) {
        game = GameMove::Deserialize(record)->ProcessMove(game);
        game.ClearActions();
    }
    return Fingerprint(game.State);
}

// Looks at what the kill has left, and sometimes makes a move that nobody has seen look as after a power cut.
void KilledGame::inspectFiles() {
    const std::filesystem::path states = folder_ / "gamestates";
    // A kill may come before the folder exists; with the error code the loop then has no entries
    // instead of throwing.
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(states, missing))
        counts_.HalfWritten += entry.path().string().ends_with('~');

    const std::filesystem::path file = states / "game_lastvsaigame";
    std::ostringstream content;
    content << std::ifstream(file).rdbuf();
    const std::string text = content.str();
    const auto moves = static_cast<std::size_t>(std::ranges::count(text, '|'));
    // A file that can't be read gives no text and ends here too. Going on needs more bars than
    // seen moves, so the search below finds at least one.
    if (moves <= seen_.size() || pick(2) == 0) return;
    const std::size_t last = text.rfind('|');
    const int length = static_cast<int>(text.size() - last);
    // Cuts at the last bar or somewhere behind it, and at least one byte goes. With the bar at 100
    // and a size of 120, the new size lies between 100 and 119.
    std::filesystem::resize_file(file, last + static_cast<std::size_t>(pick(length)));
    ++counts_.CutMoves;
}
