/*
 * Opens with an empty, active name field and, on "ok", hands the trimmed name to the registered
 * actions.
 */
#include "screens/deckbuilder/view/DeckNamePopup.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/InputField.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&DeckNamePopup::nameInput>("nameInput")),
    platform::Operation<&DeckNamePopup::InitPopup>("InitPopup"),
};

} // namespace

const zub::MemberTable DeckNamePopup::Members{"DeckNamePopup", &PopupBase::Members, members};

void DeckNamePopup::InitPopup() {
    Owner().SetActive(true);
    nameInput->SetText("");
    nameInput->Activate();
    PopupOpened();
}

void DeckNamePopup::DoAction(std::string action) {
    if (!clickAllowed) return zub::ZubLogger::LogWarning("Click is not allowed yet");
    // Closes before the checks, so an unknown action or an empty name also ends the dialogue,
    // though no action runs.
    HideInstantly();
    if (zub::ToLower(zub::Trim(action)) != "ok")
        return zub::ZubLogger::LogWarning("Action '{0}' is not mapped!", action);
    const std::string name(zub::Trim(nameInput->Text()));
    if (name.empty()) return;
    // Walks over a copy, so an action may call AddOkAction without breaking the loop.
    for (const OkAction& rename : std::vector(okActions)) rename(name);
}

} // namespace quelt
