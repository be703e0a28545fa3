#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {
class GridScroller;
class StackScroller;
} // namespace quelt

// Where things of the board lie on screens of different shapes.
namespace quelt::LayoutManagement {

// Shapes of screens, from narrow to wide.
enum class LayoutType : int { Default, Widescreen, Widestscreen };
zub::EnumNames NamesOf(LayoutType);

// The place of an object in the world, its rotation in degrees, and its own scale.
struct TransformSetup : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Vector3 Position;
    platform::Vector3 Rotation;
    platform::Vector3 Scale;

    void Apply(platform::Object& object) const;
    void SetupFrom(const platform::Object& object);
};

// In scene files: `<ObjectSetupPairs object="#Log" setup.position="1,2,0" setup.scale="1,1,1"/>`.
struct ObjectSetupPair : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> Object;
    TransformSetup Setup;
};

struct GridLayoutConfig : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<quelt::GridScroller> GridScroller;
    int GridRows = 4;
    int GridColumns = 5;
};

struct StackScrollerConfig : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<quelt::StackScroller> StackScroller;
    int NumLocs = 0;
};

// Which objects the layouts of a scene may place.
class LayoutInfo : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Object>> Objects;
};

// What lies where on one shape of screen. One that names no places keeps what its LayoutInfo lists where the
// scene has put it.
class Layout : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    LayoutType Type = LayoutType::Default;
    platform::Handle<LayoutInfo> Info;
    std::vector<GridLayoutConfig> gridConfigs;
    std::vector<StackScrollerConfig> stackConfigs;
    std::vector<ObjectSetupPair> ObjectSetupPairs;

    void Apply();

    // For those who make scenes: note where everything lies now; forget all places; drop what the scene's
    // LayoutInfo does not list.
    void SetupAllFromScene();
    void ResetSetups();
    void Cleanup();

protected:
    void OnWake() override;
};

class ILayoutManager {
public:
    virtual ~ILayoutManager() = default;
    virtual void Apply(LayoutType type) = 0;
};

class LayoutManager : public platform::Component, public ILayoutManager {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<Layout>> Layouts;

    // The first one for this shape, else that for the next narrower one. Throws when there is none.
    void Apply(LayoutType type) override;
};

} // namespace quelt::LayoutManagement
