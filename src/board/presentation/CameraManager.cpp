/*
 * Moves the main camera between a list of points, one selected at a time. Every request, by name,
 * by step or by reset, ends in SetSelectedPoint, which stops the running glide and starts a new
 * MoveTo from wherever the camera is then. MoveTo changes position and field of view together and
 * switches TableView off on the way.
 */
#include "board/presentation/CameraManager.h"

#include "foundation/Clock.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "platform/world/TableView.h"

#include <algorithm>
#include <cmath>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member pointMembers[] = {
    Field<&CameraManagerPoint::_verticalFov>("_verticalFov"),
    Field<&CameraManagerPoint::_horizontalFov>("_horizontalFov"),
};

const zub::Member members[] = {
    Required(Field<&CameraManager::_cameraPoints>("_cameraPoints")),
    Field<&CameraManager::_additionalCameras>("_additionalCameras"),
    Field<&CameraManager::_moveTime>("_moveTime"),
    Operation<&CameraManager::ResetToDefault>("ResetToDefault"),
    Operation<&CameraManager::CamButtonNext>("CamButtonNext"),
    Operation<&CameraManager::CamButtonPressed>("CamButtonPressed"),
    Operation<&CameraManager::CamButtonPrevious>("CamButtonPrevious"),
    Operation<&CameraManager::SetToPoint>("SetToPoint"),
};

// The vertical angle of a picture that shows this horizontal one.
float horzToVert(float horizontalFov, float aspect) {
    // Half the angle is turned into a width at distance 1, divided by the aspect and turned back.
    // 90 degrees at an aspect of 2 give 2 * atan(0.5), about 53.1 degrees.
    return 2 * std::atan(std::tan(horizontalFov * 0.017453292f / 2) / aspect) * 57.29578f;
}

} // namespace

const zub::MemberTable CameraManagerPoint::Members{"CameraManagerPoint", &Component::Members, pointMembers};
const zub::MemberTable CameraManager::Members{"CameraManager", &Component::Members, members};

float CameraManagerPoint::GetFov(float aspect) const {
    if (_horizontalFov <= 0) return _verticalFov;
    const float fromWidth = horzToVert(_horizontalFov, aspect);
    // With both angles set the smaller one wins: 90 horizontal at aspect 2 and 60 vertical give
    // about 53.1.
    return _verticalFov <= 0 ? fromWidth : std::min(fromWidth, _verticalFov);
}

void CameraManager::SetToPoint(std::string name) {
    const std::string wanted = zub::ToLower(name);
    const auto found = std::ranges::find_if(_cameraPoints, [&wanted](const auto& point) {
        return zub::ToLower(point->Owner().Name()) == wanted;
    });
    SetSelectedPoint(found == _cameraPoints.end() ? 0 : static_cast<int>(found - _cameraPoints.begin()));
}

void CameraManager::DeltaSelectedPoint(int delta) {
    const int count = static_cast<int>(_cameraPoints.size());
    // Adding count keeps a step back from going below zero: of three points, 0 - 1 + 3 gives 2,
    // and 2 + 1 + 3 gives 0.
    SetSelectedPoint((_selectedPoint + delta + count) % count);
}

void CameraManager::SetSelectedPoint(int index) {
    // Choosing the selected point again does not restart its glide. The index starts at -1, so the
    // reset in OnStart does get through.
    if (index == _selectedPoint) return;
    _selectedPoint = index;
    // Two glides at once would both write the camera's place.
    StopRoutine(move_);
    move_ = StartRoutine(MoveTo(_cameraPoints.at(static_cast<std::size_t>(index))));
}

void CameraManager::SetFov(Camera& camera, float degrees) const {
    camera.SetFieldOfView(degrees);
    for (const Handle<Camera>& other : _additionalCameras) other->SetFieldOfView(degrees);
}

zub::Routine CameraManager::MoveTo(Handle<CameraManagerPoint> point) {
    const double start = zub::Clock::Current().Time();
    const Handle<Camera> camera = Camera::Main();
    const Handle<TableView> table = camera->Owner().Get<TableView>();
    const Vector3 from = camera->Place().Position();
    const Vector3 to = point->Place().Position();
    const float fromFov = camera->FieldOfView();
    // A point without angles leaves the view to TableView, so the glide aims at the angle
    // TableView names for the end position.
    const bool keepsTable = table && !point->HasAngles();
    const float toFov = keepsTable ? table->FieldOfViewFrom(to) : point->GetFov(Camera::Aspect());
    // TableView would otherwise set the view itself during the glide. It stays off afterwards at a
    // point with angles.
    if (table) table->SetEnabled(false);
    while (true) {
        const auto t = static_cast<float>((zub::Clock::Current().Time() - start) / _moveTime);
        if (t >= 1) break;
        camera->Place().SetPosition(Lerp(from, to, t));
        SetFov(*camera, Lerp(fromFov, toFov, t));
        co_await zub::NextFrame();
    }
    // The loop ends before it draws the last step, so the exact end values are set here.
    camera->Place().SetPosition(to);
    SetFov(*camera, toFov);
    if (keepsTable) table->SetEnabled(true);
}

} // namespace quelt
