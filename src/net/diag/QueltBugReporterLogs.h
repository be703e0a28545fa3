#pragma once

#include "net/diag/DiagnosticReport.h"

namespace quelt {

// Keeps the end of the log for bug reports. It stands among the objects that survive scene changes.
class QueltBugReporterLogs : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The last entries, about this many bytes.
    static constexpr std::size_t Room = 50'000;

    std::string GetLogs() const;
    std::optional<DiagnosticReport> GetReport() const override;

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    struct Capture;

    // Another thread may still be logging when this component goes.
    std::shared_ptr<Capture> _battleboardLog;
    int subscription_ = 0;
};

// Tells which version of the rules this program plays by.
class QueltBugReporterCoreversion : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<DiagnosticReport> GetReport() const override;
};

// The lobby's place among the reports; it has nothing to tell yet.
class QueltBugReporterLobby : public platform::Component, public IDiagnostic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<DiagnosticReport> GetReport() const override {
        return DiagnosticReport{.Name = "QueltBugReporterLobby"};
    }
};

} // namespace quelt
