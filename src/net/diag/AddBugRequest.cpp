/*
 * Turns a bug report into one JSON text and posts it to the report service. ToJson spreads the
 * diagnostic reports over three keys: their texts joined in the log, their values under the
 * report's name, and the first text of a File in the list of files. SendTo doesn't wait; the
 * caller awaits the exchange it returns and reads the reply there.
 */
#include "net/diag/AddBugRequest.h"

#include "client/ZubVersionNumber.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"
#include "platform/core/Build.h"
#include "platform/core/WebRequest.h"

#include <nlohmann/json.hpp>

namespace quelt {

using Json = nlohmann::ordered_json;

namespace {

constexpr int timeoutSeconds = 60;

// A missing text becomes null and an empty one stays "", so the key is there in both cases.
Json orNull(const std::optional<std::string>& text) {
    return text ? Json(*text) : Json();
}

Json toJson(const std::map<std::string, DiagnosticReport::Value>& values) {
    Json json;
    // The visit keeps each value's type: an int is written as a number, a string in quotes.
    for (const auto& [name, value] : values)
        std::visit([&json, &name = name](const auto& known) { json[name] = known; }, value);
    return json;
}

} // namespace

std::string AddBugRequest::ToJson() const {
    std::vector<std::string> log;
    // Set up as object and array because a plain Json is null; without reports these print as {}
    // and [].
    Json customdata = Json::object(), extrafiles = Json::array();
    for (const DiagnosticReport& report : reports) {
        log.insert(log.end(), report.Logs.begin(), report.Logs.end());
        // Of two reports with one name and values, the later replaces the earlier.
        if (!report.Values.empty()) customdata[report.Name] = toJson(report.Values);
        if (report.ReportType == DiagnosticReportType::File && !report.Logs.empty())
            extrafiles.push_back(report.Logs.front());
    }
    return zub::ObjectExtensions::PrintJson({
        {"platform", std::string(platform::ThisBuild.PlatformName)},
        {"product", "Quelt"},
        {"version", ZubVersionNumber::Instance().ToString()},
        {"coreVersion", ZubVersionNumber::CoreVersion()},
        {"gameid", nullptr},
        {"issuedescription", issuedescription},
        {"stepstoreproduce", stepstoreproduce},
        {"systeminfo", orNull(systeminfo)},
        {"customdata", customdata},
        {"log", zub::Join(log, "\n")},
        {"dataprovider", "BugReporter"},
        {"bugsender", bugsender},
        {"screenshot", orNull(screenshot)},
        {"extralogfile", nullptr},
        {"extrafiles", extrafiles},
    });
}

std::shared_ptr<platform::WebExchange> AddBugRequest::SendTo(const std::string& server) const {
    platform::WebRequest request("post", server + "/SubmitBug/AddBug");
    request.SetHeader("Content-Type", "application/json");
    request.Body = ToJson();
    request.Timeout = timeoutSeconds;
    zub::ZubLogger::Log("Sending a bug report of {0} bytes", request.Body->size());
    return request.Send();
}

} // namespace quelt
