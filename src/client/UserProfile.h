#pragma once

#include "foundation/Members.h"

#include <optional>
#include <string>
#include <string_view>

namespace quelt {

// A player as the game server tells him: his name, his looks, what he has won and owns.
class UserProfile : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int UserId = 0;
    std::optional<std::string> UserName;
    std::optional<std::string> UserAvatar;
    std::optional<std::string> UserPlaymat;
    int DraftLevel = 0;
    int DraftStreak = 0;
    int ConstructedLevel = 0;
    int ConstructedStreak = 0;
    int RandomLevel = 0;
    int RandomStreak = 0;
    int GemsCount = 0;
    int GoldCount = 0;
    int GoldenTicketsCount = 0;
    int DeckSlotCount = 0;

    // The server names pictures with their folder. These give the bare name, or what every player has at
    // first when it names none.
    static std::string ParseAvatar(std::string_view path);
    static std::string ParsePlaymat(std::string_view path);
};

} // namespace quelt
