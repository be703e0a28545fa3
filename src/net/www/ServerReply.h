#pragma once

#include <nlohmann/json.hpp>
#include <string>

namespace quelt {

// A reply of the game server: {"result": "ok", ...} or {"result": "err", "message": "..."}. For source files
// only: it brings the whole JSON library along.
struct ServerReply {
    // Takes any text; one that is no such object is not good, and has neither result nor message.
    explicit ServerReply(const std::string& text);

    // Discarded when the text was no JSON, or one that no server sends in earnest.
    nlohmann::ordered_json Json;
    std::string Result;
    // What the server says of its refusal, in "message" or "Error".
    std::string Message;

    bool IsOk() const;
};

// The document of an answer that came as a success. The server tells some failures in such answers: they are
// thrown with the words for the player. So are web pages, which come from somebody on the way to the server,
// such as a network that wants a login first: a deck that they "accept" is not saved.
nlohmann::ordered_json AcceptedReply(const std::string& text);

} // namespace quelt
