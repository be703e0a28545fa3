/*
 * A popup that is given an encounter, shows its name in InitPopup and accepts clicks from then on.
 */
#pragma once

#include "shell/popups/PopupBase.h"

#include <memory>

namespace platform {
class TextMesh;
}
namespace QueltServerCore {
struct CardScriptData;
}

namespace quelt {

// Names a scripted encounter.
class ResumeEncounterPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> encounterName;
    // Must be set before InitPopup. The popup shares ownership, so the data lasts as long as it
    // does.
    std::shared_ptr<const QueltServerCore::CardScriptData> encounter;

    void InitPopup() override;
    // InitPopup calls this itself once the name is set.
    void PopupOpened() override { clickAllowed = true; }
    void DoAction(std::string action) override;
};

} // namespace quelt
