#include "platform/world/TableView.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

const zub::Member members[] = {zub::Field<&TableView::Size>("size")};

} // namespace

const zub::MemberTable TableView::Members{"TableView", &Component::Members, members};

float TableView::FieldOfViewFrom(Vector3 position) const {
    const float height = std::max(Size.y, Size.x / Camera::Aspect());
    // As far as the camera looks until it meets the table.
    const float distance = std::abs(position.z / Place().Forward().z);
    return 2 * std::atan(height / 2 / distance) * 180 / std::numbers::pi_v<float>;
}

void TableView::OnFrame() {
    Owner().Need<Camera>().SetFieldOfView(FieldOfViewFrom(Place().Position()));
}

} // namespace platform
