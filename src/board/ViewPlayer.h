#pragma once

#include "engine/CardData.h"
#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace quelt {

class ViewCard;
class ZubInputAssignment;

// The panel of one player on the board: portrait, health, gold and whatever else concerns the player.
class ViewPlayer : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> playerInfoCanvas; // for what others put on the portrait

    // Null before the board has been set up.
    const QueltServerCore::PlayerData* Player() const;
    void UpdatePlayerData(QueltServerCore::PlayerData player);

    // The face-down cards of the deck; the last one lies on top.
    std::vector<platform::Handle<ViewCard>> DeckCards;

    // Missing: the default one.
    void ApplyAssignments(platform::Handle<ZubInputAssignment> assignment);
    void HighlightOn(const std::string& glowTemplate);
    void HighlightOff();
    void SetCardColor(platform::Color color);
    void AnimateAvatarText(const std::string& text);
};

} // namespace quelt
