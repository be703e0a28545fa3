#pragma once

#include "foundation/Aes128Key.h"
#include "foundation/Exceptional.h"
#include "foundation/ObjectExtensions.h"
#include "net/rtnet/NetworkTypes.h"

namespace quelt {

struct WwwRun;

// Turns answers of the game server into texts and records. A failure is a NetworkException, which tells what
// the caller can do about it.
struct NetworkHelpers {
    // The plain text of an encrypted one. Whatever is wrong with it is one failure, "Error decoding aes".
    static zub::Exceptional<std::string> DecryptAes(std::string_view text, const zub::Aes128Key& key);
    // The text of a good run.
    static zub::Exceptional<std::string> GetWwwText(const WwwRun& run);
    // The encrypted data in a reply.
    static zub::Exceptional<std::string> GetResultMessage(std::string_view reply);
    // All three in a row.
    static zub::Exceptional<std::string> GetDecrypted(const WwwRun& run, const zub::Aes128Key& key);

    // A text that is no such record is logged: nothing for replies that hold tokens.
    template <class Record>
    static zub::Exceptional<Record> ParseJson(std::string_view text) {
        auto record = zub::Exceptional<Record>::From(
            [&] { return zub::ObjectExtensions::DeSerializeJson<Record>(text); });
        if (record.IsException()) LogParseError(text, record.Exception());
        return record;
    }

private:
    static void LogParseError(std::string_view text, std::exception_ptr error);
};

} // namespace quelt
