#pragma once

#include "foundation/Members.h"
#include "net/www/ZubNetworkExtensions.h"

namespace quelt {

// Fills a record, or a list of them, from an answer that came as a success. Gives the failure when the server
// refuses something in it, when it comes from somebody else, or cannot be read.
std::optional<HttpStatusException> ReadReply(const zub::ValueType& type, void* value,
                                             const std::string& reply);
template <class Record>
std::optional<HttpStatusException> ReadReply(Record& record, const std::string& reply) {
    return ReadReply(zub::TypeOf<Record>(), &record, reply);
}

// Asks the game server once for a record or a list of them, in the name of a component that nobody hides
// meanwhile. Exactly one of the two is called.
template <class Record>
void FetchRecord(const ZubNetworkRequest& request, platform::Component& owner,
                 std::function<void(const Record&)> onSuccess, ZubNetworkExtensions::Failure onError) {
    const auto read = [onSuccess = std::move(onSuccess), onError](const std::string& reply) {
        Record record;
        if (const auto failure = ReadReply(record, reply)) return onError(*failure);
        onSuccess(record);
    };
    ZubNetworkExtensions::SubmitOnce(request, owner, read, onError);
}

// The same where the answer is no record, or of no interest, but the server may refuse something in it.
void SubmitAccepted(const ZubNetworkRequest& request, platform::Component& owner,
                    ZubNetworkExtensions::Success onSuccess, const ZubNetworkExtensions::Failure& onError);

} // namespace quelt
