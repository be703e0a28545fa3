/*
 * Fetches the telemetry address from the configuration on each call.
 */
#include "engine/QueltConfig.h"

#include "foundation/Configuration.h"

namespace QueltServerCore {

std::string QueltConfig::TelemetryUrl() {
    return zub::Configuration::Value("telemetry");
}

} // namespace QueltServerCore
