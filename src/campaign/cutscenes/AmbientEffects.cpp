#include "campaign/cutscenes/AmbientEffects.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Input.h"
#include "platform/world/ParticleSystem.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using platform::Random;
using platform::Required;
using platform::Vector2;
using platform::Vector3;
using zub::Field;

namespace {

// The clouds are told in pixels of a sky of this height.
constexpr float skyHeight = 2048;
constexpr float pixelsPerUnit = 60;

const zub::Member cloudMembers[] = {Required(Field<&CloudObjectManager::particleSys>("particleSys"))};
const zub::Member skyMembers[] = {Required(Field<&CloudsManager::cloudBase>("cloudBase")),
                                  Required(Field<&CloudsManager::baseTransform>("baseTransform"))};
const zub::Member spawnerMembers[] = {Field<&CloudSpawner::spawnDistance>("spawnDistance"),
                                      Field<&CloudSpawner::minSpawnDistance>("minSpawnDistance"),
                                      Required(Field<&CloudSpawner::spawnObject>("spawnObject")),
                                      Field<&CloudSpawner::numSpawnsAtStart>("numSpawnsAtStart"),
                                      Field<&CloudSpawner::spawnEvery>("spawnEvery")};
const zub::Member spawnedMembers[] = {Field<&CloudScript::velocity>("velocity"),
                                      Field<&CloudScript::lifeTime>("lifeTime")};
const zub::Member roadMembers[] = {
    Required(Field<&RoadEffectManager::effectImage>("effectImage")),
    Required(Field<&RoadEffectManager::effectRectTransform>("effectRectTransform")),
    Required(Field<&RoadEffectManager::parentRectTransform>("parentRectTransform")),
    Field<&RoadEffectManager::animationAllowed>("animationAllowed")};
const zub::Member rotationMembers[] = {Field<&RotationController::speed>("speed")};

// How far beyond the sky clouds begin, and how far they may go, in its widths and heights.
constexpr float outside = 0.2f, gone = 0.21f;

float anywhere(float length) {
    return Random::Range(-outside * length, (1 + outside) * length);
}

bool hasLeft(float place, float length) {
    return place > (1 + gone) * length || place < -gone * length;
}

} // namespace

// --- Clouds ---

const zub::MemberTable CloudObjectManager::Members{"CloudObjectManager", &Component::Members, cloudMembers};
const zub::MemberTable CloudsManager::Members{"CloudsManager", &Component::Members, skyMembers};
const zub::MemberTable CloudSpawner::Members{"CloudSpawner", &Component::Members, spawnerMembers};
const zub::MemberTable CloudScript::Members{"CloudScript", &Component::Members, spawnedMembers};

void CloudObjectManager::Init() {
    platform::ParticleStyle& style = particleSys->Style;
    style.StartSize = static_cast<float>(Random::Range(90, 200)) / pixelsPerUnit;
    style.Maximum = Random::Range(30, 60);
    style.StartSpeed = Random::Range(0.3f, 0.8f) / pixelsPerUnit;
    particleSys->SetRate(static_cast<float>(Random::Range(3, 7)));
}

void CloudObjectManager::Move(Vector2 direction) {
    const float way = _speed * static_cast<float>(zub::Clock::Current().FrameTime());
    Place().SetLocalPosition(Place().LocalPosition() + direction * way);
}

void CloudsManager::OnStart() {
    const float scale = baseTransform->Box().Size().y / skyHeight;
    xDelta *= scale;
    yDelta *= scale;
    Schedule<&CloudsManager::InitClouds>(0.15);
}

