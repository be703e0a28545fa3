#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class IConsole;

// Opens the window for bug reports.
class BugReportButton : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> bugReporterPrefab;

    virtual void BugReportButtonClick();
};

// The one in the developer console, which then makes way.
class ConsoleBugReportButton : public BugReportButton {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<IConsole> console;

    void BugReportButtonClick() override;
};

} // namespace quelt
