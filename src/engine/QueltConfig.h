#pragma once

namespace QueltServerCore {

struct QueltConfig {
    // The version of the rules that client and game server must share.
    static constexpr int coreVersion = 69;
};

} // namespace QueltServerCore
