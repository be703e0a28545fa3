/*
 * Shows a panel while the computer player thinks and, in development builds, keeps a progress text
 * on it up to date through a routine that runs until HideThinking stops it.
 */
#include "board/ui/AiBattleboard.h"

#include "platform/core/Build.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&AiBattleboard::thinkingPanel>("thinkingPanel")),
    Required(Field<&AiBattleboard::diagText>("diagText")),
};

} // namespace

const zub::MemberTable AiBattleboard::Members{"AiBattleboard", &Component::Members, members};

void AiBattleboard::OnWake() {
    thinkingPanel->SetActive(false);
}

void AiBattleboard::ShowThinking(std::function<std::string()> diagMessage) {
    thinkingPanel->SetActive(true);
    diagText->SetText({});
    if (!platform::IsDevelopmentBuild()) return;
    // Ends an earlier refresh, so that two never write to the same text.
    StopRoutine(thinkingCoroutine);
    thinkingCoroutine = StartRoutine(Refresh(std::move(diagMessage)));
}

void AiBattleboard::HideThinking() {
    thinkingPanel->SetActive(false);
    StopRoutine(thinkingCoroutine);
}

// Waits before it first asks, so the text stays empty for half a second. Whatever the message
// refers to must live until HideThinking.
zub::Routine AiBattleboard::Refresh(std::function<std::string()> diagMessage) {
    while (true) {
        co_await zub::Seconds(0.5);
        diagText->SetText(diagMessage());
    }
}

} // namespace quelt
