/*
 * Turns the text of an answer that came with status 200 into a record, or passes it on as it is.
 * Both functions send the reply through AcceptedReply first, so a refusal told inside a good
 * answer reaches the caller as an HttpStatusException, just like one told by its status.
 */
#include "net/www/RecordRequest.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/www/ServerReply.h"

namespace quelt {

namespace {

constexpr int goodStatus = 200;

} // namespace

std::optional<HttpStatusException> ReadReply(const zub::ValueType& type, void* value,
                                             const std::string& reply) {
    try {
        const nlohmann::ordered_json json = AcceptedReply(reply);
        // Lists pass as well as objects; a bare number, or text that was no JSON, ends as "Unable
        // to parse result".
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

void SubmitAccepted(const ZubNetworkRequest& request, platform::Component& owner,
                    ZubNetworkExtensions::Success onSuccess, const ZubNetworkExtensions::Failure& onError) {
    const auto read = [onSuccess = std::move(onSuccess), onError](const std::string& reply) {
        try {
            AcceptedReply(reply);
        } catch (const zub::Error& refusal) {
            return onError(HttpStatusException(goodStatus, refusal.Message()));
        }
        // Stands outside the try, so that an error thrown by onSuccess is not taken for a refusal
        // and onError does not run after it.
        onSuccess(reply);
    };
    ZubNetworkExtensions::SubmitOnce(request, owner, read, onError);
}

} // namespace quelt
