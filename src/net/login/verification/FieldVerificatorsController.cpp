/*
 * Gathers the verdicts of a form's verificators into one line of text and one answer on validity.
 * OnStart subscribes to each verificator; from then on a change of state leads to Evaluate, which
 * ranks the complaints, writes the foremost one and raises OnUserInputted. SetActive switches all
 * verificators together.
 */
#include "net/login/verification/FieldVerificatorsController.h"

#include "shell/popups/TruncatedTextWithHint.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = FieldVerificatorsController;

const zub::Member entryMembers[] = {Field<&InputFieldVerificatorEntry::priority>("priority"),
                                    Field<&InputFieldVerificatorEntry::verificator>("verificator")};
const zub::Member members[] = {
    Field<&This::verificators>("verificators"),
    Required(Field<&This::errorText>("errorText")),
    Required(Field<&This::statusColorDictionary>("statusColorDictionary")),
};

} // namespace

const zub::MemberTable InputFieldVerificatorEntry::Members{"InputFieldVerificatorEntry", nullptr,
                                                           entryMembers};
const zub::MemberTable This::Members{"FieldVerificatorsController", &Component::Members, members};

void This::OnStart() {
    for (const auto& entry : verificators)
        entry.verificator->OnStateUpdated.Add(*this, [this] { Evaluate(); });
    // SetActive returns early when nothing changes, so the flag is first set to true to make the
    // call below really deactivate and evaluate.
    isActive_ = true;
    SetActive(false);
}

void This::SetActive(bool active) {
    if (active == isActive_) return;
    // Each verificator raises its event while it switches, so Evaluate also runs on a
    // half-switched form; the call after the loop sees them all.
    for (const auto& entry : verificators)
        active ? entry.verificator->Activate() : entry.verificator->Deactivate();
    isActive_ = active;
    Evaluate();
}

const InputFieldVerificatorEntry* This::Foremost(InputFieldStatus status) const {
    const InputFieldVerificatorEntry* foremost = nullptr;
    // Strictly greater, so of equal priorities the first in the list wins: with 1, 5, 5 it is the
    // second entry.
    for (const auto& entry : verificators)
        if (entry.verificator->Status() == status && (!foremost || entry.priority > foremost->priority))
            foremost = &entry;
    return foremost;
}

std::optional<std::pair<InputFieldStatus, std::string>> This::ErrorMessage() const {
    for (const InputFieldStatus status : {InputFieldStatus::Error, InputFieldStatus::Warning})
        if (const auto* entry = Foremost(status)) return std::pair(status, entry->verificator->Message());
    return std::nullopt;
}

void This::Evaluate() {
    const auto* invalid = Foremost(InputFieldStatus::Error);
    // Holds the priority, not an index; IsValid asks only whether there is a value, so an error of
    // priority 0 counts too.
    currentInvalidErrorVerificatorIdx_ = invalid ? std::optional(invalid->priority) : std::nullopt;
    const auto message = ErrorMessage();
    errorText->SetText(message ? message->second : "");
    if (message) errorText->SetTextColor((*statusColorDictionary)[message->first]);
    OnUserInputted.Raise();
}

} // namespace quelt
