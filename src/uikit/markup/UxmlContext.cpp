#include "uikit/markup/UxmlContext.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneValues.h"

namespace quelt {

namespace {

const zub::Member prefabMembers[] = {zub::Field<&UxmlPrefab::Name>("Name"),
                                     zub::Field<&UxmlPrefab::Prefab>("Prefab")};

UxmlContext::Asset loadOwn(const std::string& path) {
    if (platform::SpritePtr sprite = platform::Sprite::Find(path)) return sprite;
    return {};
}

} // namespace

const zub::MemberTable UxmlPrefab::Members{"UxmlPrefab", nullptr, prefabMembers};
const zub::MemberTable UxmlCustomProcessor::Members{"UxmlCustomProcessor", &Component::Members};

const zub::Member UxmlContext::members_[] = {
    zub::Field<&UxmlContext::DefaultSprite>("DefaultSprite"), zub::Field<&UxmlContext::Prefabs>("Prefabs"),
    platform::Property<&UxmlContext::SpriteNames, &UxmlContext::SetSpriteNames>("Sprites"),
    zub::Field<&UxmlContext::Decorators>("Decorators")};
const zub::MemberTable UxmlContext::Members{"UxmlContext", &Component::Members, members_};

UxmlContext::UxmlContext()
    : ClickHandler([](const std::string& link) { zub::ZubLogger::Log(link); }), ResourceLoader(loadOwn) {}

std::vector<std::string> UxmlContext::SpriteNames() const {
    std::vector<std::string> names;
    for (const platform::SpritePtr& sprite : Sprites) names.push_back(sprite->Name);
    return names;
}

void UxmlContext::SetSpriteNames(std::vector<std::string> names) {
    Sprites.clear();
    for (const std::string& name : names) Sprites.push_back(platform::Sprite::Need(name));
}

void UxmlContext::OnWake() {
    for (const auto& child : Owner().Children()) Prefabs.emplace_back(child->Name(), child);
    for (const auto& processor : Owner().GetAll<UxmlCustomProcessor>()) Decorators.push_back(processor);
}

} // namespace quelt
