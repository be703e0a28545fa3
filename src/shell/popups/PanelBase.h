#pragma once

#include "platform/core/scene/Tween.h"
#include "shell/popups/UIBase.h"

#include <string>

namespace quelt {

// A part of a screen that comes and goes while the player goes on using the rest.
class PanelBase : public UIBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool panelClickAllowed = false;
    bool inHideProcess = false;

    void ShowInstantly();
    // Fades in; on an object that stays inactive it does nothing.
    void ShowSmoothly(float time, bool setActive = true);
    void HideInstantly();

    virtual void PanelOpened();
    virtual void PanelClosed();
    virtual void DoAction(std::string actionType);

protected:
    void OnEnabled() override { OnPpEnable.Raise(); }
    void OnDisabled() override { OnPpDisable.Raise(); }

private:
    void FadeIn(float time) { ShowSmoothly(time); }
    void AllowClick();
    static const zub::Member members_[];

    platform::Tween fade_;
    // Until it can be used: a panel that comes looks as always.
    platform::ControlLock lock_;
};

} // namespace quelt
