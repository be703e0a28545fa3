#pragma once

#include "shell/popups/PopupBase.h"

#include <functional>
#include <string>
#include <vector>

namespace platform {
class InputField;
}

namespace quelt {

// Asks for a deck's name.
class DeckNamePopup : public PopupBase {
public:
    using OkAction = std::function<void(const std::string& name)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> nameInput;
    std::vector<OkAction> okActions;

    void AddOkAction(OkAction action) { okActions.push_back(std::move(action)); }
    void InitPopup() override;
    // "ok" hands over the name, without blanks around it and only if something is left.
    void DoAction(std::string action) override;
};

} // namespace quelt
