/*
 * Opens the bug report window by copying its prefab; the console's button does the same and then
 * closes the console.
 */
#include "net/diag/BugReportButton.h"

#include "client/IConsole.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&BugReportButton::bugReporterPrefab>("bugReporterPrefab")),
    platform::Operation<&BugReportButton::BugReportButtonClick>("BugReportButtonClick"),
};
const zub::Member consoleMembers[] = {
    Required(Field<&ConsoleBugReportButton::console>("console")),
};

} // namespace

const zub::MemberTable BugReportButton::Members{"BugReportButton", &Component::Members, members};
// The parent table's click operation points to a virtual method, so calling it on this class runs
// the override without an entry here.
const zub::MemberTable ConsoleBugReportButton::Members{"ConsoleBugReportButton", &BugReportButton::Members,
                                                       consoleMembers};

void BugReportButton::BugReportButtonClick() {
    platform::Copy(bugReporterPrefab);
}

void ConsoleBugReportButton::BugReportButtonClick() {
    BugReportButton::BugReportButtonClick();
    // Toggling a closed console would open it, hence the check.
    if (console->IsConsoleActive()) console->ToggleConsole();
}

} // namespace quelt
