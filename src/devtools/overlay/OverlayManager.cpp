/*
 * Chooses which parts of the developer overlay are on screen, from the user's rights, the
 * environment and a saved preference, and leaves making and removing them to the view. The whole
 * set is chosen shortly after start, and changing the preference repeats only the choices that
 * depend on it.
 */
#include "devtools/overlay/OverlayManager.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "devtools/overlay/QueltOverlayView.h"
#include "foundation/Settings.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&OverlayManager::overlayView>("overlayView")),
};

bool isDeveloper() {
    // Without a login session nobody counts as a developer.
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    return session && session->IsDev();
}

} // namespace

const zub::MemberTable OverlayManager::Members{"OverlayManager", &Component::Members, members};

void OverlayManager::InitializeOverlay() {
    InitializeConsole();
    InitializeReportButton();
    InitializeRAMIndicator();
    if (QueltClientConfig::IsDevEnvironment.Value()) overlayView->ShowFPS();
}

void OverlayManager::InitializeConsole() {
    if (!LoginInfo::HasDeveloperRights()) return overlayView->DisableConsole();
    overlayView->EnableConsole();
    // Must follow EnableConsole, because the view passes the server kind on to the console button
    // and does nothing while there is none.
    overlayView->UpdateConsoleSever(QueltClientConfig::IsDevEnvironment.Value());
}

void OverlayManager::InitializeReportButton() {
    IsReportBugButtonEnabled() ? overlayView->ShowReportButton() : overlayView->HideReportButton();
}

void OverlayManager::InitializeRAMIndicator() {
    // Needs both the bug report preference and a developer's session.
    const bool isShown = IsReportBugButtonEnabled() && isDeveloper();
    isShown ? overlayView->ShowRAMIndicators() : overlayView->HideRAMIndicators();
}

void OverlayManager::SetReportBugButtonEnabled(bool isEnabled) {
    // The value is set before the two refreshes because both read it back through
    // IsReportBugButtonEnabled. The console does not depend on it and is left alone.
    isReportBugButtonEnabled.SetValue(isEnabled);
    zub::Settings::Secure().Save();
    InitializeReportButton();
    InitializeRAMIndicator();
}

void OverlayManager::ToggleOverlay(bool isShown) {
    // Switches the object that holds the view, so what was created under it is kept for the next
    // time it is shown.
    overlayView->Owner().SetActive(isShown);
}

} // namespace quelt
