#include "net/www/RecordRequest.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/www/ServerReply.h"

namespace quelt {

std::optional<HttpStatusException> ReadReply(const zub::ValueType& type, void* value,
                                             const std::string& reply) {
    constexpr int goodStatus = 200;
    try {
        const nlohmann::ordered_json json = AcceptedReply(reply);
        if (!json.is_structured()) throw zub::FormatError("The answer is no record");
        type.FromJson(value, json);
        return {};
    } catch (const zub::FormatError&) {
        // For engineers.
        zub::ZubLogger::LogException(std::current_exception());
        return HttpStatusException(goodStatus, "Unable to parse result");
    } catch (const zub::Error& error) {
        return HttpStatusException(goodStatus, error.Message());
    }
}

} // namespace quelt
