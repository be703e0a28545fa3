/*
 * Puts texts and numbers on a label. TextEffect hands its number to a TextSetter, which passes it
 * on to the label; neither keeps a copy, so text() asks the label.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/TextMesh.h"
#include "uikit/ITextSetter.h"

namespace quelt {

// Shows texts on a label.
class TextSetter : public platform::Component, public ITextSetter {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> textMesh;

    const std::string& text() const { return textMesh->Text(); }
    void SetText(std::string text) override { textMesh->SetText(std::move(text)); }
};

// A number, such as damage, on a label.
class TextEffect : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<TextSetter> damageText;

    // Plain decimal digits, with a sign only below zero: 5 gives "5", -3 gives "-3".
    void SetValue(int value) { damageText->SetText(std::to_string(value)); }
};

} // namespace quelt
