#pragma once

#include "platform/core/scene/SharedAsset.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/Textures.h"

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// How a surface in the 3D world looks: a way of shading, and properties by name.
//
//     "_Color"          multiplies the picture          "_MainTex"      the picture
//     "_TintColor"      the same, for glows             "_Emission"     light that it gives of itself
//     "_EmissionColor"  the same, once the keyword "_EMISSION" is on
//     "_Grey"           1 shows it in black and white   "_OverlayTex"   a second picture over the first
//
// The shaders are "Standard", which takes the light of the lamps around it; "Foil", the same with a shine on
// "_OverlayTex" that moves with the thing; "UI/Default", which looks the same in any light; and "Additive",
// which only brightens what lies behind. Properties of other names are kept, but change nothing.
//
// Materials that several things share are assets: `<Material shader="UI/Default" texture="icons/sun"/>`.
class Material : public SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr std::string_view Overlay = "_OverlayTex";

    explicit Material(std::string shader = "Standard") : shader_(std::move(shader)) {}

    const std::string& Shader() const { return shader_; }
    void SetShader(std::string name) { shader_ = std::move(name); }

    // White for "_Color" and "_TintColor", black for others, until set.
    Color GetColor(std::string_view name = "_Color") const;
    void SetColor(std::string_view name, Color color) { colors_.insert_or_assign(std::string(name), color); }
    // 0 until set.
    float GetNumber(std::string_view name) const;
    void SetNumber(std::string_view name, float number) {
        numbers_.insert_or_assign(std::string(name), number);
    }
    TexturePtr GetTexture(std::string_view name = "_MainTex") const;
    void SetTexture(TexturePtr texture, std::string_view name = "_MainTex");
    // Which part of the picture is shown: one of that size, from that place on. 0,0 is its lower left corner,
    // 1,1 all of it.
    Vector2 TextureOffset(std::string_view name = "_MainTex") const;
    void SetTextureOffset(Vector2 offset, std::string_view name = "_MainTex");
    Vector2 TextureScale(std::string_view name = "_MainTex") const;
    void SetTextureScale(Vector2 scale, std::string_view name = "_MainTex");

    bool HasKeyword(std::string_view name) const { return keywords_.contains(name); }
    void EnableKeyword(std::string_view name) { keywords_.emplace(name); }
    void DisableKeyword(std::string_view name) { keywords_.erase(std::string(name)); }

    bool IsLit() const { return shader_ == "Standard" || shader_ == "Foil"; }
    // What these properties make of a picture, in white light.
    Tint Look() const;
    // The part of the picture that is foil, over which light runs (see ShineOver); none for most.
    TexturePtr Foil() const { return shader_ == "Foil" ? GetTexture(Overlay) : nullptr; }

private:
    struct Slot {
        TexturePtr Texture;
        Vector2 Offset;
        Vector2 Scale{1, 1};
    };
    const Slot& SlotOf(std::string_view name) const;
    Slot& SlotOf(std::string_view name);

    std::string shader_;
    std::map<std::string, Color, std::less<>> colors_;
    std::map<std::string, float, std::less<>> numbers_;
    std::map<std::string, Slot, std::less<>> textures_;
    std::set<std::string, std::less<>> keywords_;
};

// The materials of one renderer. Shared ones are copied when somebody is about to change them.
class MaterialList {
public:
    int Count() const { return static_cast<int>(slots_.size()); }
    // To look at only. One that is not there looks like a new material.
    const Material& At(int index) const;
    // To change: the renderer's own copy. Lists grow as needed.
    const std::shared_ptr<Material>& Own(int index);
    // Others may have the same one.
    void Share(int index, std::shared_ptr<Material> material);
    // The next one that a scene file describes; it begins with what the renderer has by itself.
    Material& Next() { return *Own(described_++); }

private:
    friend void CopyValue(MaterialList& to, const MaterialList& from);

    struct Slot {
        std::shared_ptr<platform::Material> Material;
        bool IsOwn = false;
    };
    std::vector<Slot> slots_;
    int described_ = 0;
};

// The copy of an object gets materials of its own, too.
void CopyValue(MaterialList& to, const MaterialList& from);
// In scene files names of assets with commas between, or one element for each material:
// `<MeshRenderer mesh="Card"><materials texture="cards/gorm"/><materials
// texture="cards/back"/></MeshRenderer>`
const zub::ValueType& ValueTypeOf(MaterialList*);

} // namespace platform
