#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/ContentHolder.h"
#include "platform/core/scene/Object.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

// Stands at the root of every screen and level scene, and of no other. What opened the scene gets this
// component when the scene starts, and finds through it the controller to hand its arguments to.
class Nav2Screen : public platform::Component, public platform::ContentHolder {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Counts only in the first scene of the program.
    Nav2ScreenType ScreenType = Nav2ScreenType::Screen;
    std::shared_ptr<Nav2Manager> NavManager;
    // Runs when the scene starts, before the start action.
    platform::Event<> Initialize;
    // What happens when the screen was opened without a start action.
    platform::Event<> DefaultStartEvent;

    // Where the template "Screen" wants what a scene puts into it.
    platform::Handle<platform::Object> Content;
    platform::Object& ContentPlace() override { return Content ? *Content : Owner(); }

    void DefaultStart() { DefaultStartEvent.Raise(); }

    // For buttons.
    void PushScreen(std::string screen) { NavManager->PushScreen(std::move(screen)); }
    // Not just after the screen has come: who clicks twice on the way back goes back once.
    void PopScreen();
    void PopScreens(int screensCount) { NavManager->PopScreens(screensCount); }

protected:
    void OnWake() override { NavManager->Initialize(*this); }
    void OnStart() override;

private:
    double startedAt_ = 0;
};

} // namespace quelt
