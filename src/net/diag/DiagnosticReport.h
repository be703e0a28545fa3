#pragma once

#include "platform/core/scene/Component.h"

#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace quelt {

enum class DiagnosticReportType : int { Log, CustomData, File };

// What one part of the program adds to a bug report.
struct DiagnosticReport {
    using Value = std::variant<std::string, int>;

    // The report keeps the values under this name.
    std::string Name;
    // Lines or whole texts. The first one of a File is what the file holds, and is sent as a file, too.
    std::vector<std::string> Logs = {};
    std::map<std::string, Value> Values = {};
    DiagnosticReportType ReportType = DiagnosticReportType::Log;
};

// One of a game that the server knows.
struct GameReport : DiagnosticReport {
    std::string GameId;
};

// A component that knows something of use to whoever looks for the cause of a fault.
class IDiagnostic {
public:
    virtual ~IDiagnostic() = default;
    // None when there is nothing to add now.
    virtual std::optional<DiagnosticReport> GetReport() const = 0;
};

// Bug reports take in the IDiagnostic of every object that has this mark.
class DiagnosticProvider : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::optional<DiagnosticReport> GetReport() const;
    // Of all that are there now. One that fails is left out, and the log tells why.
    static std::vector<DiagnosticReport> AllReports();
};

} // namespace quelt
