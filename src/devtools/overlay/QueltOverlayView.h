/*
 * Declares the view that copies overlay parts from templates and removes them. Public calls pair a
 * template and a parent with the handle of the live copy, and two shared helpers do the work. The
 * templates themselves are never changed by these calls.
 */
#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Makes what lies over every screen from templates, and takes it away again. None is there twice.
class QueltOverlayView : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Object RAMIndicatorRoot;
    Object buttonsHolder;
    // The templates.
    Object console, consoleButton, reportButton, RAMIndicator, FPS;

    void EnableConsole();
    void DisableConsole();
    void UpdateConsoleSever(bool isDevelopmentServer);
    void ShowReportButton() { Show(currentReportButton, reportButton, buttonsHolder); }
    void HideReportButton() { Hide(currentReportButton); }
    void ShowFPS() { Show(currentFPS, FPS, buttonsHolder); }
    void HideFPS() { Hide(currentFPS); }
    void ShowRAMIndicators() { Show(currentRAMIndicator, RAMIndicator, RAMIndicatorRoot); }
    void HideRAMIndicators() { Hide(currentRAMIndicator); }

private:
    // Takes the handle by reference, since it stores the new copy there for the matching Hide to
    // find.
    static void Show(Object& current, const Object& source, const Object& parent);
    static void Hide(Object& current);

    // An empty handle means that the part is not on screen.
    Object currentConsole, currentConsoleButton, currentReportButton, currentRAMIndicator, currentFPS;
};

} // namespace quelt
