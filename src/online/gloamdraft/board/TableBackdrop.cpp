#include "online/gloamdraft/board/TableBackdrop.h"

#include "platform/core/scene/Object.h"
#include "platform/world/Camera.h"
#include "platform/world/TableView.h"

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {zub::Field<&TableBackdrop::size>("size")};

} // namespace

const zub::MemberTable TableBackdrop::Members{"TableBackdrop", &Component::Members, members};

void TableBackdrop::OnFrame() {
    const Handle<Camera> camera = Camera::Main();
    const Handle<TableView> table = camera ? camera->Owner().Get<TableView>() : nullptr;
    if (!table) return;
    const float height = std::max(table->Size.y, table->Size.x / Camera::Aspect());
    const float scale = std::max({1.f, height / size.y, height * Camera::Aspect() / size.x});
    Place().SetLocalScale({size.x * scale, size.y * scale, 1});
}

} // namespace quelt
