#include "net/www/ServerReply.h"

#include "foundation/Errors.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Text.h"

namespace quelt {

namespace {

// Empty when there is no such text.
std::string textOf(const nlohmann::ordered_json& json, const char* name) {
    const nlohmann::ordered_json* member = zub::ObjectExtensions::FindMember(json, name);
    return member && member->is_string() ? member->get<std::string>() : std::string();
}

} // namespace

ServerReply::ServerReply(const std::string& text)
    : Json(nlohmann::ordered_json::parse(text, nullptr, false)), Result(textOf(Json, "result")) {
    if (zub::EqualsIgnoreCase(Result, "err")) Message = textOf(Json, "message");
}

bool ServerReply::IsOk() const {
    return zub::EqualsIgnoreCase(Result, "ok");
}

void ServerReply::MustNotRefuse() const {
    if (zub::EqualsIgnoreCase(Result, "err")) throw zub::Error(Message);
}

} // namespace quelt
