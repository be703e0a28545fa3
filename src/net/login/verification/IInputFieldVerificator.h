#pragma once

#include "net/login/verification/VerificationColorDictionary.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {
class Graphic;
class InputField;
} // namespace platform

namespace quelt {

// Judges the text of one field and marks the field accordingly: from the moment that its form activates it,
// at every change of the text.
class IInputFieldVerificator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::InputField> inputField;
    std::shared_ptr<VerificationColorDictionary> statusColorDictionary;
    // They take the colour of the status.
    std::vector<platform::Handle<platform::Graphic>> outlines;
    platform::Event<> OnStateUpdated;

    InputFieldStatus Status() const { return status_; }
    void SetStatus(InputFieldStatus status);
    bool IsActive() const { return isActive_; }
    void Activate();
    void Deactivate();

    // What is wrong with the text as it is now.
    virtual std::string Message() const = 0;
    virtual void OnUserInput(const std::string& text) = 0;

protected:
    void OnWake() override { Deactivate(); }

private:
    InputFieldStatus status_ = InputFieldStatus::Normal;
    bool isActive_ = false;
    int listener_ = 0;
};

} // namespace quelt
