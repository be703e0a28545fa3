#pragma once

#include "foundation/ActionQueue.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Replaces one backdrop by another with a fade, one after the other when several are asked for.
class BackdropScreenCrossFade : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The last one that woke; missing when there is none.
    static platform::Handle<BackdropScreenCrossFade> Instance() { return instance_; }

    float fadeTime = 0.5f;

    // A backdrop that is there already only takes the colour.
    void LoadBackdrop(std::string backdrop, platform::Color color);

protected:
    void OnWake() override { instance_ = *this; }

private:
    zub::Routine CrossFade(std::string backdrop, platform::Color color);

    static inline platform::Handle<BackdropScreenCrossFade> instance_;
    zub::ActionQueue queue_{*this};
};

} // namespace quelt
