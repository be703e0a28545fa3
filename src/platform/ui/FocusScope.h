#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/InputEvent.h"
#include "platform/ui/ControlLock.h"
#include "platform/ui/Selectable.h"

#include <vector>

namespace platform {

// A part of the screen that is used by keys: a whole screen, or a box that opens over it. Tab goes through
// its controls, Enter presses the one that has the focus, from a text field the one with `takesenter`, and
// Escape the last one with `takesescape`.
class FocusScope : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // For boxes: as long as it is there nothing outside gets any keys. The focus goes to its control with
    // `takesfocus`, and afterwards back to where it was. A quarter of a second passes before it can be used:
    // the second half of a double click must not answer a question that nobody has read.
    bool HoldsKeys = false;

    // A key that the control with the focus has left over; false when it means nothing here either.
    bool Take(const InputEvent& key);
    // Moves the first ScrollView that this key can move.
    void Scroll(Key key) const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    // Those that can be used now.
    std::vector<Handle<Selectable>> Controls() const;
    // The first with this mark; missing when there is none.
    Handle<Selectable> Marked(bool Selectable::*mark) const;
    // What Enter presses now.
    Handle<Object> ForEnter() const;
    void SelectNext(int direction) const;

    // For a moment after it has opened, keys can be meant for what was there before.
    bool IsNew() const;

    bool isOpening_ = false;
    double openedAt_ = 0;
    ControlLock lock_;
};

// A component that answers Tab and Enter by itself, as forms do. Scopes then leave these keys to it.
class FormKeys {
public:
    virtual ~FormKeys() = default;
    virtual bool TakesKeys() const = 0;
};

} // namespace platform
