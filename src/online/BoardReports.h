#pragma once

#include "net/diag/DiagnosticReport.h"

namespace quelt {

class BattleboardUIController;

// What the board adds to bug reports.

// The number of the online game, or "local".
class QueltBugReporterBattleboard : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<DiagnosticReport> GetReport() const override;
};

// The saved game against the computer, or of the campaign.
class QueltBugReporterAiSaveFile : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<BattleboardUIController> battleboardUI;

    std::optional<DiagnosticReport> GetReport() const override;
};

// The last states of the game against the computer.
class QueltBugReporterSnapshotsFile : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<DiagnosticReport> GetReport() const override;
};

} // namespace quelt
