#pragma once

#include "shell/popups/PopupBase.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class InputField;
class Label;
} // namespace platform

namespace quelt {

// Shows the text of a deck to be copied, or takes one.
class DeckExportPopup : public PopupBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> titleHolder, resultMessage;
    platform::Handle<platform::InputField> ipt;
    platform::Handle<platform::Button> okBtn, pasteButton;

    // Without `onOk` there is nothing to enter: the message appears that the text was copied.
    void ShowDialogue(const std::string& title, const std::string& withDeck,
                      std::function<void(const std::string& deck)> onOk);
    void PasteFromClipboard();
};

} // namespace quelt
