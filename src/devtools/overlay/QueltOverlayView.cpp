/*
 * Creates overlay parts by copying templates and destroys them on request. A handle for each live
 * copy tells whether the part exists, which makes repeated calls harmless. The console and its
 * button come and go as a pair, and the button is wired to the console when both are made.
 */
#include "devtools/overlay/QueltOverlayView.h"

#include "devtools/console/Console.h"
#include "devtools/overlay/ConsoleToggle.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

namespace quelt {

using platform::Required;
using zub::Field;
using zub::diag::Console;

namespace {

using View = QueltOverlayView;

const zub::Member members[] = {
    Required(Field<&View::RAMIndicatorRoot>("RAMIndicatorRoot")),
    Required(Field<&View::buttonsHolder>("buttonsHolder")),
    Required(Field<&View::console>("console")),
    Required(Field<&View::consoleButton>("consoleButton")),
    Required(Field<&View::reportButton>("reportButton")),
    Required(Field<&View::RAMIndicator>("RAMIndicator")),
    Required(Field<&View::FPS>("FPS")),
};

} // namespace

const zub::MemberTable View::Members{"QueltOverlayView", &Component::Members, members};

void View::EnableConsole() {
    // Either handle means the pair is already there, so nothing is copied or wired twice.
    if (currentConsole || currentConsoleButton) return;
    // The console goes under the view's own object and its button among the other buttons. Both
    // copies must exist before the lines below can connect them.
    Show(currentConsole, console, Owner());
    Show(currentConsoleButton, consoleButton, buttonsHolder);
    Console& shown = currentConsole->Need<Console>();
    shown.canBeOpened = [] { return true; };
    currentConsoleButton->Need<ConsoleToggle>().TargetConsole = shown;
}

void View::DisableConsole() {
    if (!currentConsole || !currentConsoleButton) return;
    // The button goes first, then opening is forbidden, and only then is the console destroyed.
    // The ban has to come before Hide, which clears the handle it is set through.
    Hide(currentConsoleButton);
    // Its code may still be running: the command that has signed the developer out came from there.
    currentConsole->Need<Console>().canBeOpened = [] { return false; };
    Hide(currentConsole);
}

void View::UpdateConsoleSever(bool isDevelopmentServer) {
    if (currentConsoleButton) currentConsoleButton->Need<ConsoleToggle>().IsDevServer(isDevelopmentServer);
}

void View::Show(Object& current, const Object& source, const Object& parent) {
    // An existing copy is kept as it is, and the source and parent are then not looked at.
    if (!current) current = platform::Copy(source, parent);
}

void View::Hide(Object& current) {
    if (current) current->Destroy();
    // Clearing the handle lets the next Show make a fresh copy; after a second Hide it is simply
    // still empty.
    current = {};
}

} // namespace quelt
