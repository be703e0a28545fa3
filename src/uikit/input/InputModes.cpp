/*
 * Turns plain actions into the four animation steps of a SimpleInputMode. The form of Create with
 * objects wraps them and its actions into two closures, the form with two actions wraps those as
 * animations, and the form with animations builds the mode. The closures hold copies of what they
 * were given and run when their step is played, not when the mode is made.
 */
#include "uikit/input/InputModes.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/Animations.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputMode.h"
#include "uikit/input/InputModeManagerV2.h"

#include <algorithm>

namespace quelt::InputModes {

namespace {

// The form of Create that takes animations passes nulls on as they are, so optional steps are
// filled in here first.
AnimPtr orEmpty(AnimPtr anim) {
    return anim ? std::move(anim) : Animations::Empty();
}

// A missing action shows up when its step runs, not when the mode is created.
void call(const std::function<void()>& action) {
    if (!action) throw zub::InvalidOperationError("The input mode lacks an action");
    action();
}

void show(const Objects& objects, bool isShown) {
    std::string names;
    for (const auto& object : objects)
        if (object) names += (names.empty() ? "" : ",") + object->Name();
    zub::ZubLogger::Log((isShown ? "Activating " : "Deactivating ") + names);
    for (const auto& object : objects)
        if (object) object->SetActive(isShown);
}

} // namespace

InputModePtr Create(std::string name, std::function<void()> onActivate, std::optional<Objects> toActivate,
                    std::function<void()> onDeactivate, AnimPtr onEnter, AnimPtr onExit) {
    const auto activate = [=] {
        call(onActivate);
        if (toActivate) show(*toActivate, true);
    };
    const auto deactivate = [=] {
        if (toActivate) show(*toActivate, false);
        // The closure around this line is never empty, so the check in call() always passes for
        // it, and a missing action has to be skipped here.
        if (onDeactivate) onDeactivate();
    };
    return Create(std::move(name), activate, deactivate, std::move(onEnter), std::move(onExit));
}

InputModePtr Create(std::string name, std::function<void()> onActivate, std::function<void()> onDeactivate,
                    AnimPtr onEnter, AnimPtr onExit) {
    return Create(std::move(name), Animations::Action([=] { call(onActivate); }),
                  Animations::Action([=] { call(onDeactivate); }), orEmpty(std::move(onEnter)),
                  orEmpty(std::move(onExit)));
}

InputModePtr Create(std::string name, AnimPtr onActivate, AnimPtr onDeactive, AnimPtr onEnter,
                    AnimPtr onExit) {
    return std::make_shared<SimpleInputMode>(
        std::move(name), SimpleInputMode::Steps{std::move(onActivate), std::move(onDeactive),
                                                std::move(onEnter), std::move(onExit)});
}

// Modes a, b and c give the name "a-b-c"; activation runs a, b, c and deactivation c, b, a, so
// that a later mode is undone before the ones it came after.
InputModePtr Sequence(const std::vector<InputModePtr>& modes) {
    std::string name;
    std::vector<AnimPtr> activate, deactivate, enter, exit;
    for (const InputModePtr& mode : modes) {
        name += (name.empty() ? "" : "-") + mode->Name();
        activate.push_back(mode->Activate());
        deactivate.push_back(mode->Deactivate());
        enter.push_back(mode->OnEnter());
        exit.push_back(mode->OnExit());
    }
    std::ranges::reverse(deactivate);
    std::ranges::reverse(exit);
    return Create(name, Animations::Sequential(activate), Animations::Sequential(deactivate),
                  Animations::Sequential(enter), Animations::Sequential(exit));
}

AnimPtr Push(InputModeManagerV2& manager, platform::Handle<ZubInputMode> mode,
             platform::Handle<ZubCardSystem> cardSystem) {
    // The cards are gone through when the step runs, so the mode is applied to those on the table
    // then, after its own activation.
    const auto activate = [=] {
        mode->Activate();
        cardSystem->EachCard([&](platform::Handle<platform::Object> card) { mode->Apply(card); });
    };
    return manager.Push(Create(mode->Owner().Name(), activate, [=] { mode->Deactivate(); }));
}

} // namespace quelt::InputModes
