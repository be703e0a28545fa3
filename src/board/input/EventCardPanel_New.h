#pragma once

#include "board/input/BoardInput.h"
#include "shell/popups/PanelBase.h"

namespace platform {
class Button;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class Battleboard;

// One alternative of a card, shown as a card.
class EventCardPanelItem : public zub::Bindable {
public:
    using Text = platform::Handle<platform::TextMesh>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int idx = 0;
    platform::Handle<platform::Button> button;
    platform::Handle<platform::RawImage> cardImage;
    Text descriptionText, eventTypeText, cardNameText, goldCostText, offenceText, defenceText;
    platform::Handle<platform::Object> fade; // over what is not possible now

    void InitItem(std::shared_ptr<platform::Texture> texture, const QueltServerCore::DbCard& card,
                  const QueltServerCore::ChoiceInfo& choice, std::function<void()> onItemSelected,
                  bool isOriginalCard);
    void Hide();
};

// Plays the card with this alternative, or answers a question that came by itself.
void AnswerChoice(Battleboard& board, const IEventCardPanel::ChoicePtr& choice, const ActionCardPtr& card,
                  int index);

class EventCardPanel_New : public PanelBase, public IEventCardPanel {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;
    std::vector<EventCardPanelItem> cards;
    platform::Handle<platform::Object> cancelButton;

    void SetLoadTextureAction(LoadBlankCard loadBlank, LoadCardFace loadOriginal) override;
    void SetLoadCardDataAction(LoadCardData load) override { loadCardData = std::move(load); }
    void InitPanel(ChoicePtr choice, ActionCardPtr card, std::function<void()> onEnd) override;
    void ShowInstantly() override { PanelBase::ShowInstantly(); }
    void HideInstantly() override;
    void OnCancel();
    void HideAllItems();

protected:
    void OnWake() override;

private:
    void Answer(const ChoicePtr& choice, int index);
    static const zub::Member members_[];

    ActionCardPtr _actionCard;
    // Pictures may arrive when the question has gone.
    int prompt_ = 0;
    LoadBlankCard loadBlankCard;
    LoadCardFace loadOriginalCard;
    LoadCardData loadCardData;
};

} // namespace quelt
