#pragma once

#include "engine/CardData.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {
class Button;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class BoardTable;
class EffectsManager;
class PlayerStatusManager;
class PrefabManager;
class TextMeshValueManagerUI;
class ViewCard;
class ZubInputAssignment;

// The panel of one player on the board: portrait, health, gold and whatever else concerns the player.
class ViewPlayer : public platform::Component {
public:
    using PlayerData = QueltServerCore::PlayerData;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> playerInfoCanvas; // for what others put on the portrait
    platform::Handle<ZubInputAssignment> defaultAssignment;
    platform::Handle<PlayerStatusManager> playerStatus;
    platform::Handle<platform::TextMesh> playerName;
    platform::Handle<platform::RawImage> avatar;
    platform::Handle<PrefabManager> highlightPrefabManager;
    platform::Handle<EffectsManager> effectsManager;
    platform::Handle<TextMeshValueManagerUI> aiEvalDebugValue;
    // Signs on the panel, known by their names.
    std::vector<platform::Handle<platform::Object>> prefabs;
    // A text that flies from one place to the other.
    platform::Handle<platform::TextMesh> avatarInfoText;
    platform::Handle<platform::Object> avatarInfoStartT, avatarInfoDestT;

    // Raised with every record: for the buttons with which the player passes.
    platform::Event<> OnStatus;

    // Null before the board has been set up.
    const PlayerData* Player() const { return player_ ? &*player_ : nullptr; }
    void UpdatePlayerData(PlayerData player);
    void UpdateStatusVisual();
    // The avatar's name may be missing in the data; then it gets one.
    void UpdateAvatarImage(platform::TexturePtr picture);

    // The face-down cards of the deck; the last one lies on top.
    std::vector<platform::Handle<ViewCard>> DeckCards;

    // Missing: the default one.
    void ApplyAssignments(platform::Handle<ZubInputAssignment> assignment);
    void HighlightOn(const std::string& glowTemplate);
    void HighlightOff();
    void SetCardColor(platform::Color color);
    void AnimateAvatarText(const std::string& text);
    platform::Handle<platform::Object> GetPrefabByName(const std::string& name) const;
    void UpdateAIDebugView(std::optional<int> value);

private:
    std::optional<PlayerData> player_;
};

} // namespace quelt
