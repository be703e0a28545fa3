#pragma once

#include "shell/popups/PopupBase.h"

#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class AssignDamageInput;
class ButtonWithTextMesh;

// Says that damage is to be shared out, and ends it.
class AssignDamagePhasePopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ButtonWithTextMesh> buttonApply, buttonReset, buttonCancel;
    platform::Handle<platform::TextMesh> title, description;
    platform::Handle<platform::TextMesh> rest; // why it cannot be applied yet; may be missing

    void Init(platform::Handle<AssignDamageInput> component, bool withCancel);
    void SetTexts(const std::string& titleText, const std::string& descriptionText);
    void AllowApplyStatus(bool status);
    void ShowRest(int damage);
    void DoAction(std::string actionType) override;

private:
    static const zub::Member members_[];

    platform::Handle<AssignDamageInput> _component;
};

} // namespace quelt
