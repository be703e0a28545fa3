#pragma once

#include "platform/drawing/ParticleCloud.h"
#include "platform/world/WorldRenderer.h"

namespace platform {

// A source of particles in the 3D world. Scene files set what they are like in its own attributes:
//
//     <ParticleSystem texture="particles/spark" rate="20" startspeed="0.5,1" startsize="0.05"
//                     startcolor="#FFD080" lifetime="2"/>
//
// They only brighten what lies behind them unless the material says otherwise.
class ParticleSystem : public WorldRenderer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ParticleSystem();

    ParticleStyle Style;

    // Whether new ones come; those that are there live on.
    bool IsEmitting = true;
    // New ones in a second.
    float Rate() const { return rate_; }
    void SetRate(float rate) { rate_ = rate; }
    // So many at once each time it is switched on, and then again every BurstEvery seconds unless that is 0.
    int Burst = 0;
    float BurstEvery = 0;
    // The first picture already shows it as it is after so many seconds.
    float Warmup = 0;
    // They stay behind when their object moves.
    bool StaysInWorld = false;
    // Off when somebody else lets them go on, by Step: in coarser steps they cost less.
    bool StepsByItself = true;

    void StartEmission() { IsEmitting = true; }
    void StopEmission() { IsEmitting = false; }
    void Step(float seconds);
    // So many at once, besides all others.
    void Emit(int count);
    // All vanish at once, and no new ones come.
    void Hide();
    int Count() const { return cloud_.Count(); }

    void Draw(DrawList& list, const WorldLight& light) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Affine BirthPlace() const;

    ParticleCloud cloud_;
    float rate_ = 10;
    // Parts of a particle that are still to come.
    float due_ = 0;
    float untilBurst_ = 0;
};

} // namespace platform
