#pragma once

#include "client/IOverlayManager.h"
#include "foundation/Prefs.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class QueltOverlayView;

// Decides what lies over every screen: the console is for developers, the button for bug reports for whoever
// wants it.
class OverlayManager : public platform::Component, public IOverlayManager {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // On an object of its own, which can be hidden.
    platform::Handle<QueltOverlayView> overlayView;

    void InitializeOverlay() override;
    void InitializeConsole() override;
    void InitializeReportButton();
    void InitializeRAMIndicator();
    bool IsReportBugButtonEnabled() const override { return isReportBugButtonEnabled.Value(); }
    void SetReportBugButtonEnabled(bool isEnabled) override;
    void ToggleOverlay(bool isShown) override;

protected:
    void OnStart() override { Schedule<&OverlayManager::InitializeOverlay>(1); }

private:
    zub::PrefBool isReportBugButtonEnabled{"general.isBugReporterBtnEnabledV2", false, true};
};

} // namespace quelt
