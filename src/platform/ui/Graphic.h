#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/DrawList.h"
#include "platform/ui/ControlState.h"
#include "platform/ui/Fading.h"

namespace platform {

class Shapes;

// What a graphic draws with: the list, whose space is that of the graphic's object (its pivot lies at 0,0),
// and the tint that all around it asks for.
struct DrawContext {
    DrawList& List;
    platform::Shapes& Shapes;
    platform::Tint Tint;
};

// Changes the triangles of the pictures on its object before they are drawn.
class MeshEffect {
public:
    virtual ~MeshEffect() = default;
    virtual void Reshape(Mesh& mesh) = 0;
};

// The base of all that is seen of the user interface. It fills the rectangle of its object.
class Graphic : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Color() const { return color_; }
    virtual void SetColor(platform::Color color) { color_ = color; }
    float Alpha() const { return color_.a; }
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    // A second colour that multiplies the first: how controls tint what belongs to them. It glides there in
    // real time.
    void CrossFade(platform::Color tint, float seconds) { tint_.GoTo(tint, seconds); }
    platform::Color CrossFadeGoal() const { return tint_.Goal(); }

    // The pointer stops here, also when nothing is to be seen. Else it reaches what lies behind.
    bool BlocksPointer = true;
    // 1 is black and white.
    float Grey = 0;
    // Only brightens what lies below.
    bool IsAdditive = false;

    // The control that the graphic belongs to has another state.
    virtual void ShowState(ControlState state, float seconds);

    // The tint of the context is already that of this graphic.
    virtual void Draw(const DrawContext& context) = 0;
    // Its own share of the tint.
    platform::Tint OwnTint() const;

protected:
    bool NeedsBox() const override { return true; }
    // What the picture is multiplied with before CrossFade.
    virtual platform::Color BaseTint() const { return color_; }
    void DrawMesh(const DrawContext& context, const TexturePtr& texture, Mesh mesh) const;
    // How far it has sunk with a pressed button.
    Vector2 Sink() const { return {0, sink_.Now()}; }

private:
    platform::Color color_;
    Fading<platform::Color> tint_{White};
    Fading<float> sink_{0};
};

} // namespace platform
