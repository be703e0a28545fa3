/*
 * Collects the diagnostic reports for a bug report: AllReports goes through the providers found,
 * and each passes on what the IDiagnostic on its own object says.
 */
#include "net/diag/DiagnosticReport.h"

#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

const zub::MemberTable DiagnosticProvider::Members{"DiagnosticProvider", &Component::Members};

std::optional<DiagnosticReport> DiagnosticProvider::GetReport() const {
    const platform::Handle<IDiagnostic> diagnostic = Owner().Get<IDiagnostic>();
    return diagnostic ? diagnostic->GetReport() : std::nullopt;
}

std::vector<DiagnosticReport> DiagnosticProvider::AllReports() {
    std::vector<DiagnosticReport> reports;
    // The guard is set anew for each provider, so an exception ends that one's turn and not the
    // loop.
    for (const auto& provider : platform::FindAll<DiagnosticProvider>())
        platform::Guarded([&] {
            if (auto report = provider->GetReport()) reports.push_back(std::move(*report));
        });
    return reports;
}

} // namespace quelt
