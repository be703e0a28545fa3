#pragma once

#include "foundation/Prefs.h"
#include "foundation/Routine.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

namespace platform {
class CanvasGroup;
class Image;
class Label;
class Toggle;
} // namespace platform

namespace quelt {

struct OnlineInformerSettings {
    // Whether the badge is wanted on the board, too.
    static inline zub::PrefBool EnableInBattleboard{"Informer-EnableInBattleboard", true, true};
};

// A badge for the corner of a screen: how many players are online, and whether a match is being made. A click
// on it opens a panel.
class OnlineInformerManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> counterText;
    // Turns while a match is being made.
    platform::Handle<platform::Image> activeCircle;
    platform::Handle<platform::Image> icon;
    platform::Handle<platform::CanvasGroup> canvasGroup;
    // The panel, and its page of help.
    platform::Handle<platform::Object> mainPopup, helpPopup;
    platform::Handle<platform::Toggle> hideDuringGameplayCheckbox;

    // For whoever hears it from the server. Badges that come later know it, too.
    static void UpdateStatus(int playersOnline, bool matchingNow);

    void OnInformerClick();
    void OnHelpButtonClick();
    void CloseHelpPopup();
    void ClosePopups();
    void PlayOnlineClick();
    void OnEnableCheckboxClick(bool isHidden);

protected:
    void OnWake() override;
    void OnStart() override;

private:
    void UpdateVisualStatus();
    void FlipIcon();
    zub::Routine ShowMatching();
    void Glow(float alpha, platform::Color tint);

    // -1 until somebody has told.
    static inline int _playersOnline = -1;
    static inline bool _isMatchingNow = false;

    zub::RoutineHandle matching_;
};

} // namespace quelt
