#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace quelt {

// Stands at the root of a backdrop: a scene that lies behind the screens and stays while they change. The
// plain one neither fades nor takes a colour.
class BackdropScreen : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    virtual zub::Routine FadeOut(float fadeTime);
    virtual zub::Routine FadeIn(float fadeTime);
    virtual void ApplySettings(platform::Color) {}

    // Of the scene that it belongs to.
    std::string SceneName() const;
    // The first one that is loaded; missing when there is none.
    static platform::Handle<BackdropScreen> FindBackdrop();

    // Fades out, then unloads its scene if that is wanted. Start it on another component: this one may go.
    zub::Routine UnloadBackdropRoutine(float fadeTime, bool unloadScene,
                                       std::function<void()> onComplete = {});

protected:
    // Puts its canvases behind all others, and brings the music of the menus back: boards have no backdrop,
    // and music of their own.
    void OnWake() override;
};

} // namespace quelt
