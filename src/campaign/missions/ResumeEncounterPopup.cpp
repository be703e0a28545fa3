/*
 * Writes the encounter's name into the popup and then allows clicks, which so far lead to nothing.
 */
#include "campaign/missions/ResumeEncounterPopup.h"

#include "engine/encounters/CardScriptData.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Bindings.h"
#include "platform/ui/TextMesh.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&ResumeEncounterPopup::encounterName>("encounterName"))};

} // namespace

const zub::MemberTable ResumeEncounterPopup::Members{"ResumeEncounterPopup", &PopupBase::Members, members};

void ResumeEncounterPopup::InitPopup() {
    // The encounter must be set before this call, as it is read without a test.
    encounterName->SetText(encounter->Name);
    PopupOpened();
}

// So far it has no buttons that do anything.
void ResumeEncounterPopup::DoAction(std::string) {
    // Only a click before PopupOpened is logged; later ones pass silently.
    if (!clickAllowed)
        zub::ZubLogger::LogWarning("[ResumeEncounterPopup] [DoAction] clicking is not allowed yet");
}

} // namespace quelt
