#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/SceneValues.h"

// Lets scene files wire what is to hear of a new phase: `onPhaseChange="#Phases.OnPhaseChange"`.

namespace QueltServerCore {

const zub::ValueType& ValueTypeOf(PhaseInfo*);

} // namespace QueltServerCore

namespace quelt {

using PhaseEvent = platform::Event<const QueltServerCore::PhaseInfo&>;

} // namespace quelt
