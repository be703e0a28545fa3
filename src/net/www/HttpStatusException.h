#pragma once

#include "foundation/Errors.h"

#include <cstdint>

namespace quelt {

// A request that failed: the message is the server's answer, or why there was none. The status is 0 without
// an answer.
class HttpStatusException : public zub::Error {
public:
    // The status with which the game server says that it does not know the player's token.
    static constexpr int UnknownToken = 401;

    HttpStatusException(std::int64_t statusCode, std::string message)
        : Error(std::move(message)), StatusCode(statusCode) {}
    const char* TypeName() const override { return "HttpStatusException"; }
    // Of a request that could not even be made, because the player's token does not fit into one.
    static HttpStatusException BadToken() { return {UnknownToken, "Please sign in again."}; }

    std::int64_t StatusCode;
};

} // namespace quelt
