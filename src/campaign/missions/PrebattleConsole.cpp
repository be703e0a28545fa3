/*
 * Deletes a campaign's stored progress on a typed command and shows the missions again.
 */
#include "campaign/missions/PrebattleConsole.h"

#include "platform/core/scene/Bindings.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Operation<&PrebattleConsole::Restart>("Restart")};

} // namespace

const zub::MemberTable PrebattleConsole::Members{"PrebattleConsole", &ConsoleInput::Members, members};

void PrebattleConsole::Restart(const std::string& campaignId) {
    // Deleting comes first, because ResetPrebattle shows what is stored.
    Storage->DeleteSave(campaignId);
    ResetPrebattle();
}

} // namespace quelt
