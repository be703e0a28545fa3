#include "board/input/ResetOnInput.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&ResetOnInput::objects>("objects"),
                               platform::Operation<&ResetOnInput::Apply>("Apply")};

} // namespace

const zub::MemberTable ResetOnInput::Members{"ResetOnInput", &Component::Members, members};

void ResetOnInput::Apply() {
    for (const auto& object : objects)
        if (object) object->SetActive(false);
}

} // namespace quelt
