#pragma once

#include <functional>
#include <optional>

namespace quelt {

// A game or a draft against another player, by its number. Where only the number is known, as from a
// notification, it is both.
struct OnlineMatch {
    std::optional<int> GameId = {};
    std::optional<int> DraftId = {};

    static OnlineMatch Game(int id) { return {.GameId = id}; }
    static OnlineMatch Draft(int id) { return {.DraftId = id}; }
    static OnlineMatch Either(int id) { return {id, id}; }

    bool MayBe(const OnlineMatch& other) const;
    // Its board is there.
    bool IsOnBoard() const;
};

// Answers what is being opened: the one match that the player is being led to, from the first question to the
// server until the board is there. Whoever opens a match asks here first, so a second click, a notification
// and the hub never open it twice. A board that loads its own match anew need not ask.
class MatchOnItsWay {
public:
    static bool Is(const OnlineMatch& match);
    static bool IsAny();
    // On its way, or there.
    static bool IsOpen(const OnlineMatch& match) { return Is(match) || match.IsOnBoard(); }
    // `push` opens a screen on the way there: the one that waits for the server, and then the board.
    static void Lead(const OnlineMatch& match, const std::function<void()>& push);

private:
    static inline OnlineMatch match_;
    // What was pushed for it last; anything else that is opened ends its way.
    static inline std::optional<int> push_;
};

} // namespace quelt
