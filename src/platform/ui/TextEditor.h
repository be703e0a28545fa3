#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// A text being typed: letters, a caret between them, and a selection from the anchor to the caret. Positions
// are bytes of the UTF-8 text and never lie within a letter.
class TextEditor {
public:
    const std::string& Text() const { return text_; }
    // The caret stays where it is as far as the text reaches.
    void SetText(std::string text);

    std::size_t Caret() const { return caret_; }
    std::size_t SelectionBegin() const { return caret_ < anchor_ ? caret_ : anchor_; }
    std::size_t SelectionEnd() const { return caret_ < anchor_ ? anchor_ : caret_; }
    bool HasSelection() const { return caret_ != anchor_; }
    std::string Selection() const;

    // When `keepsAnchor` is set, the selection grows with the caret.
    void MoveTo(std::size_t position, bool keepsAnchor = false);
    std::size_t Before(std::size_t position) const;
    std::size_t After(std::size_t position) const;
    // The beginning of the word before, and of the next one.
    std::size_t WordBefore(std::size_t position) const;
    std::size_t WordAfter(std::size_t position) const;
    void Select(std::size_t from, std::size_t to);
    void SelectAll() { Select(0, text_.size()); }
    void SelectWordAt(std::size_t position);

    // Takes the place of the selection.
    void Insert(std::string_view letters);
    // The selection, else what lies between the caret and this position.
    void EraseTo(std::size_t position);

private:
    std::size_t Fit(std::size_t position) const;

    std::string text_;
    std::size_t caret_ = 0;
    std::size_t anchor_ = 0;
};

} // namespace platform
