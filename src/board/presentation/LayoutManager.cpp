/*
 * Places the objects of the board for a given screen shape and lets the card zones work out their
 * slots again. LayoutManager picks a Layout, and that Layout hands out grid and stack sizes, then
 * moves its objects, then rereads the zones. A Layout takes its places from the scene file or,
 * when it names none, records them from the scene as it wakes.
 */
#include "board/presentation/LayoutManager.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/GridScroller.h"
#include "uikit/cards/StackScroller.h"

using platform::Required;
using zub::Field;

namespace quelt::LayoutManagement {

namespace {

// The numbers are the values of LayoutType and have to change together with them.
constexpr zub::EnumName typeNames[] = {{"Default", 0}, {"Widescreen", 1}, {"Widestscreen", 2}};

const zub::Member setupMembers[] = {
    Field<&TransformSetup::Position>("Position"),
    Field<&TransformSetup::Rotation>("Rotation"),
    Field<&TransformSetup::Scale>("Scale"),
};
const zub::Member pairMembers[] = {
    Required(Field<&ObjectSetupPair::Object>("Object")),
    Field<&ObjectSetupPair::Setup>("Setup"),
};
const zub::Member gridMembers[] = {
    Required(Field<&GridLayoutConfig::GridScroller>("GridScroller")),
    Field<&GridLayoutConfig::GridRows>("GridRows"),
    Field<&GridLayoutConfig::GridColumns>("GridColumns"),
};
const zub::Member stackMembers[] = {
    Required(Field<&StackScrollerConfig::StackScroller>("StackScroller")),
    Field<&StackScrollerConfig::NumLocs>("NumLocs"),
};
const zub::Member infoMembers[] = {Field<&LayoutInfo::Objects>("Objects")};
const zub::Member layoutMembers[] = {
    Field<&Layout::Type>("Type"),
    Field<&Layout::Info>("Info"),
    Field<&Layout::gridConfigs>("gridConfigs"),
    Field<&Layout::stackConfigs>("stackConfigs"),
    Field<&Layout::ObjectSetupPairs>("ObjectSetupPairs"),
};
const zub::Member managerMembers[] = {Required(Field<&LayoutManager::Layouts>("Layouts"))};

// The zone or what marks its slots has moved: cards that lie there already follow.
void reread(ZubBaseScroller& scroller) {
    // The scroller is set up anew before its cards are refreshed, so that they go to the new
    // slots.
    scroller.InitializeScroller();
    if (scroller.Count() > 0) scroller.Refresh();
}

} // namespace

zub::EnumNames NamesOf(LayoutType) {
    return typeNames;
}

// This and the next three are plain structs without a base that has members, hence no parent
// table.
const zub::MemberTable TransformSetup::Members{"TransformSetup", nullptr, setupMembers};
const zub::MemberTable ObjectSetupPair::Members{"ObjectSetupPair", nullptr, pairMembers};
const zub::MemberTable GridLayoutConfig::Members{"GridLayoutConfig", nullptr, gridMembers};
const zub::MemberTable StackScrollerConfig::Members{"StackScrollerConfig", nullptr, stackMembers};
const zub::MemberTable LayoutInfo::Members{"LayoutInfo", &Component::Members, infoMembers};
const zub::MemberTable Layout::Members{"Layout", &Component::Members, layoutMembers};
const zub::MemberTable LayoutManager::Members{"LayoutManager", &Component::Members, managerMembers};

void TransformSetup::Apply(platform::Object& object) const {
    // Position and rotation are set in the world but scale is the object's own, so the size seen
    // still depends on the parents.
    object.Place().SetPosition(Position);
    object.Place().SetEuler(Rotation);
    object.Place().SetLocalScale(Scale);
}

void TransformSetup::SetupFrom(const platform::Object& object) {
    Position = object.Place().Position();
    Rotation = object.Place().Euler();
    Scale = object.Place().LocalScale();
}

void Layout::OnWake() {
    // Places that are already named win; the scene is read only when there are none.
    if (!Info || !ObjectSetupPairs.empty()) return;
    for (const auto& object : Info->Objects) ObjectSetupPairs.emplace_back().Object = object;
    SetupAllFromScene();
}

void Layout::Apply() {
    zub::ZubLogger::Log("Applying layout {0}", zub::ToText(Type));
    // Sizes are only stored here; the zones take them up when they are reread below.
    for (const GridLayoutConfig& config : gridConfigs) {
        config.GridScroller->gridWidth = config.GridColumns;
        config.GridScroller->gridHeight = config.GridRows;
    }
    for (const StackScrollerConfig& config : stackConfigs) config.StackScroller->numLocs = config.NumLocs;
    // Goes by list order and in world positions, so a parent belongs before its children: moved
    // later, it would carry them along.
    for (const ObjectSetupPair& pair : ObjectSetupPairs) pair.Setup.Apply(*pair.Object);
    // A second pass, because a zone may hold several of the moved objects and has to see all of
    // them in place. A zone with several is reread for each.
    for (const ObjectSetupPair& pair : ObjectSetupPairs)
        if (const auto zone = pair.Object->InParents<ZubBaseScroller>(platform::Search::All)) reread(*zone);
    // Zones whose size was set may contain no moved object, so the pass above can miss them.
    for (const GridLayoutConfig& config : gridConfigs) reread(*config.GridScroller);
    for (const StackScrollerConfig& config : stackConfigs) reread(*config.StackScroller);
}

void Layout::SetupAllFromScene() {
    for (ObjectSetupPair& pair : ObjectSetupPairs) pair.Setup.SetupFrom(*pair.Object);
}

void Layout::Cleanup() {
    // Needs an Info, and so does ResetSetups, which calls this first.
    const auto& managed = Info->Objects;
    std::erase_if(ObjectSetupPairs, [&managed](const ObjectSetupPair& pair) {
        return std::find(managed.begin(), managed.end(), pair.Object) == managed.end();
    });
}

void Layout::ResetSetups() {
    Cleanup();
    // The objects stay listed with default setups; nothing in the scene moves until Apply.
    for (ObjectSetupPair& pair : ObjectSetupPairs) pair.Setup = {};
}

void LayoutManager::Apply(LayoutType type) {
    // Relies on the shapes being numbered from narrow to wide. Widestscreen tries 2, 1, 0, so a
    // board with only Default and Widescreen uses Widescreen.
    for (int shape = static_cast<int>(type); shape >= 0; --shape) {
        for (const platform::Handle<Layout>& layout : Layouts)
            if (layout->Type == static_cast<LayoutType>(shape)) return layout->Apply();
    }
    // Wider layouts are not tried: asking for Default ends here when only Widescreen exists.
    throw zub::KeyNotFoundError("the board has no layout for the screen shape " + zub::ToText(type));
}

} // namespace quelt::LayoutManagement
