/*
 * Warms up templates by copying them behind a cover, letting a frame pass and destroying the
 * copies. After one more frame the cover goes, and then the preloader's own object.
 */
#include "shell/bundles/PrefabPreloader.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&PrefabPreloader::preloads>("preloads"),
    platform::Required(Field<&PrefabPreloader::blackScreen>("blackScreen")),
};

} // namespace

const zub::MemberTable PrefabPreloader::Members{"PrefabPreloader", &Component::Members, members};

void PrefabPreloader::OnStart() {
    StartRoutine(Preload());
}

zub::Routine PrefabPreloader::Preload() {
    blackScreen->SetActive(true);
    std::vector<platform::Handle<platform::Object>> copies;
    for (const auto& prefab : preloads) copies.push_back(platform::Copy(prefab));
    co_await zub::NextFrame();
    // A copy may have removed itself during the frame, so its handle is tested first.
    for (const auto& copy : copies)
        if (copy) copy->Destroy();
    co_await zub::NextFrame();
    blackScreen->Destroy();
    Owner().Destroy();
}

} // namespace quelt
