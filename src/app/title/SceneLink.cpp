#include "app/title/SceneLink.h"

#include "app/title/TakesEscape.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/ui/Button.h"
#include "platform/ui/Input.h"

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {Required(zub::Field<&SceneLink::Scene>("scene"))};

// Escape leads back from a scene to the one before it. It lives on its own while that scene is shown.
class WayBack : public Component {
public:
    std::string From, To;

protected:
    void OnFrame() override {
        const std::string& now = SceneManager::Current().ActiveScene().Name();
        if (now == To) return; // the other one is still on its way
        const bool wasTaken = std::exchange(isTaken_, Find<TakesEscape>() != nullptr);
        if (now == From && (wasTaken || !Input::KeysFor(Owner()).WentDown(Key::Escape))) return;
        if (now == From) SceneManager::Current().Load(To);
        Owner().Destroy();
    }

private:
    // In the frame before, since whoever takes the key may have gone in this one.
    bool isTaken_ = false;
};

} // namespace

const zub::MemberTable SceneLink::Members{"SceneLink", &Component::Members, members};

void SceneLink::OnWake() {
    if (!SceneManager::Current().Texts().Exists("scenes/" + Scene)) Owner().SetActive(false);
    Owner().Need<Button>().OnClick.Add(this, [this] { Open(); });
}

void SceneLink::Open() {
    Handle<Object> carrier = Object::Make("WayBack");
    carrier->SurviveLoads();
    const Handle<WayBack> way = carrier->Add<WayBack>();
    way->From = Scene;
    way->To = Owner().GetScene().Name();
    SceneManager::Current().Load(Scene);
}

} // namespace quelt
