/*
 * Parses the game server's replies and sorts refusals from answers. Text that cannot be parsed
 * becomes a discarded JSON value instead of an exception.
 */
#include "net/www/ServerReply.h"

#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

namespace quelt {

using Json = nlohmann::ordered_json;

namespace {

Json read(const std::string& text) {
    try {
        return zub::ObjectExtensions::ParseJson(text);
    } catch (const zub::FormatError&) {
        return Json(Json::value_t::discarded);
    }
}

// Empty when there is no such text.
std::string textOf(const Json& json, const char* name) {
    const Json* member = zub::ObjectExtensions::FindMember(json, name);
    return member && member->is_string() ? member->get<std::string>() : std::string();
}

} // namespace

// Result is read out of Json, which works because Json is declared first and so is filled first.
ServerReply::ServerReply(const std::string& text) : Json(read(text)), Result(textOf(Json, "result")) {
    if (IsOk()) return;
    Message = textOf(Json, "message");
    if (Message.empty()) Message = textOf(Json, "Error");
}

bool ServerReply::IsOk() const {
    return zub::EqualsIgnoreCase(Result, "ok");
}

// Only "err" counts as a refusal here. A document without a result passes, and so does the
// discarded value, which callers have to test for themselves.
Json AcceptedReply(const std::string& text) {
    if (zub::Trim(text).starts_with('<'))
        throw zub::Error("The game server has not answered. Please check your connection and try again.");
    ServerReply reply(text);
    if (zub::EqualsIgnoreCase(reply.Result, "err"))
        throw zub::Error(reply.Message.empty() ? "The server has refused this request." : reply.Message);
    // Without std::move the member would be copied.
    return std::move(reply.Json);
}

} // namespace quelt
