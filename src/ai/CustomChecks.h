#pragma once

#include "engine/scripting/ScriptViews.h"

namespace QueltServerCore {

// Checks that evaluation scripts can call through their global "check".
struct CustomChecks {
    // Whether some champsCount or more of the cards have a combined defense of at most lessThan.
    static bool Ls_N_Or_More_Combined_Defense_M_Or_Less(const ScriptCards& cards, int champsCount,
                                                        int lessThan);
};

const platform::LuaClass<CustomChecks>& LuaTypeOf(const CustomChecks*);

} // namespace QueltServerCore
