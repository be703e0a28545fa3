#include "platform/core/scene/Handle.h"

#include "foundation/Errors.h"
#include "platform/core/scene/ClassTable.h"

#include <string>
#include <utility>
#include <vector>

namespace platform {

namespace {

struct Slots {
    // Slot 0 is never given out, so that an empty handle is missing.
    std::vector<std::uint32_t> Generations{1};
    std::vector<std::uint32_t> Free;
};

// Never destroyed: statics that hold handles may outlive everything else.
Slots& slots = *new Slots;

} // namespace

namespace detail {

bool HandleId::IsAlive() const {
    return slots.Generations[Slot] == Generation;
}

void ThrowMissing(const std::type_info& type) {
    throw zub::InvalidOperationError("The " + ClassText(type) + " is missing or has been destroyed");
}

} // namespace detail

HandleTarget::HandleTarget() {
    if (slots.Free.empty()) {
        id_.Slot = static_cast<std::uint32_t>(slots.Generations.size());
        slots.Generations.push_back(0);
    } else {
        id_.Slot = slots.Free.back();
        slots.Free.pop_back();
    }
    id_.Generation = slots.Generations[id_.Slot];
}

HandleTarget::~HandleTarget() {
    Invalidate();
}

void HandleTarget::Invalidate() {
    if (!id_.IsAlive()) return;
    ++slots.Generations[id_.Slot];
    slots.Free.push_back(id_.Slot);
}

} // namespace platform