void CloudsManager::InitClouds() {
    const int maxClouds = Random::Range(4, 25);
    _maxSpeed = Random::Range(10, 63);
    _moveDirection = {Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
    if (_moveDirection.y == 0) _moveDirection.y = 0.01f;
    for (int i = 0; i < maxClouds; ++i) {
        const platform::Handle<platform::Object> cloud = platform::Copy(cloudBase, Owner());
        _cloudObjects.push_back(cloud->Need<CloudObjectManager>());
        StartCloud(*_cloudObjects.back(), true);
        cloud->SetActive(true);
    }
}

void CloudsManager::StartCloud(CloudObjectManager& cloud, bool isInitial) {
    // Where the wind comes from; at first they are everywhere.
    const auto windward = [isInitial](float direction, float length) {
        if (isInitial) return anywhere(length);
        return direction >= 0 ? -outside * length : (1 + outside) * length;
    };
    const float dx = std::abs(_moveDirection.x), dy = std::abs(_moveDirection.y);
    // The more the wind leans to one side, the more of them come from there.
    const bool isUsual = 50 + 50 * std::abs(dx - dy) > static_cast<float>(Random::Range(1, 100));
    const bool comesFromTheSide = (dx >= dy) == isUsual;
    const float x = comesFromTheSide ? windward(_moveDirection.x, xDelta) : anywhere(xDelta);
    const float y = comesFromTheSide ? anywhere(yDelta) : windward(_moveDirection.y, yDelta);
    cloud.Place().SetLocalPosition({x, y, 0});
    cloud.Init();
    cloud.SetSpeed(Random::Range(0.6f, 1.f) * static_cast<float>(_maxSpeed));
}

void CloudsManager::OnFrame() {
    for (const platform::Handle<CloudObjectManager>& cloud : _cloudObjects) {
        if (!cloud) continue;
        cloud->Move(_moveDirection);
        const Vector3 place = cloud->Place().LocalPosition();
        if (hasLeft(place.x, xDelta) || hasLeft(place.y, yDelta)) StartCloud(*cloud, false);
    }
}

void CloudSpawner::OnStart() {
    Spawn(numSpawnsAtStart);
    if (spawnEvery > 0) ScheduleEvery<&CloudSpawner::SpawnOne>(spawnEvery, spawnEvery);
}

void CloudSpawner::Spawn(int count) {
    std::vector<Vector3> made;
    for (int i = 0; i < count; ++i) {
        const Vector3 point = Place().Position() + Scaled(Random::InUnitSphere(), spawnDistance);
        if (std::ranges::any_of(made,
                                [&](Vector3 other) { return Distance(point, other) < minSpawnDistance; }))
            continue;
        platform::CopyAt(spawnObject, point, {});
        made.push_back(point);
    }
}

void CloudScript::OnFrame() {
    const auto seconds = static_cast<float>(zub::Clock::Current().SmoothFrameTime());
    Place().SetPosition(Place().Position() + velocity * seconds);
    lifeTime -= seconds;
    if (lifeTime < 0) Owner().Destroy();
}

// --- The road ---

const zub::MemberTable RoadEffectManager::Members{"RoadEffectManager", &Component::Members, roadMembers};

void RoadEffectManager::OnFrame() {
    const double now = zub::Clock::Current().RealTime();
    if (!animationAllowed || now <= _effectLastTime + _effectNextTimeDelta) return;
    _effectLastTime = now;
    _effectNextTimeDelta = Random::Range(1.5f, 2.5f);
    DoEffect();
}

zub::Routine RoadEffectManager::RunUp() {
    constexpr float alphaPerSecond = 3, unitsPerSecond = 700;
    const float quarter = effectRectTransform->Box().Size().y / 4;
    const float half = parentRectTransform->Box().Size().y / 2;
    effectImage->SetEnabled(true);
    effectImage->SetAlpha(0.1f);
    effectRectTransform->Box().SetAnchoredPosition({0, quarter - half});
    while (effectRectTransform->Box().AnchoredPosition().y < half - quarter) {
        co_await zub::EndOfFrame();
        const auto seconds = static_cast<float>(zub::Clock::Current().FrameTime());
        effectImage->SetAlpha(std::min(effectImage->Alpha() + alphaPerSecond * seconds, 1.f));
        platform::RectTransform& streak = effectRectTransform->Box();
        streak.SetAnchoredPosition(streak.AnchoredPosition() + Vector2{0, unitsPerSecond * seconds});
    }
    effectImage->SetEnabled(false);
}

const zub::MemberTable RotationController::Members{"RotationController", &Component::Members,
                                                   rotationMembers};

void RotationController::OnFrame() {
    const float axis = platform::Input::KeysFor(Owner()).HorizontalAxis();
    if (axis != 0) Place().SetLocalEuler(Place().LocalEuler() + Vector3{0, axis * speed, 0});
}

} // namespace quelt
