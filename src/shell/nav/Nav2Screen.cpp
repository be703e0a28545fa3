#include "shell/nav/Nav2Screen.h"

#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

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

void Nav2Screen::OnStart() {
    Initialize.Raise();
    NavManager->StartScreen(*this);
}

} // namespace quelt
