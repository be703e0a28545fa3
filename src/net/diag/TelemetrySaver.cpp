#include "net/diag/TelemetrySaver.h"

#include "client/ZubVersionNumber.h"
#include "foundation/CallStack.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/www/WwwCall.h"
#include "platform/core/Build.h"
#include "platform/core/scene/ErrorGuard.h"

#include <nlohmann/json.hpp>

namespace quelt {

using platform::Required;
using zub::Field;
using zub::ZubLogger;

namespace {

const zub::Member members[] = {
    Required(Field<&TelemetrySaver::wwwEventSaveCall>("wwwEventSaveCall")),
    Required(Field<&TelemetrySaver::wwwTraceSaveCall>("wwwTraceSaveCall")),
};

void addBuild(nlohmann::ordered_json& json) {
    json["appversion"] = ZubVersionNumber::Instance().ToString();
    json["platform"] = platform::ThisBuild.PlatformName;
}

} // namespace

const zub::MemberTable TelemetrySaver::Members{"TelemetrySaver", &Component::Members, members};

void TelemetrySaver::SaveException(std::exception_ptr exception, const std::string& source) {
    Json json{{"message", zub::FullText(exception)}, {"method", source}};
    addBuild(json);
    SaveTraceOnServer(std::move(json), false);
}

void TelemetrySaver::SaveTraceOnServer(const std::string& message, std::string stackTrace,
                                       const std::string& source, bool includeStatsProperties) {
    if (stackTrace.empty()) stackTrace = zub::CallStack::Here().Text();
    const std::string trace = zub::Format("M:{0} | ST:{1}", message, stackTrace);
    ZubLogger::LogWarning("[TelemetrySaver] [SaveTraceOnServer] messageToSend: '{0}', source: '{1}'", trace,
                          source);
    SaveTraceOnServer({{"message", trace}, {"properties", {{"method", source}}}}, includeStatsProperties);
}

void TelemetrySaver::SaveTraceOnServer(Json json, bool includeStatsProperties) {
    Save(&TelemetrySaver::wwwTraceSaveCall, std::move(json), includeStatsProperties);
}

void TelemetrySaver::SaveEventOnServer(Json json, bool includeStatsProperties) {
    Save(&TelemetrySaver::wwwEventSaveCall, std::move(json), includeStatsProperties);
}

void TelemetrySaver::SaveEvent(const std::string& name, const Json& props, const Json& metrics) {
    SaveEventOnServer({{"name", name}, {"properties", props}, {"metrics", metrics}}, true);
}

void TelemetrySaver::AddStatsProperties(Json& json) {
    const auto properties = json.find("properties");
    if (properties == json.end())
        ZubLogger::LogError("[TelemetrySaver] [AddStatsProperties] Cannot find 'properties' field");
    else
        addBuild(*properties);
}

void TelemetrySaver::Save(platform::Handle<WwwCall> TelemetrySaver::*call, Json json,
                          bool includeStatsProperties) {
    platform::Guarded([&] {
        if (includeStatsProperties) AddStatsProperties(json);
        TelemetrySaver& saver = Make<TelemetrySaver>("TelemetrySaverPrefab");
        const WwwCall& server = *(saver.*call);
        saver.Send(server, server.GenerateJson(zub::ObjectExtensions::PrintJson(json)));
    });
}

} // namespace quelt
