#pragma once

#include "foundation/RecordValues.h"

namespace quelt {

class JsonProfile_Profile : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int UserID = 0;
    std::string UserName;
    int ConstructedLevel = 0, ConstructedStreak = 0, ConstructedProgress = 0;
    int DraftLevel = 0, DraftStreak = 0, DraftProgress = 0;
    int RandomLevel = 0, RandomStreak = 0, RandomProgress = 0;
    int GemsCount = 0;
    int GoldCount = 0;
    int GoldenTicketsCount = 0;
    int DeckSlotCount = 0;
};

// What the game server keeps of the player.
class JsonProfile_Root : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Without it the answer tells nothing.
    std::optional<JsonProfile_Profile> Profile;
    // The names of their pictures.
    std::string Avatar;
    std::string Battleboard;
};

} // namespace quelt
