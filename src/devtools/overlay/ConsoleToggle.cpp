#include "devtools/overlay/ConsoleToggle.h"

#include "platform/core/scene/Bindings.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

constexpr platform::Color green{0, 1, 0, 1};

const zub::Member switcherMembers[] = {
    Required(Field<&ConsoleIconSwitcher::mainText>("mainText")),
    Required(Field<&ConsoleIconSwitcher::consoleTypeText>("consoleTypeText")),
};
const zub::Member toggleMembers[] = {
    Required(Field<&ConsoleToggle::iconSwitcher>("iconSwitcher")),
    platform::Operation<&ConsoleToggle::ToggleConsole>("ToggleConsole"),
};

} // namespace

const zub::MemberTable ConsoleIconSwitcher::Members{"ConsoleIconSwitcher", &Component::Members,
                                                    switcherMembers};
const zub::MemberTable ConsoleToggle::Members{"ConsoleToggle", &Component::Members, toggleMembers};

void ConsoleIconSwitcher::SetIcon(bool isDevelopment) {
    consoleTypeText->SetText(isDevelopment ? "Dev" : "Prod");
    for (const auto& label : {mainText, consoleTypeText})
        label->SetColor(isDevelopment ? green : platform::White);
}

} // namespace quelt
