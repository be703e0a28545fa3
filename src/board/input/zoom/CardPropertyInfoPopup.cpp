/*
 * Writes a name and its explanation into the two texts of a popup, which are registered as
 * required and used without a check; showing the popup is left to the caller.
 */
#include "board/input/zoom/CardPropertyInfoPopup.h"

#include "platform/ui/TextMesh.h"

namespace quelt {

const zub::Member CardPropertyInfoPopup::members_[] = {
    platform::Required(zub::Field<&CardPropertyInfoPopup::title>("title")),
    platform::Required(zub::Field<&CardPropertyInfoPopup::description>("description")),
};
const zub::MemberTable CardPropertyInfoPopup::Members{"CardPropertyInfoPopup", &PopupBase::Members,
                                                      CardPropertyInfoPopup::members_};

void CardPropertyInfoPopup::SetInfo(const std::string& name, const std::string& text) {
    title->SetText(name);
    description->SetText(text);
}

} // namespace quelt
