/*
 * Connects a scene to the manager. On waking it reports to Initialize there, which must come
 * first, because the start action is later taken from the top of the stack. On starting it notes
 * the time, raises its own event and has that action run.
 */
#include "shell/nav/Nav2Screen.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr double doubleClickSeconds = 0.3;

const zub::Member members[] = {
    Field<&Nav2Screen::ScreenType>("ScreenType"),
    Required(Field<&Nav2Screen::NavManager>("NavManager")),
    Field<&Nav2Screen::Initialize>("Initialize"),
    Field<&Nav2Screen::DefaultStartEvent>("DefaultStartEvent"),
    Field<&Nav2Screen::Content>("Content"),
    Operation<&Nav2Screen::DefaultStart>("DefaultStart"),
    Operation<&Nav2Screen::PushScreen>("PushScreen"),
    Operation<&Nav2Screen::PopScreen>("PopScreen"),
    Operation<&Nav2Screen::PopScreens>("PopScreens"),
};

} // namespace

const zub::MemberTable Nav2Screen::Members{"Nav2Screen", &Component::Members, members};

void Nav2Screen::PopScreen() {
    // For a screen started at 10.0, a click at 10.2 does nothing and one at 10.5 goes back.
    if (zub::Clock::Current().RealTime() - startedAt_ > doubleClickSeconds) NavManager->PopScreen();
}

void Nav2Screen::OnStart() {
    startedAt_ = zub::Clock::Current().RealTime();
    Initialize.Raise();
    NavManager->StartScreen(*this);
}

} // namespace quelt
