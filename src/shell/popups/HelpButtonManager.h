#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class HelpMessagePopup;

// Stands on a help button and opens the help when it is clicked. Once the player has ticked "do not show
// again" and confirmed, the button is gone for good.
class HelpButtonManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // When the scene names none, the first one of all loaded scenes.
    platform::Handle<HelpMessagePopup> helpMessagePopup;
    // The setting that keeps the player's choice.
    std::string prefsKey;
    std::string helpTitle;
    std::string helpMessage;
    std::string checkboxLabel;

    void OnClick();

protected:
    void OnWake() override;

private:
    void LeaveWhenUnwanted();
    void Confirm(bool isUnwanted);
};

} // namespace quelt
