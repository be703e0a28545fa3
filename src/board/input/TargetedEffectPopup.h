#pragma once

#include "board/input/BoardInput.h"
#include "cards/KeywordsRepository.h"
#include "shell/popups/PopupBase.h"

namespace platform {
class Graphic;
class TextMesh;
} // namespace platform

namespace quelt {

class ButtonWithTextMesh;
class ConditionalPopupReparenter;
class SelectTargetForEffectInput;

// Says what targets an effect wants and which have been chosen.
class TargetedEffectPopup : public PopupBase {
public:
    using EffectPtr = ISelectTargetForEffectInput::EffectPtr;
    using Selection = std::vector<platform::Handle<platform::Object>>;
    using Text = platform::Handle<platform::TextMesh>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // "Done" stands out where "Cancel" is beside it.
    platform::Color ButtonNormalBackground{0, 0, 0, 0};
    platform::Color ButtonRedBackground{0.46f, 0.03f, 0, 0.67f};
    platform::Handle<ButtonWithTextMesh> buttonDone, buttonCancel;
    platform::Handle<platform::Graphic> buttonDoneBackground; // may be missing
    Text title, description, status;
    Text warning; // on a plate, its parent, which is only seen with it
    // Places named "top", "middle" and "bottom".
    platform::Handle<ConditionalPopupReparenter> anchorsReparenter;

    // Not seen before ShowAt.
    void Init(EffectPtr effect, platform::Handle<SelectTargetForEffectInput> component, bool withCancel);
    void UpdateStatus(const Selection& selection);
    void ShowAt(const std::string& anchor);
    bool ClickDone();

    void DoAction(std::string actionType) override;
    void ResetPopup() override;

private:
    // What the rules say, and what it means for the cards that are chosen.
    std::string Explain();
    bool HasTooFewTargets() const;
    void ShowDone(const std::string& text, bool interactable, bool isSelectionValid);
    void WarnOf(const Selection& selection);
    void ShowWarning(const std::string& text);
    std::string StatusOf(const Selection& selection) const;
    void ApplyButtonsColor();
    static const zub::Member members_[];

    EffectPtr _effect;
    std::optional<QueltServerCore::KeywordsRepository> _keywords;
    platform::Handle<SelectTargetForEffectInput> _component;
    // Else "Done" skips the effect.
    bool _isSelectionValid = false;
};

} // namespace quelt
