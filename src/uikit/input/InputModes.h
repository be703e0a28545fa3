#pragma once

#include "platform/core/scene/Handle.h"
#include "uikit/input/IZubInputMode.h"

#include <functional>
#include <optional>
#include <vector>

namespace platform {
class Object;
}

namespace quelt {

class InputModeManagerV2;
class ZubCardSystem;
class ZubInputMode;

// Makes input modes out of actions and of things to show.
namespace InputModes {

using Objects = std::vector<platform::Handle<platform::Object>>;

// While the mode is active the objects are, too. The action runs before they are shown, the other one after
// they are hidden; all but onActivate may be missing.
InputModePtr Create(std::string name, std::function<void()> onActivate, std::optional<Objects> toActivate,
                    std::function<void()> onDeactivate = {}, AnimPtr onEnter = {}, AnimPtr onExit = {});
// Both actions must be given.
InputModePtr Create(std::string name, std::function<void()> onActivate, std::function<void()> onDeactivate,
                    AnimPtr onEnter = {}, AnimPtr onExit = {});
// All four must be given.
InputModePtr Create(std::string name, AnimPtr onActivate, AnimPtr onDeactive, AnimPtr onEnter,
                    AnimPtr onExit);
// One mode that stands for several: their steps in order, and backwards on the way out.
InputModePtr Sequence(const std::vector<InputModePtr>& modes);
// The step that brings an input mode of a card table onto the stack.
AnimPtr Push(InputModeManagerV2& manager, platform::Handle<ZubInputMode> mode,
             platform::Handle<ZubCardSystem> cardSystem);

} // namespace InputModes

} // namespace quelt
