/*
 * Turns a template into copies placed at a target. Instantiate remembers one copy and returns it
 * until Destroy lets it go, while InstantiateNew makes another on each call and leaves it to the
 * scene. Both look up the template first, and PlaceAt then gives the copy its place.
 */
#include "uikit/cards/PrefabManager.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "uikit/ITextSetter.h"

using platform::Handle;
using platform::Object;
using platform::Operation;
using platform::Transform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&PrefabManager::prefab>("prefab"),
    Field<&PrefabManager::prefabByName>("prefabByName"),
    Field<&PrefabManager::target>("target"),
    Field<&PrefabManager::CopyTargetPosition>("CopyTargetPosition"),
    Field<&PrefabManager::CopyTargetScale>("CopyTargetScale"),
    Field<&PrefabManager::CopyTargetRotation>("CopyTargetRotation"),
    Field<&PrefabManager::AttachToTarget>("AttachToTarget"),
    Field<&PrefabManager::InstantiateOnEnable>("InstantiateOnEnable"),
    Field<&PrefabManager::Offset>("Offset"),
    Field<&PrefabManager::Scale>("Scale"),
    Field<&PrefabManager::textValue>("textValue"),
    Operation<&PrefabManager::Destroy>("Destroy"),
    Operation<&PrefabManager::SetPrefab>("SetPrefab"),
    Operation<&PrefabManager::SetTarget>("SetTarget"),
    Operation<&PrefabManager::SetTextValue>("SetTextValue"),
    Operation<&PrefabManager::CreatePrefab>("CreatePrefab"),
    Operation<&PrefabManager::CreatePrefabAtTarget>("CreatePrefabAtTarget"),
    Operation<&PrefabManager::CreateNewPrefabAtTarget>("CreateNewPrefabAtTarget"),
    Operation<&PrefabManager::CreateNewPrefab>("CreateNewPrefab"),
};

} // namespace

const zub::MemberTable PrefabManager::Members{"PrefabManager", &Component::Members, members};

// Shared by all instances, so a replacement counts for every later lookup.
std::function<Handle<Object>(const std::string&)> PrefabManager::FindByName = platform::Template::Load;

void PrefabManager::OnEnabled() {
    if (InstantiateOnEnable) Instantiate();
}

void PrefabManager::OnDisabled() {
    // With the flag off, a copy made by an operation stays when this component is disabled.
    if (InstantiateOnEnable) Destroy();
}

void PrefabManager::FindPrefab() {
    // A template once found stays in prefab, so a later change of prefabByName has no effect while
    // it is there. After a failed lookup the next call tries again.
    if (prefab || prefabByName.empty()) return;
    prefab = FindByName(prefabByName);
    if (!prefab) zub::ZubLogger::LogError("There is no template " + prefabByName);
}

Handle<Object> PrefabManager::Instantiate() {
    FindPrefab();
    if (!mPrefabInstance && prefab) mPrefabInstance = InstantiateNew();
    return mPrefabInstance;
}

Handle<Object> PrefabManager::InstantiateNew() {
    FindPrefab();
    Handle<Object> anchor = target ? target : Owner();
    Handle<Object> instance = platform::Copy(prefab);
    // The parent is set before PlaceAt runs, because the local scale written there is relative to
    // it.
    if (AttachToTarget) instance->SetParent(anchor, platform::Keep::LocalPlace);
    PlaceAt(*instance, *anchor);
    if (Handle<ITextSetter> label = instance->Get<ITextSetter>()) label->SetText(textValue);
    return instance;
}

void PrefabManager::PlaceAt(Object& instance, const Object& anchor) const {
    Transform& place = instance.Place();
    if (CopyTargetPosition) place.SetPosition(anchor.Place().Position());
    if (CopyTargetRotation) place.SetRotation(anchor.Place().Rotation());
    if (CopyTargetScale) place.SetLocalScale(anchor.Place().LocalScale());
    // Offset and Scale come after the copying, which would overwrite them. A target at (1, 2, 0)
    // and an Offset of (0, 1, 0) give (1, 3, 0); without CopyTargetPosition the offset counts from
    // the copy's own position.
    place.SetPosition(place.Position() + Offset);
    place.SetLocalScale(Scaled(place.LocalScale(), Scale));
}

void PrefabManager::Destroy() {
    if (mPrefabInstance) mPrefabInstance->Destroy();
    // Instantiate makes a new copy only when this handle is empty, so SetPrefab relies on its
    // being cleared here.
    mPrefabInstance = nullptr;
}

void PrefabManager::SetPrefab(Handle<Object> newTemplate) {
    // An empty handle makes FindPrefab fall back to prefabByName.
    prefab = newTemplate;
    Destroy();
    Instantiate();
}

// A remembered copy stays where it is; the new target counts only for copies made from now on.
void PrefabManager::CreatePrefabAtTarget(Handle<Object> t) {
    target = t;
    Instantiate();
}

void PrefabManager::CreateNewPrefabAtTarget(Handle<Object> t) {
    target = t;
    InstantiateNew();
}

} // namespace quelt
