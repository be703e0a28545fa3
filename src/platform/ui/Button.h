#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Selectable.h"

namespace platform {

class Label;

// Something to click.
class Button : public Selectable, public PointerClickHandler, public KeyHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Code may raise it, too; whoever does so asks IsInteractable first.
    Event<> OnClick;

    // The first plain label inside.
    std::string Text() const;
    void SetText(std::string text);

    // The look of its panels and labels: "primary", "secondary" or "danger" for "button.primary" and so on.
    const std::string& Kind() const { return kind_; }
    void SetKind(std::string kind);

    void OnPointerClick(PointerRecord& record) override;
    bool OnKey(const InputEvent& key) override;

private:
    void Press();
    Color TextColor() const;
    void SetTextColor(Color color);
    static const zub::Member members_[];

    std::string kind_;
};

} // namespace platform
