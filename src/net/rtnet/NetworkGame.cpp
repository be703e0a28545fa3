/*
 * Turns a game as the server lists it into an entry seen from the signed-in player's side. The
 * constructor finds out which of the two players he is and derives from that whose turn it is and
 * whether he won; Status and the sanity getters read these results. They are not renewed when the
 * login changes, whereas VsText and PlayerIdx ask for the login's name at each call.
 */
#include "net/rtnet/NetworkGame.h"

#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "net/rtnet/OnlineGameItem.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

NetworkGamePlayer playerOf(const std::string& name, const std::string& avatar) {
    return {name, avatar.empty() ? "Follower" : avatar};
}

// The item holds ids as texts, so the user's number becomes one before it is compared.
int indexOfMe(const OnlineGameItem& item) {
    const std::string myId = std::to_string(LoginInfo::Instance()->UserId());
    if (item.P1Id == myId) return 1;
    if (item.P2Id == myId) return 2;
    throw zub::Error("Unable to find myself");
}

} // namespace

bool NetworkGameBase::NeedAction() const {
    const NetworkGameStatus status = Status();
    return status == NetworkGameStatus::Challengee || status == NetworkGameStatus::YourTurn;
}

// Any name but the first player's gives 2, without a check against the second.
int NetworkGameBase::PlayerIdx() const {
    return LoginInfo::Instance()->Username() == Players[0].Name ? 1 : 2;
}

NetworkGameBase::Values NetworkGameBase::parsejson(std::string_view text) {
    Values values;
    // An empty text is not valid JSON, so it must not reach the parser.
    if (text.empty()) return values;
    const nlohmann::ordered_json json = zub::ObjectExtensions::ParseJson(text);
    for (const auto& [name, value] : json.items()) zub::TypeOf<std::string>().FromJson(&values[name], value);
    return values;
}

// Members are initialized in the order of their declaration: MyIdx must stay declared before
// IsMyTurn and IsMyWin, which compare with it. With MyIdx 2 and CurrentPlayerIdx 2 it is his turn.
NetworkGame::NetworkGame(const OnlineGameItem& item)
    : ClientData(parsejson(item.ClientData)), IsEnded(item.EndReason != "InProgress"), MyIdx(indexOfMe(item)),
      IsMyTurn(MyIdx == item.CurrentPlayerIdx), IsMyWin(MyIdx == item.WinnerIdx), Token(item.RowVersion) {
    Players = {playerOf(item.P1, item.P1Avatar), playerOf(item.P2, item.P2Avatar)};
    Id = item.GameId;
    SecondsAgo = item.Ago;
}

NetworkGameStatus NetworkGame::Status() const {
    if (IsEnded) return IsMyWin ? NetworkGameStatus::Won : NetworkGameStatus::Lost;
    return IsMyTurn ? NetworkGameStatus::YourTurn : NetworkGameStatus::WaitTurn;
}

std::string NetworkGame::VsText() const {
    const bool isSecondMe = Players[1].Name == LoginInfo::Instance()->Username();
    return "vs\n" + Players[isSecondMe ? 0 : 1].Name;
}

std::string NetworkGame::Description() const {
    return Players[0].Name + " vs " + Players[1].Name;
}

int NetworkGame::GetSanityByIndex(int index) const {
    const auto found = ClientData.find(zub::Format("P{0}Sanity", index));
    return found == ClientData.end() ? 50 : zub::ParseInt(found->second);
}

int NetworkGame::PlayerSanityInt() const {
    return GetSanityByIndex(MyIdx);
}
int NetworkGame::OpponentSanityInt() const {
    // The other one of 1 and 2: 3 - 1 = 2 and 3 - 2 = 1.
    return GetSanityByIndex(3 - MyIdx);
}
std::string NetworkGame::PlayerSanity() const {
    return std::to_string(PlayerSanityInt());
}
std::string NetworkGame::OpponentSanity() const {
    return std::to_string(OpponentSanityInt());
}

} // namespace quelt
