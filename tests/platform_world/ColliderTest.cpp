#include "platform/world/Collider.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/world/Camera.h"
#include "platform/world/MeshRenderer.h"
#include "WorldFixture.h"

using namespace platform;

namespace {

class Colliders : public WorldFixture {
protected:
    // A card at the origin that looks at a camera 10 away.
    Handle<Object> MakeThing(Vector3 place, Vector3 size = {2, 2, 0}) {
        Handle<Object> thing = Object::Make("Thing");
        thing->Place().SetPosition(place);
        thing->Add<BoxCollider>()->Size = size;
        return thing;
    }
    Handle<Camera> MakeCamera() {
        Handle<Object> holder = Object::Make("Camera");
        holder->Place().SetPosition({0, 0, -10});
        Camera::SetScreen({1000, 500});
        return holder->Add<Camera>();
    }
    static Object* Pointed(Vector2 point) {
        std::optional<RayHit> hit = Collider::Under(point);
        return hit ? &hit->Collider->Owner() : nullptr;
    }
};

TEST_F(Colliders, BoxesAreHitWhereTheyAreSeen) {
    Handle<Object> thing = Object::Make("Thing");
    thing->Place().SetPosition({5, 0, 0});
    thing->Place().SetEuler({0, 0, 90});
    thing->Place().SetLocalScale({2, 1, 1});
    // After turning: 1 wide, 4 high, 1 deep, its middle at 5,1.
    BoxCollider& box = *thing->Add<BoxCollider>();
    box.Size = {2, 1, 1};
    box.Center = {0.5f, 0, 0};

    struct {
        const char* What;
        platform::Ray Ray;
        float Distance; // -1 for a miss
    } cases[] = {
        {"from the front", {{5, 1, -10}, {0, 0, 1}}, 9.5f},
        {"upper end", {{5.4f, 2.9f, -10}, {0, 0, 1}}, 9.5f},
        {"above it", {{5, 3.1f, -10}, {0, 0, 1}}, -1},
        {"beside it", {{5.6f, 1, -10}, {0, 0, 1}}, -1},
        {"from far away", {{5, 1, -1e5f}, {0, 0, 1}}, 99999.5f},
        {"looking away", {{5, 1, -10}, {0, 0, -1}}, -1},
        {"from above", {{5, 10, 0}, {0, -1, 0}}, 7},
        {"from within", {{5, 1, 0}, {0, 0, 1}}, -1},
        {"along one side, outside", {{5.6f, 10, 0}, {0, -1, 0}}, -1},
    };
    for (const auto& test : cases) {
        std::optional<RayHit> hit = box.HitBy(test.Ray);
        ASSERT_EQ(hit.has_value(), test.Distance >= 0) << test.What;
        if (hit) {
            EXPECT_NEAR(hit->Distance, test.Distance, 0.01f) << test.What;
        }
    }
    box.SetEnabled(false);
    EXPECT_FALSE(box.HitBy(cases[0].Ray));
}

TEST_F(Colliders, MeshesAreHitInTheirOwnShape) {
    Handle<Object> card = Object::Make("Card");
    card->Add<MeshRenderer>()->SetMeshName("Card");
    Collider& collider = *card->Add<MeshCollider>();
    auto isHit = [&](float x, float y) { return collider.HitBy({{x, y, -5}, {0, 0, 1}}).has_value(); };
    EXPECT_TRUE(isHit(0, 0));
    EXPECT_TRUE(isHit(0.49f, 0.5f));
    EXPECT_FALSE(isHit(0.495f, 0.695f)) << "the corner is round";
    EXPECT_FALSE(isHit(0, 0.71f));
}

TEST_F(Colliders, PlanesAreEndlessAndHaveTwoSides) {
    Vector3 onPlane{3, 0, 4}, normal{0, 0, 1};
    EXPECT_EQ(HitPlane({{1, 2, 0}, {0, 0, 1}}, onPlane, normal)->Point, Vector3(1, 2, 4));
    EXPECT_EQ(HitPlane({{1, 2, 6}, {0, 0, -1}}, onPlane, normal)->Distance, 2);
    EXPECT_FALSE(HitPlane({{1, 2, 0}, {0, 0, -1}}, onPlane, normal)) << "behind";
    EXPECT_FALSE(HitPlane({{1, 2, 0}, {0, 1, 0}}, onPlane, normal)) << "parallel";
}

TEST_F(Colliders, ThePointerTouchesTheNearestThatIsOn) {
    Handle<Camera> camera = MakeCamera();
    Handle<Object> near = MakeThing({0, 0, -2}), far = MakeThing({0, 0, 3});
    Frame();
    Vector2 middle{500, 250};
    EXPECT_EQ(Pointed(middle), near.Get());
    EXPECT_EQ(Pointed({900, 250}), nullptr);

    near->Get<BoxCollider>()->SetEnabled(false);
    EXPECT_EQ(Pointed(middle), far.Get());
    near->Get<BoxCollider>()->SetEnabled(true);
    far->Add<DrawGroup>()->Order = 1;
    EXPECT_EQ(Pointed(middle), far.Get()) << "it is drawn on top";
    far->SetLayer("popups");
    camera->Layers = {"default", "table"};
    EXPECT_EQ(Pointed(middle), near.Get()) << "the camera does not show the other";
    near->SetActive(false);
    EXPECT_EQ(Pointed(middle), nullptr);
}

TEST_F(Colliders, CamerasKnowWhereThingsAreOnTheScreen) {
    Handle<Camera> extra = MakeCamera(), main = MakeCamera();
    EXPECT_EQ(Camera::Main(), extra);
    main->Owner().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), main);
    main->Place().SetEuler({0, 90, 0});
    main->SetFieldOfView(90);

    // Looking along +x, with +z to the left; at a distance of 10 the picture is 20 high.
    Vector3 screen = main->ToScreen({10, 5, -10});
    EXPECT_TRUE(IsNear(screen, {500, 375, 10}, 0.01f)) << screen.x << " " << screen.y << " " << screen.z;
    EXPECT_LT(main->ToScreen({10, 0, -8}).x, 500);
    Ray ray = main->RayThrough({500, 375});
    EXPECT_TRUE(IsNear(HitPlane(ray, {10, 0, 0}, {1, 0, 0})->Point, {10, 5, -10}, 0.01f));

    main->SetEnabled(false);
    EXPECT_EQ(Camera::Main(), extra);
}

} // namespace
