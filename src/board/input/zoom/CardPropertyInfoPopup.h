/*
 * Declares a popup whose two texts are replaced together by SetInfo, while the means to show it
 * are inherited.
 */
#pragma once

#include "shell/popups/PopupBase.h"

#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

// Explains one property of a card.
class CardPropertyInfoPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> title, description;

    void SetInfo(const std::string& name, const std::string& text);

private:
    static const zub::Member members_[];
};

} // namespace quelt
