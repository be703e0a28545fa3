#pragma once

#include "board/input/BoardInput.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class CanvasGroup;
class TextMesh;
} // namespace platform

namespace quelt {

class Battleboard;
class InfoPopupV2;

// A button that passes: tells what comes after the pass.
class PassButtonManager : public platform::Component, public IPassButtonManager {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> button;
    // Only on buttons that tell it.
    platform::Handle<platform::TextMesh> mainText, optionalText;
    // Of the optional line, when the player acts next.
    platform::Color yourTurnColor;

    // Passing is possible only while the board asks for nothing else. May be missing.
    platform::Handle<Battleboard> battleboard;
    // Passes for a whole fight, and so rests while there is none.
    bool skipsFight = false;
    // Tells why a card forbids to pass. May be missing.
    platform::Handle<IPassButtonInformer> informer;

    void SetButtonText(const std::string& optionalLine, const std::string& main, bool isYourTurn) override;
    void SetStatus(bool canBeClicked) override;
    void Click();

protected:
    void OnFrame() override { ShowStatus(); }

private:
    void ShowStatus();

    bool canPass_ = true;
};

// The sign on such a button that explains why it cannot be clicked. While there is nothing to explain,
// neither it nor its box is there, and clicks reach the button below.
class PassButtonInformer : public platform::Component, public IPassButtonInformer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::CanvasGroup> canvasGroup;
    platform::Handle<InfoPopupV2> infoPopup;

    void Init(const std::string& info) override;
    void OnClick();

protected:
    void OnWake() override { Show(false); }

private:
    void Show(bool isShown);

    std::string _info;
};

} // namespace quelt
