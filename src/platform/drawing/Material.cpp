#include "platform/drawing/Material.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"

#include <fmt/format.h>

namespace platform {

namespace {

// A property that scene files name in a word. Materials are copied whole, so nothing is copied here.
template <auto Get, auto Set>
zub::Member word(std::string_view name) {
    using Value = std::invoke_result_t<decltype(Get), const Material&>;
    zub::Member member{name, &zub::TypeOf<Value>()};
    member.Address = [](zub::Bindable& object) -> void* {
        return &(detail::Scratch<Value>() = Get(static_cast<Material&>(object)));
    };
    member.Set = [](zub::Bindable& object, const void* value) {
        Set(static_cast<Material&>(object), *static_cast<const Value*>(value));
    };
    return member;
}

using M = Material;

const zub::Member members[] = {
    word<[](const M& m) { return m.Shader(); }, [](M& m, const std::string& name) { m.SetShader(name); }>(
        "shader"),
    word<[](const M& m) { return m.GetTexture(); }, [](M& m, const TexturePtr& t) { m.SetTexture(t); }>(
        "texture"),
    word<[](const M& m) { return m.TextureOffset(); }, [](M& m, Vector2 v) { m.SetTextureOffset(v); }>(
        "offset"),
    word<[](const M& m) { return m.TextureScale(); }, [](M& m, Vector2 v) { m.SetTextureScale(v); }>("scale"),
    word<[](const M& m) { return m.GetColor("_Color"); }, [](M& m, Color c) { m.SetColor("_Color", c); }>(
        "color"),
    word<[](const M& m) { return m.GetColor("_Emission"); },
         [](M& m, Color c) { m.SetColor("_Emission", c); }>("emission"),
    word<[](const M& m) { return m.GetNumber("_Grey"); }, [](M& m, float n) { m.SetNumber("_Grey", n); }>(
        "grey"),
};

} // namespace

const zub::MemberTable Material::Members{"Material", nullptr, members};

Color Material::GetColor(std::string_view name) const {
    if (auto found = colors_.find(name); found != colors_.end()) return found->second;
    return name == "_Color" || name == "_TintColor" ? White : Black;
}

float Material::GetNumber(std::string_view name) const {
    auto found = numbers_.find(name);
    return found == numbers_.end() ? 0 : found->second;
}

const Material::Slot& Material::SlotOf(std::string_view name) const {
    static const Slot none;
    auto found = textures_.find(name);
    return found == textures_.end() ? none : found->second;
}

Material::Slot& Material::SlotOf(std::string_view name) {
    return textures_[std::string(name)];
}

TexturePtr Material::GetTexture(std::string_view name) const {
    return SlotOf(name).Texture;
}

void Material::SetTexture(TexturePtr texture, std::string_view name) {
    SlotOf(name).Texture = std::move(texture);
}

Vector2 Material::TextureOffset(std::string_view name) const {
    return SlotOf(name).Offset;
}

void Material::SetTextureOffset(Vector2 offset, std::string_view name) {
    SlotOf(name).Offset = offset;
}

Vector2 Material::TextureScale(std::string_view name) const {
    return SlotOf(name).Scale;
}

void Material::SetTextureScale(Vector2 scale, std::string_view name) {
    SlotOf(name).Scale = scale;
}

Tint Material::Look() const {
    Tint tint;
    tint.Color = GetColor("_Color") * GetColor("_TintColor");
    Color glow = GetColor("_Emission");
    if (HasKeyword("_EMISSION")) glow = glow + GetColor("_EmissionColor");
    tint.Glow = glow.WithAlpha(1);
    tint.Grey = GetNumber("_Grey");
    tint.IsAdditive = shader_ == "Additive";
    return tint;
}

const Material& MaterialList::At(int index) const {
    static const Material plain;
    bool isThere = index >= 0 && index < Count() && slots_[std::size_t(index)].Material;
    return isThere ? *slots_[std::size_t(index)].Material : plain;
}

const std::shared_ptr<Material>& MaterialList::Own(int index) {
    if (index < 0) throw zub::OutOfRangeError("index");
    if (index >= Count()) slots_.resize(std::size_t(index) + 1);
    Slot& slot = slots_[std::size_t(index)];
    if (!slot.IsOwn) slot = {std::make_shared<Material>(At(index)), true};
    return slot.Material;
}

void MaterialList::Share(int index, std::shared_ptr<Material> material) {
    if (index < 0) throw zub::OutOfRangeError("index");
    if (index >= Count()) slots_.resize(std::size_t(index) + 1);
    slots_[std::size_t(index)] = {std::move(material), false};
}

void CopyValue(MaterialList& to, const MaterialList& from) {
    to.slots_ = from.slots_;
    for (MaterialList::Slot& slot : to.slots_)
        if (slot.IsOwn) slot.Material = std::make_shared<Material>(*slot.Material);
}

const zub::ValueType& ValueTypeOf(MaterialList*) {
    static const zub::ValueType type = [] {
        zub::ValueType made = detail::ReferenceType([](void* value, std::string_view text) {
            auto& list = *static_cast<MaterialList*>(value);
            list = {};
            for (std::string_view name : zub::Split(text, ','))
                list.Share(list.Count(), SharedAsset::Load<Material>(zub::Trim(name)));
        });
        made.NextRecord = [](void* value) -> zub::Bindable& {
            return static_cast<MaterialList*>(value)->Next();
        };
        return made;
    }();
    return type;
}

} // namespace platform
