#pragma once

#include "platform/core/scene/Component.h"

#include <functional>
#include <vector>

namespace platform {
class Button;
}

namespace quelt {

class UiElementSwipeCatcher;

// Leads from a card that is shown large to its neighbours.
class CardSwipeManager : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Missing: nothing can be turned.
    platform::Handle<platform::Button> leftArrow, rightArrow;
    platform::Handle<UiElementSwipeCatcher> swipeCatcher;

    // For the card and the others of its zone; the action shows another one.
    void Init(Object card, std::function<void(Object)> nextObjectAction);
    // The same for the cards of a list. Without an action the last one stays.
    void Init(Object card, std::vector<Object> elements, std::function<void(Object)> nextObjectAction = {});
    void OnScrollLeft() { Turn(-1); }
    void OnScrollRight() { Turn(1); }

private:
    void UpdateState();
    void Turn(int direction);
    int Index() const;

    Object _currentObject;
    std::vector<Object> _elements;
    std::function<void(Object)> _nextObjectAction;
};

} // namespace quelt
