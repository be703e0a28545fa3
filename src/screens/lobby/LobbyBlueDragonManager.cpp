#include "screens/lobby/LobbyBlueDragonManager.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Transform.h"
#include "screens/lobby/LightningLine.h"

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

constexpr float ShortestBolt = 600, Brightest = 0.6f, Pace = 5;
constexpr int MostDraws = 100;

const zub::Member members[] = {
    Field<&LobbyBlueDragonManager::lightningStartPoint>("lightningStartPoint"),
    Required(Field<&LobbyBlueDragonManager::line>("line")),
    Required(Field<&LobbyBlueDragonManager::startPoint>("startPoint")),
    Required(Field<&LobbyBlueDragonManager::endPoint>("endPoint")),
    Field<&LobbyBlueDragonManager::startTimeMulty>("startTimeMulty"),
    Field<&LobbyBlueDragonManager::sizeMulty>("sizeMulty"),
};

} // namespace

const zub::MemberTable LobbyBlueDragonManager::Members{"LobbyBlueDragonManager", &Component::Members,
                                                       members};

void LobbyBlueDragonManager::OnStart() {
    SetAlpha(0);
    ScheduleBolt(0.9f, 0);
}

void LobbyBlueDragonManager::OnDisabled() {
    SetAlpha(0);
}

void LobbyBlueDragonManager::ScheduleBolt(float from, float flashSeconds) {
    Schedule<&LobbyBlueDragonManager::Bolt>(flashSeconds + Random::Range(from, 3.8f) * startTimeMulty);
}

void LobbyBlueDragonManager::Bolt() {
    const Vector3 start = lightningStartPoint + Vector3{static_cast<float>(Random::Range(-100, 0)),
                                                        static_cast<float>(Random::Range(-100, 100)), 0};
    // Small multipliers may leave no end that is far enough: then the farthest one will do.
    Vector3 way;
    for (int draw = 0; draw < MostDraws && way.Length() < ShortestBolt; ++draw) {
        const Vector3 other{Random::Range(-1000 * sizeMulty, 800 * sizeMulty),
                            Random::Range(-1000 * sizeMulty, 100 * sizeMulty), 0};
        if (other.Length() > way.Length()) way = other;
    }
    startPoint->Place().SetLocalPosition(start);
    endPoint->Place().SetLocalPosition(start + way);
    if (Owner().IsActive()) StartRoutine(Flash());
    // Also while the storm is out of sight, or the next one would have none.
    ScheduleBolt(1.9f, 2 * Brightest / Pace * sizeMulty);
}

zub::Routine LobbyBlueDragonManager::Flash() {
    line->Strike();
    float alpha = 0;
    SetAlpha(alpha);
    for (const float direction : {1.f, -1.f}) {
        while (direction > 0 ? alpha < Brightest : alpha > 0) {
            co_await zub::NextFrame();
            alpha += direction * Pace * static_cast<float>(zub::Clock::Current().FrameTime()) / sizeMulty;
            SetAlpha(alpha);
        }
    }
}

void LobbyBlueDragonManager::SetAlpha(float alpha) {
    line->StartColor = line->EndColor = White.WithAlpha(std::max(alpha, 0.f));
}

} // namespace quelt
