/*
 * Judges one typed letter at a time: the type picks a rule, which gives back the letter to insert
 * or 0 to refuse it. The rules see the text as it was before the insertion, with the index counted
 * in letters, not bytes. They do not check the text as a whole.
 */
#include "platform/ui/ContentRules.h"

#include "foundation/Unicode.h"

#include <glib.h>

namespace platform {

namespace {

bool isDigit(char32_t letter) {
    return letter >= '0' && letter <= '9';
}

bool isLetter(char32_t letter) {
    return g_unichar_isalpha(letter);
}

// Digits, and a minus in front.
char32_t wholeNumber(const std::string& text, int index, char32_t added) {
    // The minus has to stay in front: with "-5", a digit is refused at index 0 and taken at index
    // 1.
    if (isDigit(added)) return index == 0 && text.starts_with('-') ? 0 : added;
    return added == '-' && index == 0 && !text.starts_with('-') ? added : 0;
}

char32_t decimalNumber(const std::string& text, int index, char32_t added) {
    // A comma is turned into a point first, so both keys count as the one point allowed.
    if (added == ',') added = '.';
    if (added == '.') return text.find('.') == text.npos ? added : 0;
    return wholeNumber(text, index, added);
}

char32_t alphanumeric(const std::string&, int, char32_t added) {
    return isLetter(added) || g_unichar_isdigit(added) ? added : 0;
}

// Words begin with a capital; blanks and apostrophes stand alone between letters.
char32_t name(const std::string& text, int index, char32_t added) {
    char32_t before = 0;
    std::size_t at = 0;
    // The text is UTF-8, so it is stepped through by code points to find the letter before the
    // index. In "Ann lee" at index 4 that is the blank, and a typed "l" becomes "L".
    for (int i = 0; i < index && at < text.size(); ++i) before = zub::NextCodePoint(text, at);
    bool isAfterLetter = index > 0 && isLetter(before);
    if (added == ' ' || added == '\'' || added == '-') return isAfterLetter ? added : 0;
    if (!isLetter(added)) return 0;
    return index == 0 || before == ' ' ? zub::ToUpper(added) : added;
}

char32_t emailAddress(const std::string& text, int, char32_t added) {
    constexpr std::u32string_view signs = U"!#$%&'*+-/=?^_`{|}~.";
    if (added == '@') return text.find('@') == text.npos ? added : 0;
    // The limit of 128 is needed because isLetter also takes letters beyond ASCII.
    bool isPlain = added < 128 && (isLetter(added) || isDigit(added));
    return isPlain || signs.find(added) != signs.npos ? added : 0;
}

char32_t pin(const std::string&, int, char32_t added) {
    return isDigit(added) ? added : 0;
}

} // namespace

char32_t AcceptedLetter(ContentType type, const std::string& text, int index, char32_t added) {
    switch (type) {
    case ContentType::IntegerNumber:
        return wholeNumber(text, index, added);
    case ContentType::DecimalNumber:
        return decimalNumber(text, index, added);
    case ContentType::Alphanumeric:
        return alphanumeric(text, index, added);
    case ContentType::Name:
        return name(text, index, added);
    case ContentType::EmailAddress:
        return emailAddress(text, index, added);
    case ContentType::Pin:
        return pin(text, index, added);
    default:
        return added;
    }
}

} // namespace platform
