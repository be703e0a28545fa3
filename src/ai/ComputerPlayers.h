#pragma once

#include "ai/IQueltAi.h"

#include <string>

namespace QueltServerCore {

// The computer player of that name: "search" (VaskAi2), "random", "VaskAi", "NewQueltAi". Anything else is a
// file with a Lua script (LuaScriptAi). The seed decides what the player leaves to chance. Throws a FileError
// when there is no such file.
std::unique_ptr<IQueltAi> MakeComputerPlayer(const std::string& name, int seed);

} // namespace QueltServerCore
