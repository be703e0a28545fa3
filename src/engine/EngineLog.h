#pragma once

#include "engine/GameContext.h"

#include <fmt/core.h>
#include <utility>

namespace QueltServerCore {

void WriteEngineLog(const std::string& message);

// Writes to the engine's log, unless the game is only being tried out.
template <class... Arguments>
void LogInfo(const GameContext& context, fmt::format_string<Arguments...> format, Arguments&&... arguments) {
    if (context.RecordsActions) WriteEngineLog(fmt::format(format, std::forward<Arguments>(arguments)...));
}

} // namespace QueltServerCore
