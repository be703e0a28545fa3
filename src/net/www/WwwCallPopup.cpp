#include "net/www/WwwCallPopup.h"

#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"

#include <nlohmann/json.hpp>

namespace quelt {

using Json = nlohmann::ordered_json;
using platform::Required;
using Reply = zub::Exceptional<Json>;

namespace {

const zub::Member members[] = {
    Required(zub::Field<&WwwCallPopup::_title>("_title")),
    Required(zub::Field<&WwwCallPopup::_cancelButton>("_cancelButton")),
    platform::Operation<&WwwCallPopup::Cancel>("Cancel"),
};

// Empty when there is no such text.
std::string textOf(const Json& json, const char* name) {
    const auto member = json.is_object() ? json.find(name) : json.end();
    return member != json.end() && member->is_string() ? member->get<std::string>() : std::string();
}

} // namespace

const zub::MemberTable WwwCallPopup::Members{"WwwCallPopup", &Component::Members, members};

Reply WwwCallPopup::ParseResult(const std::string& text) {
    Json reply = Json::parse(text, nullptr, false);
    const std::string result = textOf(reply, "result"), message = textOf(reply, "message");
    if (zub::EqualsIgnoreCase(result, "ok")) return Reply::With(std::move(reply));
    const bool isRefused = zub::EqualsIgnoreCase(result, "err") && !message.empty();
    return Reply::Raise(isRefused ? message : "Unable to parse result");
}

void WwwCallPopup::Cancel() {
    Owner().SetActive(false);
}

void WwwCallPopup::SetTitle(std::string title) {
    _title->SetText(title.empty() ? "Please wait" : std::move(title));
}

} // namespace quelt
