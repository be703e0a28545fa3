/*
 * Builds two half-card meshes along one fixed jagged line and, when the animation starts, lays
 * them over the card's face while the card itself vanishes. The animation only waits; tweens on
 * the halves let them fall, turn and fade, and each half is destroyed when its tweens end.
 */
#include "board/motions/ZubTearAnim.h"

#include "board/cards/CardMotion.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/anim/WaitAnims.h"

namespace quelt {

using namespace platform;

namespace {

constexpr float Width = 1, Height = 1.4f;
// Where the tear runs, from the lower edge to the upper one.
constexpr float Tear[] = {-0.06f, 0.04f, -0.02f, 0.09f, -0.05f, 0.05f, 0.1f, 0.02f};

// What the card needs to the place where it is seen again.
constexpr double UntilThere = 0.3;

// The part of a card left or right of the tear.
std::shared_ptr<const Solid> halfCard(bool isLeft) {
    Mesh mesh;
    const auto corner = [&mesh](float x, float y) {
        // The picture is mapped over the whole card, x from -0.5 to 0.5 and y from -0.7 to 0.7, so
        // the halves fit together before they part.
        mesh.Add({.Position = {x, y, 0}, .Uv = {x / Width + 0.5f, y / Height + 0.5f}});
    };
    constexpr int last = std::size(Tear) - 1;
    // Each tear point gives a row of two vertices, 2i on the left and 2i+1 on the right. Eight
    // points make rows 0.2 apart, from -0.7 up to 0.7.
    for (int i = 0; i <= last; ++i) {
        const float y = Height * (static_cast<float>(i) / last - 0.5f);
        corner(isLeft ? -Width / 2 : Tear[i], y);
        corner(isLeft ? Tear[i] : Width / 2, y);
        if (i == 0) continue;
        // Two triangles join this row to the one below; for i = 1 they are 0, 2, 1 and 1, 2, 3.
        mesh.AddTriangle(2 * i - 2, 2 * i, 2 * i - 1);
        mesh.AddTriangle(2 * i - 1, 2 * i, 2 * i + 1);
    }
    auto half = std::make_shared<Solid>();
    half->Sides.push_back({.Shape = std::move(mesh), .IsTwoSided = true});
    return half;
}

void dropHalf(const MeshRenderer& face, bool isLeft, double seconds) {
    // Built at the first tear and shared by later ones. The order matters, as isLeft is the index.
    static const std::shared_ptr<const Solid> halves[] = {halfCard(false), halfCard(true)};
    const float side = isLeft ? -1.f : 1.f;
    Object& half = *Object::Make("Half");
    half.Add<DrawGroup>()->Order = 1;
    const Transform& place = face.Owner().Place();
    half.Place().SetPosition(place.Position());
    half.Place().SetRotation(place.Rotation());
    half.Place().SetLocalScale(place.Scale());
    const Handle<MeshRenderer> picture = half.Add<MeshRenderer>();
    picture->SetShape(halves[isLeft]);
    // Each half gets a new material made from the face's first one, so that its fade leaves the
    // card's own alone.
    picture->SetMaterial(std::make_shared<Material>(face.Materials().At(0)));
    const TweenOptions fall{.Ease = Ease::InCubic};
    Animate(Move(half, place.Position() + Vector3{side * 0.28f, -0.7f, -0.1f}), seconds, fall);
    Animate(Turn(half, place.Rotation() * Quaternion::FromEuler({0, 0, side * -24})), seconds, fall);
    const Color now = picture->Color();
    Animate(Change(*picture, &MeshRenderer::Color, &MeshRenderer::SetColor, Color{now.r, now.g, now.b, 0}),
            seconds, fall);
    half.Destroy(seconds);
}

class TearAnim : public SleepAnim {
public:
    TearAnim(Handle<Object> card, float seconds) : SleepAnim(seconds), card_(card), seconds_(seconds) {}

    void Start() override {
        SleepAnim::Start();
        const Handle<CardMotion> motion = card_ ? card_->Get<CardMotion>() : nullptr;
        // Without a card that has a CardMotion nothing is torn, but the wait has already begun and
        // runs its time.
        if (!motion) return;
        const Handle<MeshRenderer> face = motion->body->Child("Turning/Face")->Get<MeshRenderer>();
        dropHalf(*face, true, seconds_);
        dropHalf(*face, false, seconds_);
        // Comes after both halves, which copy the face's pose and material. A duration of 0.5
        // gives 0.8 here.
        motion->Vanish(seconds_ + UntilThere);
    }

private:
    Handle<Object> card_;
    float seconds_;
};

} // namespace

const zub::MemberTable ZubTearAnim::Members{"ZubTearAnim", &ZubTargetAnim::Members, {}};

AnimPtr ZubTearAnim::CreateAnim() {
    return std::make_shared<TearAnim>(FindTarget(), duration);
}

} // namespace quelt
