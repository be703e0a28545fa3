#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Selectable.h"

namespace platform {

class Label;

// One choice of several, from a list that opens below it. Arrow keys move the mark in the list, and Enter or
// the blank bar takes what is marked.
class Dropdown : public Selectable, public PointerClickHandler, public KeyHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Event<int> OnValueChanged;
    // The player has picked the option from the list that was chosen already.
    Event<int> OnChosenAgain;

    const std::vector<std::string>& Options() const { return options_; }
    void SetOptions(std::vector<std::string> options);
    // The index of the chosen option.
    int Value() const { return value_; }
    // Raises the event when it changes.
    void SetValue(int value);
    void SetValueQuietly(int value);

    // Shows the chosen option.
    Handle<Label> Caption;

    bool IsOpen() const { return bool(list_); }
    void Open();
    void Close();

    void OnPointerClick(PointerRecord& record) override;
    bool OnKey(const InputEvent& key) override;
    void OnDeselect() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Change(int value, bool isQuiet);
    void ShowValue();
    // As a click on the row does.
    void Choose(int index);
    void Mark(int index);
    void PlaceList(Object& list);
    void AddRow(Object& parent, int index);
    static const zub::Member members_[];

    std::vector<std::string> options_;
    int value_ = 0;
    // In the open list.
    int marked_ = 0;
    // Covers the screen, so that a click beside the list closes it.
    Handle<Object> list_;
};

} // namespace platform
