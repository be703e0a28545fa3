/*
 * Tells the binding code how the records of the move traffic are read and written. Each GetMembers
 * builds its array and table on the first call, as function-local statics, and returns the same
 * table from then on, so the reference stays valid and the table is ready whenever it is asked
 * for. The quoted names are those the game server uses and cannot be changed on this side alone.
 * JsonObject has a value type of its own, which lets a ready JSON text stand inside a record as an
 * object.
 */
#include "net/rtnet/NetworkRecords.h"

#include "foundation/ObjectExtensions.h"

#include <nlohmann/json.hpp>

namespace quelt {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// The pointer only selects the overload and is not read. The four functions set from a text, give
// a text, set from JSON and give JSON, in that order.
const zub::ValueType& ValueTypeOf(JsonObject*) {
    using Json = nlohmann::ordered_json;
    static const zub::ValueType type{
        "JSON object",
        [](void* value, std::string_view text) { static_cast<JsonObject*>(value)->Text = text; },
        [](const void* value) { return static_cast<const JsonObject*>(value)->Text; },
        [](void* value, const Json& json) {
            // Keeps the object as printed anew, so its layout may differ from what the sender
            // wrote.
            static_cast<JsonObject*>(value)->Text = zub::ObjectExtensions::PrintJson(json);
        },
        [](const void* value, Json& json) {
            // Parsed again so that it comes out as a nested object: the text {"a":1} gives an
            // object with the member a, not a quoted string. Text must therefore hold valid JSON,
            // as the default {} does.
            json = zub::ObjectExtensions::ParseJson(static_cast<const JsonObject*>(value)->Text);
        }};
    return type;
}

const MemberTable& NetworkEncryptedResult::GetMembers() const {
    using Record = NetworkEncryptedResult;
    static const Member members[] = {Field<&Record::result>("result"), Field<&Record::data>("data"),
                                     Field<&Record::message>("message")};
    static const MemberTable table{"NetworkEncryptedResult", nullptr, members};
    return table;
}

// ClientData and MoveData go through the value type of JsonObject above; the other two are plain
// texts.
const MemberTable& SendData::GetMembers() const {
    static const Member members[] = {
        Field<&SendData::RowVersion>("RowVersion"), Field<&SendData::MoveType>("MoveType"),
        Field<&SendData::ClientData>("ClientData"), Field<&SendData::MoveData>("MoveData")};
    static const MemberTable table{"SendData", nullptr, members};
    return table;
}

const MemberTable& SendWrapper::GetMembers() const {
    static const Member members[] = {Field<&SendWrapper::gameid>("gameid"),
                                     Field<&SendWrapper::data>("data")};
    static const MemberTable table{"SendWrapper", nullptr, members};
    return table;
}

// movedata is a text, unlike MoveData in SendData, so a JSON record in it stays unparsed at this
// level.
const MemberTable& NetworkMoveInfo::GetMembers() const {
    using Record = NetworkMoveInfo;
    static const Member members[] = {Field<&Record::moveorder>("moveorder"),
                                     Field<&Record::movedata>("movedata"),
                                     Field<&Record::senderidx>("senderidx")};
    static const MemberTable table{"NetworkMoveInfo", nullptr, members};
    return table;
}

// winner and winReason are bound as texts, so a name outside the enums is not refused here but
// only where it is converted.
const MemberTable& ListMovesReturnShort::GetMembers() const {
    using Record = ListMovesReturnShort;
    static const Member members[] = {Field<&Record::player1secondsleft>("player1secondsleft"),
                                     Field<&Record::player2secondsleft>("player2secondsleft"),
                                     Field<&Record::player1timeoutleft>("player1timeoutleft"),
                                     Field<&Record::player2timeoutleft>("player2timeoutleft"),
                                     Field<&Record::rowversion>("rowversion"),
                                     Field<&Record::winner>("winner"),
                                     Field<&Record::winReason>("winReason"),
                                     Field<&Record::moves>("moves")};
    static const MemberTable table{"ListMovesReturnShort", nullptr, members};
    return table;
}

// A single move lies flat beside the clocks, where ListMovesReturnShort has a list, and the clocks
// bear other names than there.
const MemberTable& NetworkSingleMoveReturn::GetMembers() const {
    using Record = NetworkSingleMoveReturn;
    static const Member members[] = {Field<&Record::P1GameTimeoutSeconds>("P1GameTimeoutSeconds"),
                                     Field<&Record::P2GameTimeoutSeconds>("P2GameTimeoutSeconds"),
                                     Field<&Record::P1TurnTimeoutSeconds>("P1TurnTimeoutSeconds"),
                                     Field<&Record::P2TurnTimeoutSeconds>("P2TurnTimeoutSeconds"),
                                     Field<&Record::rowversion>("rowversion"),
                                     Field<&Record::moveorder>("moveorder"),
                                     Field<&Record::movedata>("movedata"),
                                     Field<&Record::senderidx>("senderidx")};
    static const MemberTable table{"NetworkSingleMoveReturn", nullptr, members};
    return table;
}

// Both clocks start at -1, so one that was never filled in differs from one that has run down to
// 0.
const MemberTable& QueltNetworkGameInfo::GetMembers() const {
    using Record = QueltNetworkGameInfo;
    static const Member members[] = {Field<&Record::player1secondsleft>("player1secondsleft"),
                                     Field<&Record::player2secondsleft>("player2secondsleft")};
    static const MemberTable table{"QueltNetworkGameInfo", nullptr, members};
    return table;
}

// game and moves hold records with tables of their own. QueltNetworkGetDraftReturn is an alias of
// this record, so a change here changes it too.
const MemberTable& QueltNetworkListMovesReturn::GetMembers() const {
    using Record = QueltNetworkListMovesReturn;
    static const Member members[] = {Field<&Record::game>("game"), Field<&Record::rowversion>("rowversion"),
                                     Field<&Record::moves>("moves")};
    static const MemberTable table{"QueltNetworkListMovesReturn", nullptr, members};
    return table;
}

} // namespace quelt
