#pragma once

#include <string>

namespace QueltServerCore {

struct QueltConfig {
    // The version of the rules that client and game server must share.
    static constexpr int coreVersion = 69;
    // Where usage events go; empty when none are wanted.
    static std::string TelemetryUrl();
};

} // namespace QueltServerCore
