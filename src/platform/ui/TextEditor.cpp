#include "platform/ui/TextEditor.h"

#include <algorithm>

namespace platform {

namespace {

// Not the first byte of a letter.
bool isInside(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

bool isWordPart(char byte) {
    auto letter = static_cast<unsigned char>(byte);
    return letter >= 0x80 || (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= 'a' && letter <= 'z') || letter == '\'' || letter == '_';
}

} // namespace

std::size_t TextEditor::Fit(std::size_t position) const {
    position = std::min(position, text_.size());
    while (position > 0 && position < text_.size() && isInside(text_[position])) --position;
    return position;
}

void TextEditor::SetText(std::string text) {
    text_ = std::move(text);
    caret_ = Fit(caret_);
    anchor_ = Fit(anchor_);
}

std::string TextEditor::Selection() const {
    return text_.substr(SelectionBegin(), SelectionEnd() - SelectionBegin());
}

void TextEditor::MoveTo(std::size_t position, bool keepsAnchor) {
    caret_ = Fit(position);
    if (!keepsAnchor) anchor_ = caret_;
}

std::size_t TextEditor::Before(std::size_t position) const {
    return position > 0 ? Fit(position - 1) : 0;
}

std::size_t TextEditor::After(std::size_t position) const {
    if (position >= text_.size()) return text_.size();
    do ++position;
    while (position < text_.size() && isInside(text_[position]));
    return position;
}

std::size_t TextEditor::WordBefore(std::size_t position) const {
    while (position > 0 && !isWordPart(text_[position - 1])) --position;
    while (position > 0 && isWordPart(text_[position - 1])) --position;
    return Fit(position);
}

std::size_t TextEditor::WordAfter(std::size_t position) const {
    while (position < text_.size() && isWordPart(text_[position])) ++position;
    while (position < text_.size() && !isWordPart(text_[position])) ++position;
    return position;
}

void TextEditor::Select(std::size_t from, std::size_t to) {
    anchor_ = Fit(from);
    caret_ = Fit(to);
}

void TextEditor::SelectWordAt(std::size_t position) {
    std::size_t from = position, to = position;
    while (from > 0 && isWordPart(text_[from - 1])) --from;
    while (to < text_.size() && isWordPart(text_[to])) ++to;
    Select(from, to);
}

void TextEditor::Insert(std::string_view letters) {
    std::size_t begin = SelectionBegin();
    text_.replace(begin, SelectionEnd() - begin, letters);
    caret_ = anchor_ = begin + letters.size();
}

void TextEditor::EraseTo(std::size_t position) {
    if (!HasSelection()) anchor_ = Fit(position);
    Insert({});
}

} // namespace platform
