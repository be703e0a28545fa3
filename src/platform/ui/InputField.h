#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Selectable.h"
#include "platform/ui/TextEditor.h"
#include "platform/ui/WidgetValues.h"

#include <functional>

namespace platform {

class Highlight;
class Label;
class RawImage;

// A place to type text into.
class InputField : public Selectable,
                   public PointerClickHandler,
                   public PointerDragHandler,
                   public KeyHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Told after every change, also one by code.
    Event<std::string> OnValueChanged;
    // Return was pressed in a field of one line.
    Event<std::string> OnSubmit;
    // The focus has left the field.
    Event<std::string> OnEndEdit;

    const std::string& Text() const { return editor_.Text(); }
    // Raises the change event when the text differs.
    void SetText(std::string text);
    void SetTextQuietly(std::string text);

    platform::ContentType ContentType = platform::ContentType::Standard;
    bool IsMultiLine = false;
    bool IsReadOnly = false;
    // 0 for any length; counted in letters.
    int CharacterLimit = 0;
    // Asked about every letter that is typed or pasted, after the content type has accepted it: the text, the
    // number of letters before the new one, and the new one. They answer with the letter to take, or 0 for
    // none. All are asked; the last answer decides.
    using Validator = std::function<char32_t(const std::string& text, int index, char32_t added)>;
    std::vector<Validator> Validators;

    // The labels for the text and for what is shown while there is none.
    Handle<Label> TextLabel;
    Handle<Label> Placeholder;
    // Shows that what stands in the field is wrong.
    bool HasError = false;

    // Gives it the focus, with the whole text selected.
    void Activate();

    void OnPointerDown(PointerRecord& record) override;
    void OnPointerClick(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;
    bool DragsAtOnce() const override { return true; }
    bool OnKey(const InputEvent& key) override;
    void OnTyped(const std::string& letters) override;
    void OnSelect() override;
    void OnDeselect() override;

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    bool IsSecret() const;
    // The letters that are seen, and how positions in them belong to those of the text.
    std::string ShownText() const;
    std::size_t ToShown(std::size_t position) const;
    std::size_t FromShown(std::size_t position) const;
    std::size_t PositionAt(Vector2 screenPoint) const;
    Rect CaretPlace(std::size_t position) const;

    void Paste(const std::string& letters);
    bool MoveByKey(const InputEvent& key);
    bool EditByKey(const InputEvent& key);
    bool UseClipboard(Key key);
    std::size_t LineAway(int lines) const;
    // After a change by the player.
    void Changed();
    void ShowText();
    void SetUp(Label& label) const;
    void ShowCaret();
    void ShowSelection();
    void KeepCaretInSight();

    std::string PlaceholderText() const;
    void SetPlaceholderText(std::string text);
    static const zub::Member members_[];

    TextEditor editor_;
    Handle<RawImage> caret_;
    Handle<Highlight> selection_;
    Vector2 scroll_;
    double blinkStart_ = 0;
};

} // namespace platform
