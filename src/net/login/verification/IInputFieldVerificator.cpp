/*
 * Ties a verificator to its input field: while active it hands each new text to the derived
 * class's OnUserInput, and it tells its listeners of every new status through OnStateUpdated.
 */
#include "net/login/verification/IInputFieldVerificator.h"

#include "platform/ui/Graphic.h"
#include "platform/ui/InputField.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&IInputFieldVerificator::inputField>("inputField")),
    Required(Field<&IInputFieldVerificator::statusColorDictionary>("statusColorDictionary")),
    Field<&IInputFieldVerificator::outlines>("outlines"),
};

} // namespace

const zub::MemberTable IInputFieldVerificator::Members{"IInputFieldVerificator", &Component::Members,
                                                       members};

void IInputFieldVerificator::SetStatus(InputFieldStatus status) {
    status_ = status;
    const platform::Color color = (*statusColorDictionary)[status];
    for (const auto& outline : outlines) outline->SetColor(color);
    OnStateUpdated.Raise();
}

void IInputFieldVerificator::Activate() {
    // A second Activate adds no second listener but still judges the text again.
    if (!isActive_)
        listener_ = inputField->OnValueChanged.Add(*this, [this](const std::string& text) {
            OnUserInput(text);
            OnStateUpdated.Raise();
        });
    // Judges what is already in the field, since the listener hears only later changes.
    OnUserInput(inputField->Text());
    isActive_ = true;
    OnStateUpdated.Raise();
}

void IInputFieldVerificator::Deactivate() {
    // OnWake comes here before any Activate, when listener_ holds no id from Add.
    if (isActive_) inputField->OnValueChanged.Remove(listener_);
    SetStatus(InputFieldStatus::Normal);
    isActive_ = false;
    OnStateUpdated.Raise();
}

} // namespace quelt
