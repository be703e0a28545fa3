#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/Event.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace quelt {

// A short text for the player, from the notification server or from a screen.
class ZubNotification : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string message;
    // What the sender adds: under "gameid" the online game that it is about.
    std::map<std::string, std::string, std::less<>> userData;
    // The number to put on the game's icon; -1 leaves that alone.
    int badgeNumber = -1;
    bool ShowAlert = true;

    std::optional<std::string> GetUserData(std::string_view key) const;
    // The game that it is about; none when it names none, or none that can be one.
    std::optional<int> GameId() const;

    // One as servers send it: a text, and a JSON object of texts that may be empty. Throws a FormatError.
    static ZubNotification From(std::string message, std::string_view extra);
};

using NotificationEvent = platform::Event<const ZubNotification&>;

} // namespace quelt
