#include "screens/lobby/StillToCome.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/ui/Label.h"
#include "platform/ui/Selectable.h"
#include "platform/ui/Tooltip.h"

using namespace platform;

namespace quelt {

namespace {

constexpr const char* Words = "Still to come";

const zub::Member members[] = {
    Required(zub::Field<&StillToCome::Scene>("scene")),
    zub::Field<&StillToCome::Note>("note"),
};

} // namespace

const zub::MemberTable StillToCome::Members{"StillToCome", &Component::Members, members};

void StillToCome::OnWake() {
    if (SceneManager::Current().Texts().Exists("scenes/" + Scene)) return;
    Owner().Need<Selectable>().SetInteractable(false);
    if (Note) {
        Note->SetText(Words);
    } else {
        Owner().Add<Tooltip>()->Text = Words;
    }
}

} // namespace quelt
