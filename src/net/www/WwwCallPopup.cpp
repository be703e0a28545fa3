/*
 * Gives the waiting boxes their common parts: a title, a way to cancel, and the reading of a reply
 * into either a document or an error.
 */
#include "net/www/WwwCallPopup.h"

#include "net/www/ServerReply.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Required;

namespace {

const zub::Member members[] = {
    Required(zub::Field<&WwwCallPopup::_title>("_title")),
    Required(zub::Field<&WwwCallPopup::_cancelButton>("_cancelButton")),
    platform::Operation<&WwwCallPopup::Cancel>("Cancel"),
};

} // namespace

const zub::MemberTable WwwCallPopup::Members{"WwwCallPopup", &Component::Members, members};

zub::Exceptional<nlohmann::ordered_json> WwwCallPopup::ParseResult(const std::string& text) {
    using Result = zub::Exceptional<nlohmann::ordered_json>;
    ServerReply reply(text);
    if (reply.IsOk()) return Result::With(std::move(reply.Json));
    // Text that is no JSON ends here too, and has no message, so it gets the fixed words.
    return Result::Raise(reply.Message.empty() ? "Unable to parse result" : reply.Message);
}

void WwwCallPopup::Cancel() {
    // Hiding is enough to cancel, since routines started on this object do not run on while it is
    // hidden.
    Owner().SetActive(false);
}

void WwwCallPopup::SetTitle(std::string title) {
    _title->SetText(title.empty() ? "Please wait" : std::move(title));
}

} // namespace quelt
