#pragma once

#include "foundation/Logging.h"

namespace quelt {

// The log of everything on the board.
inline zub::ZubLog& BoardLog() {
    static const std::shared_ptr<zub::ZubLog> log = zub::ZubLogger::GetLog("battleboard");
    return *log;
}

} // namespace quelt
