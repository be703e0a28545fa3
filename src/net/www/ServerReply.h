#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace quelt {

// A reply of the game server: {"result": "ok", ...} or {"result": "err", "message": "..."}. For source files
// only: it brings the whole JSON library along.
struct ServerReply {
    // Takes any text; one that is no such object is not good, and has neither result nor message.
    explicit ServerReply(const std::string& text);

    nlohmann::ordered_json Json;
    std::string Result;
    // What the server says of its refusal.
    std::string Message;

    bool IsOk() const;
    // Throws an error with the message when the server has refused.
    void MustNotRefuse() const;
};

} // namespace quelt
