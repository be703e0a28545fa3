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

void TableView::OnFrame() {
    auto& camera = Owner().Need<Camera>();
    const float height = std::max(Size.y, Size.x / Camera::Aspect());
    // As far as the camera looks until it meets the table.
    const float distance = std::abs(Place().Position().z / Place().Forward().z);
    camera.SetFieldOfView(2 * std::atan(height / 2 / distance) * 180 / std::numbers::pi_v<float>);
}

} // namespace platform
