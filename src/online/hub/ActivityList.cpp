/*
 * Turns the game server's reply into typed items that the hub can list. Parse checks the reply as
 * a whole and hands each entry to readItem, which picks the class by the entry's "type" and fills
 * it through the member tables. The tables of the four kinds name the table of the common item as
 * their base. What the reply leaves out keeps the default from the class, so the rules for an
 * empty status or a missing number are part of how a reply is read.
 */
#include "online/hub/ActivityList.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/RecordValues.h"
#include "foundation/Text.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/www/ServerReply.h"

namespace quelt {

using zub::Field;
using Json = nlohmann::ordered_json;

namespace {

using Item = JsonActivityItem;
using Game = JsonActivityGameItem;
using Draft = JsonActivityDraftItem;
using Queue = JsonActivityQueueItem;
using Challenge = JsonActivityChallengeItem;

// The texts are the member names in the reply and may differ from the C++ fields: ItemType is read
// from "type", ActionNeeded from "actionneeded".
const zub::Member itemMembers[] = {Field<&Item::ItemType>("type"), Field<&Item::Timing>("timing"),
                                   Field<&Item::ActionNeeded>("actionneeded")};
const zub::Member gameMembers[] = {Field<&Game::GameId>("gameid"),
                                   Field<&Game::IsArena>("isarena"),
                                   Field<&Game::Status>("gamestatus"),
                                   Field<&Game::GameType>("gametype"),
                                   Field<&Game::Won>("won"),
                                   Field<&Game::OpponentName>("opponentname"),
                                   Field<&Game::TimeoutLeft>("timeoutLeft")};
const zub::Member draftMembers[] = {Field<&Draft::DraftId>("draftid"), Field<&Draft::GameId>("gameid"),
                                    Field<&Draft::IsArena>("isarena"),
                                    Field<&Draft::OpponentName>("opponentname"), Field<&Draft::Won>("won")};
const zub::Member queueMembers[] = {Field<&Queue::QueueId>("queueid"), Field<&Queue::GameType>("gametype")};
const zub::Member challengeMembers[] = {
    Field<&Challenge::ChallengeId>("challengeid"), Field<&Challenge::ChallengerName>("challengername"),
    Field<&Challenge::Status>("status"), Field<&Challenge::OpponentName>("opponentname"),
    Field<&Challenge::GameType>("gametype")};

// Returns the base pointer for every kind, so that the table below can hold plain function
// pointers of one type.
template <class Kind>
std::shared_ptr<Item> make() {
    return std::make_shared<Kind>();
}

struct {
    const char* Type;
    std::shared_ptr<Item> (*Make)();
} const kinds[] = {
    {"game", make<Game>}, {"challenge", make<Challenge>}, {"queue", make<Queue>}, {"draft", make<Draft>}};

// None for a kind that is not known.
std::shared_ptr<Item> readItem(const Json& json) {
    for (const auto& kind : kinds) {
        // A missing "type" gives a JSON null, which equals no text, so such an entry is passed
        // over like an unknown kind. The comparison is exact, including case.
        if (json.value("type", Json()) != kind.Type) continue;
        std::shared_ptr<Item> item = kind.Make();
        zub::ReadMembers(*item, json);
        return item;
    }
    return nullptr;
}

// Reads it if it is there.
template <class T>
void read(T& value, const Json& reply, const char* member) {
    // Without the member the value stays as it was: a reply with no "chestsNumber" leaves 0
    // chests.
    if (reply.contains(member)) zub::TypeOf<T>().FromJson(&value, reply[member]);
}

} // namespace

const zub::MemberTable Item::Members{"JsonActivityItem", nullptr, itemMembers};
const zub::MemberTable Game::Members{"JsonActivityGameItem", &Item::Members, gameMembers};
const zub::MemberTable Draft::Members{"JsonActivityDraftItem", &Item::Members, draftMembers};
const zub::MemberTable Queue::Members{"JsonActivityQueueItem", &Item::Members, queueMembers};
const zub::MemberTable Challenge::Members{"JsonActivityChallengeItem", &Item::Members, challengeMembers};

bool JsonActivityItem::IsRealtime() const {
    return zub::EqualsIgnoreCase(Timing, zub::ToText(GameTiming::RealTime));
}

bool JsonActivityGameItem::IsEnded() const {
    // An empty status counts as running, because an ended game that was not won is shown as lost.
    // Any other text than exactly "InProgress" ends the game.
    return !Status.empty() && Status != "InProgress";
}

bool JsonActivityChallengeItem::IsEnded() const {
    return !Status.empty() && Status != "Open";
}

JsonActivityResponse JsonActivityResponse::Parse(const std::string& reply) {
    const Json json = AcceptedReply(reply);
    // Looking up "items" in something that is not an object would just find nothing, and the reply
    // would pass for an empty list.
    if (!json.is_object()) throw zub::FormatError("The list of games cannot be read.");
    JsonActivityResponse response;
    const auto items = json.find("items");
    if (items == json.end()) {
        // Returns the defaults: the arena and chest members are not read either in this case.
        zub::ZubLogger::LogError("No items key in jobject response");
        return response;
    }
    for (const Json& one : *items)
        if (std::shared_ptr<Item> item = readItem(one)) response.gamesList.push_back(std::move(item));
    read(response.IsFreeArena, json, "freearenarun");
    read(response.ChestsNumber, json, "chestsNumber");
    return response;
}

} // namespace quelt
