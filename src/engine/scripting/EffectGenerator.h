#pragma once

#include "platform/core/LuaBinding.h"

namespace QueltServerCore {

// The functions with which card scripts build effects: the global "e" of generator scripts.
struct EffectGenerator {
    static const platform::LuaType& Functions();
};

} // namespace QueltServerCore
