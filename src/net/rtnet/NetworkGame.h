#pragma once

#include "net/records/PlayerProfile.h"

#include <array>
#include <map>
#include <string>
#include <string_view>

namespace quelt {

class OnlineGameItem;

enum class NetworkGameStatus : int { Challengee, YourTurn, WaitTurn, Challenger, Won, Lost, Rejected };

struct NetworkGamePlayer {
    std::string Name;
    std::string Avatar;
    PlayerProfile UserData = {};
};

struct NetworkGameCustomField {
    int p1sanity = 0;
    int p2sanity = 0;
};

// An entry of a list of games, as the signed-in player sees it.
class NetworkGameBase {
public:
    using Values = std::map<std::string, std::string, std::less<>>;

    virtual ~NetworkGameBase() = default;
    virtual NetworkGameStatus Status() const = 0;
    virtual std::string VsText() const = 0;
    virtual std::string PlayerSanity() const { return {}; }
    virtual std::string OpponentSanity() const { return {}; }
    virtual int PlayerSanityInt() const { return 0; }
    virtual int OpponentSanityInt() const { return 0; }

    // It waits for the player.
    bool NeedAction() const;
    // 1 or 2.
    int PlayerIdx() const;
    // The members of a JSON object as texts.
    static Values parsejson(std::string_view text);

    NetworkGamePlayer InputPlayer;
    std::array<NetworkGamePlayer, 2> Players;
    int Id = 0;
    int SecondsAgo = 0;
};

class NetworkGame : public NetworkGameBase {
public:
    // Throws when the signed-in player is neither of the two.
    explicit NetworkGame(const OnlineGameItem& item);

    NetworkGameStatus Status() const override;
    std::string VsText() const override;
    std::string PlayerSanity() const override;
    std::string OpponentSanity() const override;
    int PlayerSanityInt() const override;
    int OpponentSanityInt() const override;
    std::string Description() const;
    // What the game's last move told about that player; 50 when it told nothing.
    int GetSanityByIndex(int index) const;

    std::string RoomName;
    Values ClientData;
    Values MmData;
    bool IsEnded = false;
    // 1 or 2.
    int MyIdx = 0;
    bool IsMyTurn = false;
    bool IsMyWin = false;
    std::string Token;
};

} // namespace quelt
