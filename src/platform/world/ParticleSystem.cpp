/*
 * Turns a rate and bursts into whole particles and gives them to a ParticleCloud, which moves and
 * draws them. Time passes through Step alone: OnFrame calls it unless StepsByItself is off, and
 * OnEnabled calls it ahead of time for the warmup. BirthPlace and Draw both go by StaysInWorld, so
 * that particles are drawn in the space they were born in.
 */
#include "platform/world/ParticleSystem.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"

#include <cmath>

namespace platform {

namespace {

constexpr float WarmupStep = 1 / 20.f;

template <class T>
struct ValueOf;
template <class Value>
struct ValueOf<Value ParticleStyle::*> {
    using Type = Value;
};

// An attribute of the system that lies in its style.
template <auto Pointer>
zub::Member styleMember(std::string_view name) {
    // The value lies inside Style, not in the system itself, so Address and Copy are written by
    // hand. Pointer is a template argument, so neither has to capture it.
    zub::Member member{name, &zub::TypeOf<typename ValueOf<decltype(Pointer)>::Type>()};
    member.Address = [](zub::Bindable& object) -> void* {
        return &(static_cast<ParticleSystem&>(object).Style.*Pointer);
    };
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        static_cast<ParticleSystem&>(to).Style.*Pointer =
            static_cast<const ParticleSystem&>(from).Style.*Pointer;
    };
    return member;
}

const zub::Member members[] = {
    Property<&ParticleSystem::Rate, &ParticleSystem::SetRate>("rate"),
    zub::Field<&ParticleSystem::IsEmitting>("emitting"),
    zub::Field<&ParticleSystem::Burst>("burst"),
    zub::Field<&ParticleSystem::BurstEvery>("burstevery"),
    zub::Field<&ParticleSystem::Warmup>("warmup"),
    zub::Field<&ParticleSystem::StaysInWorld>("staysinworld"),
    styleMember<&ParticleStyle::Lifetime>("lifetime"),
    styleMember<&ParticleStyle::StartSpeed>("startspeed"),
    styleMember<&ParticleStyle::StartSize>("startsize"),
    styleMember<&ParticleStyle::StartColor>("startcolor"),
    styleMember<&ParticleStyle::ColorOverLife>("coloroverlife"),
    styleMember<&ParticleStyle::SizeOverLife>("sizeoverlife"),
    styleMember<&ParticleStyle::Spin>("spin"),
    styleMember<&ParticleStyle::Maximum>("maximum"),
    styleMember<&ParticleStyle::ShapeSize>("shapesize"),
    styleMember<&ParticleStyle::ShapeRadius>("shaperadius"),
    styleMember<&ParticleStyle::Direction>("direction"),
    styleMember<&ParticleStyle::Angle>("angle"),
    styleMember<&ParticleStyle::Velocity>("velocity"),
    styleMember<&ParticleStyle::VelocityFactors>("velocityfactors"),
    styleMember<&ParticleStyle::Gravity>("gravity"),
    styleMember<&ParticleStyle::Drag>("drag"),
    styleMember<&ParticleStyle::Flutter>("flutter"),
    Operation<&ParticleSystem::StartEmission>("StartEmission"),
    Operation<&ParticleSystem::StopEmission>("StopEmission"),
    Operation<&ParticleSystem::Hide>("Hide"),
    Operation<&ParticleSystem::Emit>("Emit"),
};

} // namespace

const zub::MemberTable ParticleSystem::Members{"ParticleSystem", &WorldRenderer::Members, members};

ParticleSystem::ParticleSystem() {
    static const auto additive = std::make_shared<platform::Material>("Additive");
    SetMaterial(additive);
}

// Particles that go with their object move in its space, the others in the world's.
Affine ParticleSystem::BirthPlace() const {
    // The object's place is applied just once: here at birth for particles that stay in the world,
    // in Draw for those that go along with the object.
    return StaysInWorld ? Place().LocalToWorld() : Affine();
}

void ParticleSystem::Emit(int count) {
    cloud_.Add(count, Style, BirthPlace());
}

void ParticleSystem::Hide() {
    IsEmitting = false;
    cloud_.Clear();
}

void ParticleSystem::OnEnabled() {
    // A countdown of 0 makes the burst due at the next step that emits, which may already be one
    // of the warmup. A Warmup of 0.12 takes three steps, 0.15 seconds in all.
    due_ = untilBurst_ = 0;
    for (float passed = 0; passed < Warmup; passed += WarmupStep) Step(WarmupStep);
}

void ParticleSystem::OnFrame() {
    if (StepsByItself) Step(float(zub::Clock::Current().FrameTime()));
}

void ParticleSystem::Step(float seconds) {
    // The old particles move first, so those born in this step do not age in it.
    cloud_.Step(seconds, Style);
    if (!IsEmitting) return;
    due_ += std::max(rate_, 0.f) * seconds;
    // After a long pause no more are wanted than there may ever be.
    due_ = std::min(due_, float(Style.Maximum) + 1);
    // The fraction is carried over: at 20 a second, steps of 0.016 seconds add 0.32 each, so the
    // fourth reaches 1.28, emits one particle and leaves 0.28.
    float whole = std::floor(due_);
    due_ -= whole;
    Emit(int(whole));

    if (Burst <= 0 || untilBurst_ < 0) return;
    untilBurst_ -= seconds;
    if (untilBurst_ > 0) return;
    Emit(Burst);
    // -1 holds back further bursts until OnEnabled sets the countdown to 0 again.
    untilBurst_ = BurstEvery > 0 ? BurstEvery : -1;
}

void ParticleSystem::Draw(DrawList& list, const WorldLight&) {
    if (cloud_.Count() == 0) return;
    cloud_.Draw(list, Texture(), Style, LookOf(0), StaysInWorld ? Affine() : Place().LocalToWorld());
}

} // namespace platform
