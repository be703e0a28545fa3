#pragma once

#include "board/input/BoardInput.h"
#include "shell/popups/PopupBase.h"

namespace platform {
class TextMesh;
}
namespace QueltServerCore {
class GameMove;
}

namespace quelt {

class Battleboard;
class ButtonWithCostsManager;
class ButtonWithTextMesh;

class ChoiceEffectsPopup : public PopupBase, public IChoiceEffectsPopup {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;
    // Templates of a button, of one that skips, and of a line of buttons.
    Object standartChoiceButtonPrefab, cancelBtnPrefab, horisontalChoiceHolderPrefab;
    Object buttonsHolder;
    float baseHeight = 60, maxHeight = 450;
    Object window;
    platform::Handle<ButtonWithTextMesh> cancelBtn;
    platform::Handle<platform::TextMesh> title; // may be missing

    void SetLoadTextureAction(LoadCardFace load) override { loadCardImageAction = std::move(load); }
    void Reset(bool cancelable, ActionCardPtr card) override;
    void AddButton(QueltServerCore::EffectInfoPtr effect, OnHighlight onHighlight) override;
    void AddButtonsStack(const Effects& effects, OnHighlight onHighlight) override;
    void AddButtonsPack(ChoicePtr choice, OnHighlight onHighlight) override;
    void AddCancelBtnHandler(ActionCardPtr card, std::function<void(ActionCardPtr)> onCancel) override;
    void ShowInstantly() override { PopupBase::ShowInstantly(); }
    void HideInstantly() override { PopupBase::HideInstantly(); }

    void PopupOpened() override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    using GameMovePtr = std::shared_ptr<const QueltServerCore::GameMove>;
    using Answer = std::function<void()>;
    struct Line {
        std::string Text, CardStringId;
        OnHighlight Highlight;
    };

    // Of one effect, or of several that are alike.
    Object AddLine(const std::string& sourceName);
    platform::Handle<ButtonWithCostsManager> AddButtonTo(const Object& line, const Line& content,
                                                         Answer answer, bool isSkip = false);
    // Sends the move, or keeps the answer for the card that is being played.
    void Send(GameMovePtr move, QueltServerCore::EffectInputPtr input);
    static const zub::Member members_[];

    std::vector<Object> _linesObjectsList;
    bool Cancelable = false;
    ActionCardPtr ActionCard;
    LoadCardFace loadCardImageAction;
};

} // namespace quelt
