#include "online/ListGameItem.h"

#include "client/LoginInfo.h"
#include "foundation/Logging.h"
#include "foundation/RecordValues.h"
#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace quelt {

using zub::Field;
using Json = nlohmann::ordered_json;
using This = ListGameItem;

namespace {

const zub::Member members[] = {
    Field<&This::GameId>("gameid"),
    Field<&This::DraftId>("draftid"),
    Field<&This::QueueId>("queueid"),
    Field<&This::ChallengeId>("challengeid"),
    Field<&This::OppName>("opponentname"),
    Field<&This::Timing>("timing"),
    Field<&This::ActionNeeded>("actionneeded"),
    Field<&This::Won>("won"),
    Field<&This::DisplayLostGame>("displaylostgame"),
    Field<&This::TournamentGame>("tournamentgame"),
    Field<&This::IsArena>("isArena"),
};

struct ListGameClientData : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    std::string player0, player1;
    int player0health = 0, player1health = 0;
};

const zub::MemberTable& ListGameClientData::GetMembers() const {
    using Data = ListGameClientData;
    static const zub::Member members[] = {
        Field<&Data::player0>("player0"), Field<&Data::player0health>("player0health"),
        Field<&Data::player1>("player1"), Field<&Data::player1health>("player1health")};
    static const zub::MemberTable table{"ListGameClientData", nullptr, members};
    return table;
}

// Missing when it is written in a way that only some other machine knows: nobody needs it.
zub::DateTime dateOf(const Json& item) {
    zub::DateTime date;
    // Servers write both.
    for (const char* member : {"lastupdatedtime", "lastUpdatedTime"}) {
        if (!item.contains(member)) continue;
        try {
            zub::TypeOf<zub::DateTime>().FromJson(&date, item[member]);
        } catch (const std::exception& error) {
            zub::ZubLogger::LogWarning(error.what());
        }
    }
    return date;
}

std::string textOf(const Json& item, const char* member) {
    std::string text;
    if (item.contains(member)) zub::TypeOf<std::string>().FromJson(&text, item[member]);
    return text;
}

} // namespace

const zub::MemberTable This::Members{"ListGameItem", nullptr, members};

ListGameItem::ListGameItem(const Json& item)
    : GameType(OnlineGameTypeHelper::Parse(textOf(item, "gametype"))) {
    zub::ReadMembers(*this, item);
    lastUpdate = dateOf(item);
    if (item.contains("challengername")) ReadChallenge(item);
    if (item.contains("clientdata")) ReadHealth(item);
}

void ListGameItem::ReadChallenge(const Json& item) {
    OppName.clear();
    if (textOf(item, "status") != "Open") return;
    const std::string challenger = textOf(item, "challengername");
    const bool isOwn = zub::EqualsIgnoreCase(challenger, LoginInfo::Instance()->Username());
    ActionNeeded = !isOwn;
    OppName = isOwn ? textOf(item, "opponentname") : challenger;
}

void ListGameItem::ReadHealth(const Json& item) {
    ListGameClientData data;
    zub::ReadMembers(data, item["clientdata"]);
    const std::string user = std::to_string(LoginInfo::Instance()->UserId());
    const auto healthBeside = [&](const char* player) {
        return textOf(item, player) == user ? data.player1health : data.player0health;
    };
    if (item.contains("player0id")) OppHealth = healthBeside("player0id");
    if (item.contains("player1id")) MyHealth = healthBeside("player1id");
}

} // namespace quelt
