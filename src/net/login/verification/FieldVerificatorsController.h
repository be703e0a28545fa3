#pragma once

#include "net/login/verification/IInputFieldVerificator.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace quelt {

class TruncatedTextWithHint;

struct InputFieldVerificatorEntry : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int priority = 0;
    platform::Handle<IInputFieldVerificator> verificator;
};

// The checks of one form. They keep quiet until the form is first sent:
//
//     verificators->SetActive(true);
//     if (!verificators->IsValid()) return; // the player reads why
class FieldVerificatorsController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Of several complaints the one with the highest priority is told, errors first.
    std::vector<InputFieldVerificatorEntry> verificators;
    platform::Handle<TruncatedTextWithHint> errorText;
    std::shared_ptr<VerificationColorDictionary> statusColorDictionary;
    platform::Event<> OnUserInputted;

    void SetActive(bool active);
    // Known once they are active.
    bool IsValid() const { return !currentInvalidErrorVerificatorIdx_; }
    std::optional<std::pair<InputFieldStatus, std::string>> ErrorMessage() const;

protected:
    void OnStart() override;

private:
    // The most important one of this status; null when there is none.
    const InputFieldVerificatorEntry* Foremost(InputFieldStatus status) const;
    void Evaluate();

    std::optional<int> currentInvalidErrorVerificatorIdx_;
    bool isActive_ = false;
};

} // namespace quelt
