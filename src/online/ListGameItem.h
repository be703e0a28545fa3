#pragma once

#include "client/OnlineGameType.h"
#include "foundation/DateTime.h"
#include "foundation/Members.h"

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>

namespace quelt {

// Where a game stands for the player.
enum class GamesListStatus : int { ActionNeeded, OnHold, Completed };

// A game, draft, place in a queue or challenge, seen by the signed-in player: only one of the four numbers is
// set.
class ListGameItem : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Throws when the type of the game is missing or is not one that is listed.
    explicit ListGameItem(const nlohmann::ordered_json& item);

    int GameId = 0;
    int DraftId = 0;
    int QueueId = 0;
    int ChallengeId = 0;
    std::string OppName;
    OnlineGameType GameType = OnlineGameType::none;
    // A name of GameTiming.
    std::string Timing;
    // The player has to act.
    bool ActionNeeded = false;
    bool Won = false;
    bool DisplayLostGame = false;
    bool TournamentGame = false;
    std::optional<int> MyHealth;
    std::optional<int> OppHealth;
    bool IsArena = false;
    // The beginning of all times when it can't be read.
    zub::DateTime lastUpdate;

    bool IsGame() const { return GameId > 0; }
    bool IsDraft() const { return DraftId > 0; }
    bool IsQueue() const { return QueueId > 0; }
    bool IsChallenge() const { return ChallengeId > 0; }

private:
    void ReadChallenge(const nlohmann::ordered_json& item);
    void ReadHealth(const nlohmann::ordered_json& item);
};

} // namespace quelt
