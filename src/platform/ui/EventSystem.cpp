/*
 * Counts event systems from waking to destruction and, apart from that, those enabled: input is
 * blocked only when some exist and none runs.
 */
#include "platform/ui/EventSystem.h"

namespace platform {

namespace {

int existing = 0;
int running = 0;

} // namespace

const zub::MemberTable EventSystem::Members{"EventSystem", &Component::Members, {}};

bool EventSystem::IsInputOn() {
    return existing == 0 || running > 0;
}

void EventSystem::OnWake() {
    ++existing;
}

void EventSystem::OnEnabled() {
    ++running;
}

void EventSystem::OnDisabled() {
    --running;
}

void EventSystem::OnDestroyed() {
    --existing;
}

} // namespace platform
