/*
 * Bursts the pictures of a thing into triangles that fly on by themselves. Explode makes an object
 * for each running MeshRenderer, gives it that renderer's place, and only then calls Break, which
 * needs the place to turn speed and gravity into the object's own space. After that OnFrame moves
 * the pieces and destroys the object when its time is up, while Draw builds their turned and
 * fading meshes. Exploder keeps handles to the bursts, so that Clear can end them early.
 */
#include "platform/world/Exploder.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/world/MeshRenderer.h"

#include <cmath>

namespace platform {

namespace {

// What is left of one picture.
class Fragments : public WorldRenderer {
public:
    void Break(const MeshRenderer& source, const Exploder& force);
    void Draw(DrawList& list, const WorldLight& light) override;

protected:
    void OnFrame() override;

private:
    struct Piece {
        // Around its own middle.
        Mesh Shape;
        // The piece's middle in the space of the burst's object, as are Speed and gravity_.
        Vector3 Place;
        Vector3 Speed;
        Vector3 Axis;
        float Turn = 0;
        float Spin = 0;
    };

    std::vector<Piece> pieces_;
    Vector3 gravity_;
    float age_ = 0;
    float seconds_ = 1;
};

// A point of a grid over the picture, moved a little unless it lies on the rim.
Vector2 shareAt(int column, int row, int columns, int rows) {
    auto shifted = [](int index, int count) {
        // Points on the rim stay put, so the outline keeps its shape. Inside, neighbours along an
        // axis come no nearer than 1 - 2 * 0.35 = 0.3 of a cell, so they do not swap places.
        float jitter = index > 0 && index < count ? Random::Range(-0.35f, 0.35f) : 0;
        return (float(index) + jitter) / float(count);
    };
    return {shifted(column, columns), shifted(row, rows)};
}

void Fragments::Break(const MeshRenderer& source, const Exploder& force) {
    auto [low, high] = source.Shape().Bounds();
    Vector2 size = (high - low).Flat();
    // Each cell of the grid gives two triangles.
    float cell = std::sqrt(size.x * size.y * 2 / float(std::max(force.Pieces, 2)));
    // A card of 1 by 1.4 with 40 pieces has cells of about 0.265, which gives 4 columns and 5
    // rows, so 40 triangles. A very narrow shape still gets one of each.
    int columns = std::max(1, int(size.x / cell + 0.5f)), rows = std::max(1, int(size.y / cell + 0.5f));
    std::vector<Vector2> shares;
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++)
            shares.push_back(shareAt(column, row, columns, rows));

    SetMaterial(std::make_shared<platform::Material>(source.Materials().At(0)));
    // Gravity is given in the world's space but the pieces move in the object's, hence the
    // inverse. For the same reason a scale of 2 halves the speed below.
    gravity_ = Place().LocalToWorld().Inverse().Direction(force.Gravity);
    seconds_ = float(force.Seconds);
    float speed = force.Speed / std::max(Place().LocalToWorld().X.Length(), 1e-6f);

    auto add = [&](std::initializer_list<Vector2> corners) {
        Piece piece;
        Vector2 middle;
        for (Vector2 corner : corners) middle += corner / 3;
        // From its middle to its rim it lies less and less "across", which makes the rim smooth.
        piece.Shape.Add({{}, middle, White, {0.5f, 0.5f}});
        for (Vector2 corner : corners) piece.Shape.Add({(corner - middle) * size, corner, White, {0, 0.5f}});
        for (int i = 1; i <= 3; i++) piece.Shape.AddTriangle(0, i, i % 3 + 1);
        piece.Place = low + Vector3(middle * size);
        // Its length across the picture grows from 0 at the middle towards the edges, with some
        // chance added. The z part below then makes the pieces lean towards -z, the way a front
        // faces.
        Vector3 outwards = Vector3(middle - Vector2{0.5f, 0.5f}) * 2 + Random::InUnitSphere() * 0.5f;
        piece.Speed = (outwards - Vector3(0, 0, Random::Range(0.f, 0.8f))) * speed;
        piece.Axis = Random::InUnitSphere();
        piece.Spin = Random::Range(-500.f, 500.f);
        pieces_.push_back(std::move(piece));
    };
    for (int row = 0; row < rows; row++) {
        for (int column = 0; column < columns; column++) {
            // Neighbouring triangles take their corners from the same shifted grid points, so the
            // pieces fit together without gaps until they move.
            std::size_t at = std::size_t(row * (columns + 1) + column), above = at + std::size_t(columns) + 1;
            add({shares[at], shares[at + 1], shares[above + 1]});
            add({shares[at], shares[above + 1], shares[above]});
        }
    }
}

void Fragments::OnFrame() {
    float seconds = float(zub::Clock::Current().FrameTime());
    age_ += seconds;
    if (age_ >= seconds_) return Owner().Destroy();
    for (Piece& piece : pieces_) {
        piece.Speed += gravity_ * seconds;
        piece.Place += piece.Speed * seconds;
        piece.Turn += piece.Spin * seconds;
    }
}

void Fragments::Draw(DrawList& list, const WorldLight& light) {
    float life = age_ / seconds_;
    // The square keeps pieces strong for long: at half their time 0.75 of the alpha is left.
    platform::Color fade = White.WithAlpha(1 - life * life);
    for (const Piece& piece : pieces_) {
        Quaternion turn = Quaternion::AboutAxis(piece.Axis, piece.Turn);
        // Turned in a copy, because Turn is the whole angle so far and must be applied to the
        // unturned Shape.
        Mesh mesh = piece.Shape;
        for (Vertex& vertex : mesh.Vertices) {
            vertex.Position = piece.Place + turn * vertex.Position;
            vertex.Color = fade;
        }
        DrawSurface(list, light, mesh, {0, 0, -1});
    }
}

const zub::Member members[] = {
    zub::Field<&Exploder::Pieces>("pieces"),   zub::Field<&Exploder::Speed>("speed"),
    zub::Field<&Exploder::Gravity>("gravity"), zub::Field<&Exploder::Seconds>("seconds"),
    Operation<&Exploder::Explode>("Explode"),  Operation<&Exploder::Clear>("Clear"),
};

} // namespace

const zub::MemberTable Exploder::Members{"Exploder", &Component::Members, members};

void Exploder::Explode(Handle<Object> thing) {
    for (const Handle<MeshRenderer>& renderer : thing->AllInChildren<MeshRenderer>()) {
        if (!renderer->IsRunning()) continue;
        Transform& place = renderer->Place();
        Handle<Object> burst = Object::Make(thing->Name() + " fragments");
        burst->SetLayer(renderer->Owner().Layer());
        burst->Place().SetPosition(place.Position());
        burst->Place().SetRotation(place.Rotation());
        burst->Place().SetLocalScale(place.Scale());
        burst->Add<Fragments>()->Break(*renderer, *this);
        bursts_.push_back(burst);
    }
    // Bursts whose time ran out have destroyed their objects; dropping their handles here keeps
    // the list from growing.
    std::erase(bursts_, nullptr);
    // Comes after the loop, which takes only renderers that still run.
    thing->SetActive(false);
}

void Exploder::Clear() {
    for (const Handle<Object>& burst : bursts_)
        if (burst) burst->Destroy();
    bursts_.clear();
}

} // namespace platform
