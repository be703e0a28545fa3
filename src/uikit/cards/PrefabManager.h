#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace quelt {

// Makes copies of a template at a target, for events of a scene. One copy is kept in mind, others are let go.
class PrefabManager : public platform::Component {
public:
    using ObjectHandle = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ObjectHandle prefab;
    // "path/name" of a template, for when `prefab` is missing.
    std::string prefabByName;
    // Finds the template of such a name. The game puts its registry of templates here.
    static std::function<ObjectHandle(const std::string& fullName)> FindByName;
    // This object when missing.
    ObjectHandle target;
    // What the copy takes from the target.
    bool CopyTargetPosition = true;
    bool CopyTargetScale = true;
    bool CopyTargetRotation = true;
    bool AttachToTarget = true;
    // The copy is there just as long as this component runs.
    bool InstantiateOnEnable = false;
    // Changes to what it has taken.
    platform::Vector3 Offset;
    platform::Vector3 Scale{1, 1, 1};
    // For a copy that shows a text.
    std::string textValue;

    // The one copy, made if it is not there. Missing when no template is known.
    ObjectHandle Instantiate();
    // One more copy, which this forgets at once.
    ObjectHandle InstantiateNew();
    void Destroy();
    void SetPrefab(ObjectHandle newTemplate);
    void SetTarget(ObjectHandle object) { target = object; }
    void SetTextValue(std::string text) { textValue = std::move(text); }

    // The same for events.
    void CreatePrefab() { Instantiate(); }
    void CreatePrefabAtTarget(ObjectHandle t);
    void CreateNewPrefabAtTarget(ObjectHandle t);
    void CreateNewPrefab() { InstantiateNew(); }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void FindPrefab();
    void PlaceAt(platform::Object& instance, const platform::Object& anchor) const;

    ObjectHandle mPrefabInstance;
};

} // namespace quelt
