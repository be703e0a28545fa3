/*
 * Holds the rules by which a form judges usernames, passwords and email addresses. Each
 * OnUserInput turns the text into a status and passes it to SetStatus, which colours the outlines
 * and raises the event; Message gives the words for the complaint. Email text has two judges: one
 * marks a malformed address as an error, the other an empty one as a warning, so leaving the
 * address out does not make the form invalid.
 */
#include "net/login/verification/Verificators.h"

#include "foundation/Unicode.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Toggle.h"

#include <algorithm>
#include <glib.h>

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr std::size_t shortestPassword = 6;

const zub::Member viewMembers[] = {Required(Field<&InputStringView::InputField>("InputField"))};
const zub::Member confirmMembers[] = {
    Required(Field<&ConfirmPasswordVerificator::passwordFieldView>("passwordFieldView"))};
const zub::Member emailMembers[] = {Field<&EmailVerificator::emailUpdatesToggle>("emailUpdatesToggle")};

// Letters beyond 16 bits are none to the server.
bool isLetter(char32_t letter) {
    // The range test decides first: U+10400 is alphabetic in Unicode but is refused here.
    return letter <= 0xFFFF && g_unichar_isalpha(letter);
}
bool isLetterOrDigit(char32_t letter) {
    return isLetter(letter) || (letter <= 0xFFFF && g_unichar_isdigit(letter));
}

bool isUsername(const std::string& text) {
    const std::u32string letters = zub::ToLetters(text);
    // The length is tested first, so front() never meets an empty string.
    return letters.size() >= UsernameVerificator::MinLength && isLetter(letters.front()) &&
           std::ranges::all_of(letters, isLetterOrDigit);
}

// What the server takes for an address: somewhere in the text small letters, "@", small letters, one
// character, small letters.
bool holdsEmail(const std::string& text) {
    const std::u32string letters = zub::ToLetters(text);
    // False past the end, which lets the search below look ahead without bounds checks of its own.
    const auto isSmall = [&letters](std::size_t at) {
        return at < letters.size() && letters[at] >= 'a' && letters[at] <= 'z';
    };
    for (std::size_t at = 1; at < letters.size(); ++at) {
        if (letters[at] != '@' || !isSmall(at - 1)) continue;
        for (std::size_t end = at + 1; isSmall(end); ++end)
            if (isSmall(end + 2) && letters[end + 1] != '\n') return true;
    }
    return false;
}

InputFieldStatus errorUnless(bool isGood) {
    return isGood ? InputFieldStatus::Normal : InputFieldStatus::Error;
}

} // namespace

const zub::MemberTable UsernameVerificator::Members{"UsernameVerificator", &IInputFieldVerificator::Members};
const zub::MemberTable PasswordVerificator::Members{"PasswordVerificator", &IInputFieldVerificator::Members};
const zub::MemberTable InputStringView::Members{"InputStringView", &Component::Members, viewMembers};
const zub::MemberTable ConfirmPasswordVerificator::Members{"ConfirmPasswordVerificator",
                                                           &IInputFieldVerificator::Members, confirmMembers};
const zub::MemberTable EmailVerificator::Members{"EmailVerificator", &IInputFieldVerificator::Members,
                                                 emailMembers};
const zub::MemberTable EmailWarningVerificator::Members{"EmailWarningVerificator",
                                                        &IInputFieldVerificator::Members};

std::string UsernameVerificator::Message() const {
    // "ab" gets the message on length, "1ab" the one on letters and digits.
    return zub::Utf16Length(inputField->Text()) >= MinLength
               ? "Username must start with a letter and consists of letters and digits only"
               : "Username must be at least 3 characters in length";
}
void UsernameVerificator::OnUserInput(const std::string& text) {
    SetStatus(errorUnless(isUsername(text)));
}

std::string PasswordVerificator::Message() const {
    return "Password must be at least 6 characters or digits in length";
}
void PasswordVerificator::OnUserInput(const std::string& text) {
    // Counts UTF-16 units, so a character beyond 16 bits counts as two.
    SetStatus(errorUnless(zub::Utf16Length(text) >= shortestPassword));
}

std::string ConfirmPasswordVerificator::Message() const {
    return "Passwords are not matching";
}
void ConfirmPasswordVerificator::OnUserInput(const std::string& text) {
    SetStatus(errorUnless(text == passwordFieldView->InputField->Text()));
}
void ConfirmPasswordVerificator::OnStart() {
    // A change of the first password can break or mend the match, so this field is judged again;
    // before activation it stays quiet.
    passwordFieldView->InputField->OnValueChanged.Add(*this, [this](const std::string&) {
        if (IsActive()) OnUserInput(inputField->Text());
    });
}

std::string EmailVerificator::Message() const {
    return "Incorrect email";
}
void EmailVerificator::OnUserInput(const std::string& text) {
    const bool isEmail = holdsEmail(text);
    SetStatus(errorUnless(text.empty() || isEmail));
    // Set at each judgement, so a choice made by hand lasts only until the next one.
    if (emailUpdatesToggle) emailUpdatesToggle->SetOn(isEmail);
}

void EmailWarningVerificator::OnUserInput(const std::string& text) {
    SetStatus(text.empty() ? InputFieldStatus::Warning : InputFieldStatus::Normal);
}

} // namespace quelt
