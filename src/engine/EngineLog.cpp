/*
 * Sends messages to one named log, fetched at the first call and kept.
 */
#include "engine/EngineLog.h"

#include "foundation/Logging.h"

namespace QueltServerCore {

void WriteEngineLog(const std::string& message) {
    static const std::shared_ptr<zub::ZubLog> log = zub::ZubLogger::GetLog("QueltServerCore");
    log->Log(message);
}

} // namespace QueltServerCore
