#include "Reports.h"

#include <nlohmann/json.hpp>

namespace standin {

namespace {

constexpr const char* telemetryToken = "standin-telemetry-token";

} // namespace

void RegisterReports(Calls& calls, std::function<std::string()> url) {
    for (const char* call : {"POST /TrackEvent", "POST /TrackError"})
        calls.Add(call, [](const Request&) { return Reply(); });

    calls.Add("POST /Telemetry/Token", [url](const Request&) {
        return JsonReply({{"token", {{"sendUrl", url() + "/Telemetry/Submit"}, {"auth", telemetryToken}}}});
    });
    calls.Add("POST /Telemetry/Submit", [](const Request& request) {
        if (request.Header("authorization") != telemetryToken) throw Refused(401, "This token is unknown.");
        return Reply();
    });

    for (const char* call : {"POST /Diagnostics/SaveTrace", "POST /Diagnostics/SaveEvent"})
        calls.Add(call, [](const Request& request) {
            ParseJson(request.Body);
            return OkReply();
        });
    calls.Add("POST /Diagnostics/SaveJson", [](const Request& request) {
        ParseJson(request.FormValue("jsonstring"));
        return OkReply();
    });

    calls.Add("POST /SubmitBug/AddBug", [count = 0](const Request& request) mutable {
        if (ParseJson(request.Body).at("issuedescription").get<std::string>().empty())
            throw Failed("Please tell us what went wrong.");
        return OkReply({{"bugid", ++count}});
    });
}

} // namespace standin
