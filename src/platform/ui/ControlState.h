#pragma once

#include "foundation/ValueTypes.h"

namespace platform {

// How a control stands at the moment; its graphics show it.
enum class ControlState { Normal, Highlighted, Pressed, Disabled };
std::span<const zub::EnumName> NamesOf(ControlState);

} // namespace platform
