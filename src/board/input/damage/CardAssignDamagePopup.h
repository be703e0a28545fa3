/*
 * Declares the popup that shows one pair of source and target and takes the clicks that change it.
 * It keeps no amounts of its own: they come in with each UpdateData.
 */
#pragma once

#include "shell/popups/PopupBase.h"

#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class AssignDamageInput;
class AssignDamageState;
class ButtonWithTextMesh;

// Corrects the damage that one card deals to one target.
class CardAssignDamagePopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ButtonWithTextMesh> buttonPlus, buttonMinus;
    platform::Handle<platform::TextMesh> title, description, damageValue;
    platform::Handle<platform::TextMesh> rest; // may be missing

    void Init(platform::Handle<AssignDamageInput> component) { _component = component; }
    void UpdateData(const AssignDamageState& state);
    void DoAction(std::string actionType) override;

private:
    static const zub::Member members_[];

    // DoAction uses it without a check, so Init must come before the first click.
    platform::Handle<AssignDamageInput> _component;
};

} // namespace quelt
