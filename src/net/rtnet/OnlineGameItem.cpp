/*
 * Builds a game's record from the server's JSON, member by member, and adds the address at which
 * the game can be followed over its websocket. A missing text or number becomes an empty value,
 * but a missing deck stops the construction. OfReply runs the constructor on the nested game
 * first, then fills in what lies beside it in the reply or comes from the configuration and the
 * login.
 */
#include "net/rtnet/OnlineGameItem.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "foundation/ObjectExtensions.h"
#include "platform/core/WebForm.h"

#include <nlohmann/json.hpp>

namespace quelt {

using Json = nlohmann::ordered_json;

zub::EnumNames NamesOf(GameTiming) {
    static constexpr zub::EnumName names[] = {{"RealTime", 0}, {"Async", 1}};
    return names;
}

namespace {

// The member's value, or the type's empty one when it is missing.
template <class T>
T read(const Json& object, const char* member) {
    T value{};
    if (const auto found = object.find(member); found != object.end())
        zub::TypeOf<T>().FromJson(&value, *found);
    return value;
}

template <class Enum>
Enum readEnum(const Json& object, const char* member) {
    // A missing member reaches ToEnum as an empty text.
    return zub::ObjectExtensions::ToEnum<Enum>(read<std::string>(object, member));
}

std::string readDeck(const Json& game, const char* member) {
    std::string deck = read<std::string>(game, member);
    // A missing deck and an empty one both arrive as an empty text, so both are refused.
    if (deck.empty()) throw zub::FormatError("The game has no \"" + std::string(member) + "\"");
    return deck;
}

} // namespace

// currentplayeridx is read twice, first as a text to see whether it is empty, then as a number:
// "2" gives 2, while "" or a missing member leaves CurrentPlayerIdx at its default.
OnlineGameItem::OnlineGameItem(const Json& game)
    : GameId(read<int>(game, "gameid")), Timing(readEnum<GameTiming>(game, "timing")),
      GameType(readEnum<OnlineGameType>(game, "gametype")), P1(read<std::string>(game, "player1name")),
      P2(read<std::string>(game, "player2name")),
      P1Avatar(UserProfile::ParseAvatar(read<std::string>(game, "player1avatar"))),
      P2Avatar(UserProfile::ParseAvatar(read<std::string>(game, "player2avatar"))),
      P1Playmat(UserProfile::ParsePlaymat(read<std::string>(game, "player1playmat"))),
      P2Playmat(UserProfile::ParsePlaymat(read<std::string>(game, "player2playmat"))),
      P1Deck(readDeck(game, "player1startingdeck")), P2Deck(readDeck(game, "player2startingdeck")),
      P1Id(read<std::string>(game, "player1id")), P2Id(read<std::string>(game, "player2id")),
      EndReason(read<std::string>(game, "endreason")), WinnerIdx(read<int>(game, "winneridx")),
      RowVersion(read<std::string>(game, "rowversion")), LastMoveOrder(read<int>(game, "lastmoveorder")),
      player1timeoutleft(read<float>(game, "player1timeoutleft")),
      player2timeoutleft(read<float>(game, "player2timeoutleft")),
      player1secondsleft(read<float>(game, "player1secondsleft")),
      player2secondsleft(read<float>(game, "player2secondsleft")), Seed(read<int>(game, "gameseed")) {
    // An empty text while nobody is to move.
    if (!read<std::string>(game, "currentplayeridx").empty())
        CurrentPlayerIdx = read<int>(game, "currentplayeridx");
}

OnlineGameItem OnlineGameItem::OfReply(const Json& reply) {
    // at() throws when the reply has no "game", so no half-filled item is returned.
    OnlineGameItem item(reply.at("game"));
    item.TurnTimout = read<int>(reply, "turntimeout");
    const char* prefix = QueltClientConfig::IsDevEnvironment.Value() ? "queltdev" : "quelt";
    // For game 17 the query names the channel quelt-game-17, or queltdev-game-17 in the dev
    // environment. The token is escaped because a character such as & in it would end the
    // parameter early. The server's address must not bring a query of its own.
    item.WebsocketGameUrl = read<std::string>(reply, "websocketgameurl") +
                            zub::Format("?channel={0}-game-{1}&token={2}", prefix, item.GameId,
                                        platform::EscapeUriData(LoginInfo::Instance()->UserToken()));
    return item;
}

// Gives 2 for anyone but the first player, without looking at P2Id, so it holds only for a game in
// which the signed-in player takes part.
int OnlineGameItem::myIndex() const {
    return std::to_string(LoginInfo::Instance()->UserId()) == P1Id ? 1 : 2;
}

} // namespace quelt
