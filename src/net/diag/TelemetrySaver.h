#pragma once

#include "net/diag/BackgroundSaver.h"

#include <nlohmann/json_fwd.hpp>

#include <exception>

namespace quelt {

// Tells the game server of errors and abnormal states. None of these operations throws; what cannot be sent
// is told in the log.
class TelemetrySaver : public BackgroundSaver {
public:
    using Json = nlohmann::ordered_json;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<WwwCall> wwwEventSaveCall;
    platform::Handle<WwwCall> wwwTraceSaveCall;

    static void SaveException(std::exception_ptr exception, const std::string& source);
    // An empty stack trace stands for the caller's own.
    static void SaveTraceOnServer(const std::string& message, std::string stackTrace,
                                  const std::string& source, bool includeStatsProperties = true);
    // With the flag, version and platform join the object's "properties".
    static void SaveTraceOnServer(Json json, bool includeStatsProperties);
    static void SaveEventOnServer(Json json, bool includeStatsProperties);
    static void SaveEvent(const std::string& name, const Json& props, const Json& metrics);

private:
    static void AddStatsProperties(Json& json);
    static void Save(platform::Handle<WwwCall> TelemetrySaver::*call, Json json, bool includeStatsProperties);
};

} // namespace quelt
