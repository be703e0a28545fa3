#pragma once

#include "foundation/Routine.h"
#include "platform/core/WebForm.h"

#include <exception>
#include <string>
#include <utility>
#include <vector>

namespace quelt {

// Tells the maker what happens in the game and what fails. Nothing waits for it: what cannot be sent is lost.
// Without an address nothing is sent.
class ZubTelemetry {
public:
    using Properties = platform::WebPairs;
    using Metrics = std::vector<std::pair<std::string, double>>;

    static void Initialize(std::string appName, std::string eventsBaseUrl, std::string exceptionsBaseUrl);
    static void Initialize(std::string uri);

    static void TrackEvent(const std::string& name, const Properties& props = {},
                           const Metrics& metrics = {{"count", 1}});
    static void TrackError(std::exception_ptr exception, const Properties& props = {});
    // Goes to the service for exceptions, and logs what came of it.
    static zub::Routine TrackError(std::string source, std::exception_ptr exception);

private:
    static void Post(const char* path, const Properties& form);

    static std::string AppName, BaseUrl, ExceptionsBaseUrl;
};

// An event of the game itself, to the service that the configuration names.
void TrackUsage(const std::string& name, const ZubTelemetry::Properties& props = {},
                const ZubTelemetry::Metrics& metrics = {{"count", 1}});

} // namespace quelt
