#include "net/www/WwwRun.h"

#include "foundation/Text.h"

namespace quelt {

std::string WwwRun::StripError(const std::string& msg) {
    return std::string(zub::Trim(zub::ReplaceAll(msg, "EX", " ")));
}

std::string WwwRun::TextOrError() const {
    const bool isForPlayers = Error.empty() || (!Text.empty() && ResponseCode != 403);
    return isForPlayers ? StripError(Text) : Error;
}

} // namespace quelt
