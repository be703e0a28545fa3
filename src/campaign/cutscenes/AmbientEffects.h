#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class Image;
class ParticleSystem;
} // namespace platform

// Small things that stir by themselves behind a campaign's screens.
namespace quelt {

// One cloud of a sky, made of particles.
class CloudObjectManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::ParticleSystem> particleSys;

    // Gives it another look.
    void Init();
    void SetSpeed(float speed) { _speed = speed; }
    void Move(platform::Vector2 direction);

private:
    float _speed = 0;
};

// A sky over which clouds drift, all one way. Those that leave it come in again from where the wind blows.
class CloudsManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> cloudBase;
    // Its height sets the scale of the sky.
    platform::Handle<platform::Object> baseTransform;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void InitClouds();
    void StartCloud(CloudObjectManager& cloud, bool isInitial);

    std::vector<platform::Handle<CloudObjectManager>> _cloudObjects;
    int _maxSpeed = 0;
    platform::Vector2 _moveDirection;
    float xDelta = 799, yDelta = 600;
};

// Makes clouds around itself, not too near to each other.
class CloudSpawner : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Vector3 spawnDistance;
    float minSpawnDistance = 0;
    platform::Handle<platform::Object> spawnObject;
    int numSpawnsAtStart = 0;
    float spawnEvery = 0; // seconds; 0 for never

    void Spawn(int count);
    void SpawnOne() { Spawn(1); }

protected:
    void OnStart() override;
};

// A cloud of a spawner.
class CloudScript : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Vector3 velocity; // a second
    float lifeTime = 0;         // seconds

protected:
    void OnFrame() override;
};

// A streak of light that now and then runs up a road.
class RoadEffectManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> effectImage;
    platform::Handle<platform::Object> effectRectTransform, parentRectTransform;
    bool animationAllowed = false;

    void DoEffect() { StartRoutine(RunUp()); }

protected:
    void OnFrame() override;

private:
    zub::Routine RunUp();

    double _effectLastTime = 0, _effectNextTimeDelta = 0;
};

// Turns by the keys for left and right, to look at something from all sides.
class RotationController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float speed = 1;

protected:
    void OnFrame() override;
};

} // namespace quelt
