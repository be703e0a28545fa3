/*
 * Handles Tab and Enter for a form, frame by frame. Both keys share one pause, counted from the
 * last key that was handled. Tab moves the selection down; Enter clicks the main button or,
 * failing that, moves down too. A validator added to the fields at the start keeps the characters
 * of these keys out of the text.
 */
#include "shell/input/InputsManager.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Input.h"
#include "platform/ui/InputField.h"
#include "platform/ui/UserInterface.h"

using platform::Key;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&InputsManager::inputFields>("inputFields"),
    Field<&InputsManager::inputDelta>("inputDelta"),
    Field<&InputsManager::onEnterButton>("onEnterButton"),
    platform::Operation<&InputsManager::FilterField>("FilterInput"),
};

} // namespace

const zub::MemberTable InputsManager::Members{"InputsManager", &Component::Members, members};

void InputsManager::OnStart() {
    for (const auto& field : inputFields)
        if (field) field->Validators.push_back(ValidateInput);
}

char32_t InputsManager::ValidateInput(const std::string&, int, char32_t added) {
    // A line feed passes here; FilterInput is what replaces those.
    return added == U'\t' || added == U'\r' ? 0 : added;
}

void InputsManager::FilterInput(platform::InputField& field) {
    // The length 1 is needed: made from the bare literal, the view would end at the zero character
    // and be empty.
    field.SetText(zub::ReplaceAll(field.Text(), "\n", std::string_view("\0", 1)));
}

void InputsManager::FilterField(platform::Handle<platform::InputField> field) {
    FilterInput(*field);
}

void InputsManager::OnFrame() {
    const double now = zub::Clock::Current().RealTime();
    // With a pause of 0.5, a key handled at 10.0 s blocks both keys until 10.5 s. The very low
    // start value of _inputStarted lets the first key through at once.
    if (now - _inputStarted < inputDelta) return;
    const platform::Input& keys = platform::Input::KeysFor(Owner());
    if (keys.WasHeld(Key::Tab)) {
        zub::ZubLogger::Log("Tab pressed " + zub::NumberText(static_cast<float>(now)));
        _inputStarted = now;
        SelectBelow();
    }
    if (!keys.WasHeld(Key::Return) && !keys.WasHeld(Key::KeypadEnter)) return;
    zub::ZubLogger::Log("Enter pressed " + zub::NumberText(static_cast<float>(now)));
    _inputStarted = now;
    // A missing or disabled button doesn't swallow Enter: the key then acts like Tab.
    if (onEnterButton && onEnterButton->IsInteractable())
        onEnterButton->OnClick.Raise();
    else
        SelectBelow();
}

void InputsManager::SelectBelow() const {
    const auto selected = platform::UserInterface::Current().Focus().Selected();
    // With nothing selected, or something that is no Selectable, the selection stays as it is.
    const auto control = selected ? selected->Get<platform::Selectable>() : nullptr;
    if (!control) return;
    if (const auto below = control->FindBelow()) below->Select();
}

} // namespace quelt
