#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Scene.h"
#include "platform/core/scene/SharedAsset.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

class Nav2ManagerHelper;
class Nav2Screen;

enum class Nav2ScreenType : int {
    // Stands beside the backdrop and takes the place of the screen before.
    Screen,
    // Stands alone: it replaces everything, the backdrop included.
    Level
};
zub::EnumNames NamesOf(Nav2ScreenType);

// The way between screens. Every screen is a scene of its own; what was opened lies on a stack, of which only
// the top is loaded. A screen that becomes the top again is loaded anew and started with the action it was
// opened with.
//
//     Nav2Manager::Instance()->PushScreen("Decks", [deck](Nav2Screen& screen) {
//         screen.Owner().InChildren<DecksController>()->Open(deck);
//     });
//
// All screens name the same asset as their manager.
class Nav2Manager : public platform::SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using StartAction = std::function<void(Nav2Screen&)>;

    struct NavItem {
        std::string Name;
        // Missing until the scene has woken.
        platform::Handle<platform::Scene> Scene;
        Nav2ScreenType ScreenType = Nav2ScreenType::Screen;
        quelt::Nav2Manager::StartAction StartAction;
    };

    // Copied at the start of the program and kept to its end.
    std::vector<platform::Handle<platform::Object>> Globals;
    // The same, for developers only.
    std::vector<platform::Handle<platform::Object>> DevGlobals;

    // Throws until the first screen has woken.
    static std::shared_ptr<Nav2Manager> Instance();
    // Runs the manager's routines. Survives all loads.
    static platform::Handle<Nav2ManagerHelper> Helper() { return helper_; }
    // Runs what the screen itself names as its default.
    static void DefaultStartAction(Nav2Screen& screen);

    // These two are for screens: when one has woken, and when it starts.
    void Initialize(Nav2Screen& screen);
    void StartScreen(Nav2Screen& screen);

    const NavItem& TopItem() const { return screenStack_.back(); }
    const std::vector<NavItem>& Stack() const { return screenStack_; }
    // Counts what is opened, also on the way back: the same number means that the player is still led to the
    // same screen.
    int Pushes() const { return pushes_; }

    // Without an action the screen's own default is run.
    void PushScreen(std::string screen, StartAction startAction = {});
    void PushLevel(std::string screen, StartAction startAction = {}, bool isasync = true);
    void PushImpl(std::string screen, bool isLevel, StartAction startAction);

    // Takes so many screens off at the next push or pop. Several calls add up; less than 0 leaves some after
    // all.
    void SetupPop(int screensToPop);
    // How many screens the next push leaves below its own.
    int Depth() const { return static_cast<int>(screenStack_.size()) - setupPop_; }
    // The next push lands on top of the screen of that name.
    void SetupPopUntil(std::string_view sceneName);

    void PopScreen() { PopScreens(1); }
    // Goes so many screens back; 0 loads the top one again.
    void PopScreens(int screensCount);
    // Goes back to the topmost screen of that name. Without one the program begins anew.
    void PopUntil(std::string_view sceneName);

    void PopAndPushScreen(std::string screen, int screensToPop, StartAction startAction = {});
    void PopAndPushLevel(std::string screen, int screensToPop, StartAction startAction = {},
                         bool isasync = true);

private:
    void Begin(Nav2Screen& screen);
    // How many screens lie above the topmost one of that name; all of them when there is none.
    int CountAbove(std::string_view sceneName) const;
    zub::Routine LoadOverScreen(std::string name, platform::Handle<platform::Scene> leaving);

    static inline std::weak_ptr<Nav2Manager> instance_;
    static inline platform::Handle<Nav2ManagerHelper> helper_;
    static inline int pushes_ = 0;

    // The bottom first.
    std::vector<NavItem> screenStack_;
    int setupPop_ = 0;
};

} // namespace quelt
