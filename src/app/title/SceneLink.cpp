#include "app/title/SceneLink.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/ui/Button.h"

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {Required(zub::Field<&SceneLink::Scene>("scene"))};

} // namespace

const zub::MemberTable SceneLink::Members{"SceneLink", &Component::Members, members};

void SceneLink::OnWake() {
    if (!SceneManager::Current().Texts().Exists("scenes/" + Scene)) Owner().SetActive(false);
    Owner().Need<Button>().OnClick.Add(this, [this] { Open(); });
}

void SceneLink::Open() {
    SceneManager::Current().Load(Scene);
}

} // namespace quelt
