/*
 * Builds notifications from what servers send and answers questions about their extra data. From
 * fills the message and userData; GetUserData looks up a key, and GameId builds on it.
 */
#include "net/notifications/ZubNotification.h"

#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace quelt {

namespace {

using Json = nlohmann::ordered_json;

// userData is not in this table, so it is not filled through the members; From does that.
const zub::Member members[] = {zub::Field<&ZubNotification::message>("message"),
                               zub::Field<&ZubNotification::badgeNumber>("badgeNumber"),
                               zub::Field<&ZubNotification::ShowAlert>("ShowAlert")};

} // namespace

const zub::MemberTable ZubNotification::Members{"ZubNotification", nullptr, members};

std::optional<std::string> ZubNotification::GetUserData(std::string_view key) const {
    const auto found = userData.find(key);
    if (found == userData.end()) return std::nullopt;
    return found->second;
}

std::optional<int> ZubNotification::GameId() const {
    const std::optional<std::string> text = GetUserData("gameid");
    // "1234" gives 1234, while a missing entry or a text such as "abc" gives none.
    return text ? zub::TryParseInt(*text) : std::nullopt;
}

ZubNotification ZubNotification::From(std::string message, std::string_view extra) {
    ZubNotification notification;
    notification.message = std::move(message);
    // Empty text is not valid JSON, so it must return before the parser. In either case
    // badgeNumber stays -1 and ShowAlert stays true.
    if (extra.empty()) return notification;
    const Json json = zub::ObjectExtensions::ParseJson(extra);
    if (!json.is_object()) throw zub::FormatError("The extra data of a notification is no JSON object");
    for (const auto& [key, value] : json.items())
        zub::TypeOf<std::string>().FromJson(&notification.userData[key], value);
    return notification;
}

} // namespace quelt
