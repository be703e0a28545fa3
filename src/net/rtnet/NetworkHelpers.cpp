/*
 * Takes a finished request through three steps: the text of a good answer, the encrypted data out
 * of its envelope, and the plain text. Each step returns a value or an exception, and SelectMany
 * hands only a value on to the next, so GetDecrypted ends with the first failure. The status in a
 * NetworkException tells the caller whether to repeat the call, open the game anew or give up.
 */
#include "net/rtnet/NetworkHelpers.h"

#include "foundation/AesUtils.h"
#include "foundation/Logging.h"
#include "net/diag/TelemetrySaver.h"
#include "net/rtnet/NetworkRecords.h"
#include "net/www/WwwRun.h"

namespace quelt {

namespace {

using Text = zub::Exceptional<std::string>;

Text fail(const std::string& message, NetworkStatus status) {
    return Text::Raise(std::make_exception_ptr(NetworkException(message, status)));
}

// Only a missing or late reply may be repeated. Apart from 409, every other code is final, 500 for
// example.
NetworkStatus statusOf(const WwwRun& run) {
    switch (run.ResponseCode) {
    case WwwRun::NoReply:
    case WwwRun::TimedOut:
        return NetworkStatus::RetryRequred;
    case 409:
        return NetworkStatus::OutOfSync;
    default:
        return NetworkStatus::FatalError;
    }
}

} // namespace

Text NetworkHelpers::DecryptAes(std::string_view text, const zub::Aes128Key& key) {
    // From catches what the decoder throws, and the cause is dropped in favour of the one message.
    const auto plain = Text::From([&] { return zub::AesUtils::DecodeAes128String(text, key); });
    return plain.IsException() ? fail("Error decoding aes", NetworkStatus::FatalError) : plain;
}

Text NetworkHelpers::GetWwwText(const WwwRun& run) {
    if (run.IsGood()) return Text(run.Text);
    zub::ZubLogger::LogWarning("[GetWwwText] run.ResponseCode = " + std::to_string(run.ResponseCode));
    const NetworkStatus status = statusOf(run);
    // Only final errors are also sent to the server; timeouts and 409 leave just the warning
    // above.
    if (status == NetworkStatus::FatalError)
        TelemetrySaver::SaveTraceOnServer("Server answer with error", run.TextOrError(),
                                          "NetworkHelpers.GetWwwText", true);
    return fail(run.TextOrError(), status);
}

Text NetworkHelpers::GetResultMessage(std::string_view reply) {
    return ParseJson<NetworkEncryptedResult>(reply).SelectMany([](const NetworkEncryptedResult& result) {
        if (result.result == NetworkEncryptedResultEnum::err)
            return fail(result.message, NetworkStatus::FatalError);
        // An "ok" without data is no final error: the caller may ask again.
        if (result.data.empty()) return fail("Null data", NetworkStatus::RetryRequred);
        return Text(result.data);
    });
}

Text NetworkHelpers::GetDecrypted(const WwwRun& run, const zub::Aes128Key& key) {
    return GetWwwText(run).SelectMany(&GetResultMessage).SelectMany([&](const std::string& data) {
        return DecryptAes(data, key);
    });
}

void NetworkHelpers::LogParseError(std::string_view text, std::exception_ptr error) {
    zub::ZubLogger::LogError("Error parsing '" + std::string(text) + "' | ex = " + zub::MessageOf(error));
}

} // namespace quelt
