#pragma once

#include "engine/CardData.h"
#include "platform/core/scene/Component.h"

#include <optional>
#include <string>

namespace platform {
class CanvasGroup;
class Object;
class TextMesh;
} // namespace platform

namespace quelt {

class BoardTable;
class GoldPile;
class TextMeshValueManagerUI;

// The numbers beside a portrait: health, gold, coins, and what the player should know of the end of the turn.
// They change when the animations of the same move have come so far.
class PlayerStatusManager : public platform::Component {
public:
    using PlayerData = QueltServerCore::PlayerData;
    using ValueLabel = platform::Handle<TextMeshValueManagerUI>;
    using ObjectHandle = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BoardTable> table;
    ValueLabel offenseCouter, silverCouter; // never seen
    ValueLabel defenceCouter, goldCouter;
    platform::Handle<GoldPile> goodGold, evilGold, sageGold, wildGold;
    // What heals the player, and what the damage numbers fly from.
    ObjectHandle exclamationMarkParent;
    platform::Handle<platform::TextMesh> exclamationCounter;
    platform::Handle<platform::CanvasGroup> exclamationMark;
    // The list of warnings, and what closes it.
    ObjectHandle warningPopup, warningPopupDeactivator;
    platform::Handle<platform::TextMesh> warningsText;
    // Flies up when the player will have to discard.
    ObjectHandle textPrefab;
    platform::Vector3 textSpawnOffset, textSpawnRotation;

    void UpdateStatusCounters(const PlayerData& player);
    void WarningClick();

protected:
    void OnStart() override;

private:
    void UpdateWarnings(const PlayerData& player);
    void AnnounceDiscards(const PlayerData& player, int discardingBefore);

    std::optional<PlayerData> prevData_;
};

} // namespace quelt
