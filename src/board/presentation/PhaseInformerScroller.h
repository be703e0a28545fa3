#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
class Image;
class TextMesh;
} // namespace platform
namespace zub {
class ZubLog;
}

namespace quelt {

class Battleboard;

enum class GamePhasesSpritesEnum : int { main, end, attack, attackevent, block, blockevent };
zub::EnumNames NamesOf(GamePhasesSpritesEnum);

// The picture of a kind of phase, for one of the players.
struct PhaseInformerIconSetup : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    GamePhasesSpritesEnum Phase = GamePhasesSpritesEnum::main;
    bool isMyInitiative = false;
    platform::SpritePtr Icon;
};

struct PhaseInformerQueueItem {
    platform::SpritePtr icon;
    platform::SpritePtr playerNameIcon;
    std::string text;
};

// A strip with picture and text of the phase, which fades over to the next one.
class PhaseInformerScroller : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    PhaseInformerScroller();

    platform::Handle<Battleboard> battleboard;
    platform::SpritePtr myTurnSprite, oppTurnSprite;
    std::vector<PhaseInformerIconSetup> Icons;
    // At least two of each: first what is shown, then what comes.
    std::vector<platform::Handle<platform::TextMesh>> iconText;
    std::vector<platform::Handle<platform::Image>> iconImage, iconPlayerImage;
    platform::Handle<platform::CanvasGroup> canvasGroup;

    void OnPhaseChange(const QueltServerCore::PhaseInfo& phase);
    void AddQueue(PhaseInformerQueueItem item) { mQueue.push_back(std::move(item)); }
    // What came is what is shown now.
    void SignalAnimationEnded();
    // For a button of developers.
    void TestPhaseChange();

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    const PhaseInformerIconSetup* FindIcon(const QueltServerCore::PhaseInfo& phase) const;
    void Show(std::size_t slot, const PhaseInformerQueueItem& item);

    std::shared_ptr<zub::ZubLog> mLog;
    std::vector<PhaseInformerQueueItem> mQueue;
    std::string _lastPhase;
};

} // namespace quelt
