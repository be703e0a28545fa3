#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Geometry.h"

#include <functional>

namespace quelt {

// Slides the card of a panel out of view and the next one in; -1 is to the left, 1 to the right.
class CardInOutAnimatorUI : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> moveObject;

    void AnimateCardOut(int direction, std::function<void()> onComplete);
    void AnimateCardIn(int direction, std::function<void()> onComplete);

protected:
    void OnStart() override;

private:
    void Slide(float x, double seconds, std::function<void()> onComplete);

    platform::Vector3 _basePosition;
};

} // namespace quelt
