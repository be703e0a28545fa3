#include "platform/world/World.h"

#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/CanvasGuest.h"
#include "platform/drawing/DrawList.h"
#include "platform/world/Animator.h"
#include "platform/world/Camera.h"
#include "platform/world/Collider.h"
#include "platform/world/DropShadow.h"
#include "platform/world/Exploder.h"
#include "platform/world/LayeredPicture.h"
#include "platform/world/Light.h"
#include "platform/world/MeshRenderer.h"
#include "platform/world/ParticleSystem.h"
#include "platform/world/SpriteRenderer.h"
#include "platform/world/TableView.h"

namespace platform {

void RegisterWorld() {
    ComponentFactory::Add({ClassOf<Camera>(), ClassOf<Light>(), ClassOf<AmbientLight>(), ClassOf<DrawGroup>(),
                           ClassOf<MeshRenderer>(), ClassOf<SpriteRenderer>(), ClassOf<LineRenderer>(),
                           ClassOf<DropShadow>(), ClassOf<ParticleSystem>(), ClassOf<Exploder>(),
                           ClassOf<BoxCollider>(), ClassOf<MeshCollider>(), ClassOf<Animator>(),
                           ClassOf<TableView>(), ClassOf<LayeredPicture>()});
    SharedAsset::Register({SharedAsset::ClassOf<Material>()});
}

void DrawThrough(const Camera& camera, DrawList& list) {
    list.SetView(camera.View(list.View().Screen()));
    WorldLight light = WorldLight::Now();
    for (const Handle<WorldRenderer>& renderer : FindAll<WorldRenderer>()) {
        const Object& thing = renderer->Owner();
        if (!renderer->IsRunning() || !camera.Shows(thing) || CanvasGround::Of(thing)) continue;
        DrawGroup::Rank rank = renderer->RankIn(list.View());
        list.SetOrder(rank.Layer, rank.Depth);
        Guarded([&] { renderer->Draw(list, light); });
    }
    list.SetPlace({});
}

bool DrawWorld(DrawList& list) {
    Camera::SetScreen(list.View().Screen());
    Handle<Camera> main = Camera::Main();
    if (!main) return false;
    list.SetBackground(main->Background);
    for (const Handle<Camera>& camera : FindAll<Camera>())
        if (camera->IsRunning() && camera != main) DrawThrough(*camera, list);
    DrawThrough(*main, list);
    return true;
}

Handle<Object> FindUnderPointer(Vector2 screenPoint) {
    std::optional<RayHit> hit = Collider::Under(screenPoint);
    return hit ? &hit->Collider->Owner() : nullptr;
}

} // namespace platform
