#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/FocusScope.h"

#include <string>
#include <vector>

namespace platform {
class Button;
class InputField;
} // namespace platform

namespace quelt {

// Tab goes to the next control below, Enter presses the form's main button; neither is ever typed into the
// fields.
class InputsManager : public platform::Component, public platform::FormKeys {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::InputField>> inputFields;
    // Seconds of real time between two keys.
    float inputDelta = 0.5f;
    platform::Handle<platform::Button> onEnterButton;

    // The letter to take, or 0 for none.
    static char32_t ValidateInput(const std::string& text, int index, char32_t added);
    static void FilterInput(platform::InputField& field);
    // The same for events: "#Form.FilterInput(#Name)".
    void FilterField(platform::Handle<platform::InputField> field);
    bool TakesKeys() const override { return IsRunning(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void SelectBelow() const;

    double _inputStarted = -1e9;
};

} // namespace quelt
