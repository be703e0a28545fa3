#pragma once

#include <string>
#include <string_view>

namespace zub {

// A short text of which the program keeps one copy for its whole life, so that records can hold and compare
// it like a number. For names that come from a bounded stock (cards, players, variants), never for free text.
class InternedText {
public:
    InternedText() = default;
    // Looks the text up under a lock: make these when data is loaded, not in a rule that runs often.
    InternedText(std::string_view text);
    InternedText(const char* text) : InternedText(std::string_view(text)) {}
    InternedText(const std::string& text) : InternedText(std::string_view(text)) {}

    const std::string& Text() const { return text_ ? *text_ : Empty(); }
    operator const std::string&() const { return Text(); }
    bool IsEmpty() const { return !text_ || text_->empty(); }

    friend bool operator==(InternedText a, InternedText b) {
        return a.text_ == b.text_ || a.Text() == b.Text();
    }

private:
    static const std::string& Empty();

    const std::string* text_ = nullptr;
};

} // namespace zub
