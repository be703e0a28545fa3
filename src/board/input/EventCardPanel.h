#pragma once

#include "board/input/BoardInput.h"
#include "shell/popups/PanelBase.h"

namespace platform {
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class Battleboard;
class ButtonWithCostsManager;

// The alternatives of a card as a picture of the card with a text and a button for each: a quieter form of
// EventCardPanel_New, for scenes with little room.
class EventCardPanel : public PanelBase {
public:
    using ChoicePtr = IEventCardPanel::ChoicePtr;
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard; // the one around it when left empty
    platform::Handle<platform::RawImage> cardSprite;
    // One of each for an alternative.
    std::vector<Object> groups;
    std::vector<platform::Handle<platform::TextMesh>> descriptions;
    std::vector<platform::Handle<ButtonWithCostsManager>> selectButtons;
    Object cancelButton;

    void SetLoadTextureAction(LoadCardFace load) { loadCardImageAction = std::move(load); }
    void InitPanel(ChoicePtr choice, ActionCardPtr card);
    void OnCancel();
    void HideAllButtons();

protected:
    void OnWake() override;

private:
    void InitGroup(std::size_t index, const QueltServerCore::ChoiceInfo& alternative,
                   const ChoicePtr& choice);
    void OnButtonClicked(const ChoicePtr& choice, int index);

    ActionCardPtr _actionCard;
    LoadCardFace loadCardImageAction;
};

} // namespace quelt
