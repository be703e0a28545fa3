/*
 * Shows a large card with its properties gathered in one text. The overrides extend or replace
 * steps of CardActionsPanel: ClearLines empties the text, AddLine appends to it, and ShowCard adds
 * the name and kind. SetPropertiesCard hides the main canvas before passing the card on, and
 * OnDisabled shows it again.
 */
#include "board/input/zoom/CardZoomPanel.h"

#include "board/Battleboard.h"
#include "board/cards/BBView.h"
#include "board/input/ButtonWithCostsManager.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/ZubSound.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using Panel = CardZoomPanel;

// It needs less than the panel whose work it does.
const zub::Member members[] = {
    Field<&Panel::battleboard>("battleboard"),
    Field<&Panel::buttons>("buttons"),
    Required(Field<&Panel::cardSprite>("cardSprite")),
    Required(Field<&Panel::toggleModeBtn>("toggleModeBtn")),
    Required(Field<&Panel::offenseManager>("offenseManager")),
    Required(Field<&Panel::currentDefenseManager>("currentDefenseManager")),
    Required(Field<&Panel::currentDamageManager>("currentDamageManager")),
    Field<&Panel::rarityIndicator>("rarityIndicator"),
    Field<&Panel::zoomInSound>("zoomInSound"),
    Field<&Panel::zoomOutSound>("zoomOutSound"),
    Required(Field<&Panel::propertiesText>("propertiesText")),
    Required(Field<&Panel::cardNameText>("cardNameText")),
    Field<&Panel::mainCanvas>("mainCanvas"),
    Operation<&Panel::OnClick>("OnClick"),
    Operation<&Panel::ToggleModeButton>("ToggleModeButton"),
    Operation<&Panel::Close>("Close"),
};

// Only the listed tokens are taken out; other text in braces stays, so "{gold}3 {x}" becomes "3
// {x}".
std::string withoutIcons(std::string text) {
    for (const char* token :
         {"{good}", "{evil}", "{sage}", "{wild}", "{arrow}", "{offence}", "{defense}", "{gold}"})
        text = zub::ReplaceAll(text, token, "");
    return text;
}

// If several alignments are present, the last in PropertyNames counts. A champion with "Good"
// gives "Good Champion", and each type other than Champion is called an event.
std::string kindOf(const QueltServerCore::CardData& card) {
    std::string alignment;
    for (const std::string& name : card.PropertyNames())
        if (name == "Good" || name == "Evil" || name == "Sage" || name == "Wild") alignment = name;
    return alignment + (card.Type == QueltServerCore::CardType::Champion ? " Champion" : " Event");
}

} // namespace

// The parent table is that of PanelBase, not of CardActionsPanel, so the inherited fields used
// here have to be listed in members again.
const zub::MemberTable Panel::Members{"CardZoomPanel", &PanelBase::Members, members};

void Panel::SetPropertiesCard(const CardData& card) {
    SetCanvasActive(false);
    CardActionsPanel::SetPropertiesCard(card);
}

void Panel::SetCanvasActive(bool active) {
    if (mainCanvas) mainCanvas->SetActive(active);
}

void Panel::OnDisabled() {
    CardActionsPanel::OnDisabled();
    SetCanvasActive(true);
}

void Panel::ShowCard() {
    CardActionsPanel::ShowCard();
    // These constants hide the base's own of the same name. The text tells what a click leads to:
    // in buffed mode it reads "Show Original".
    toggleModeBtn->SetText(isBuffedMode ? BUFFED_MODE_BUTTON_TEXT : ORIGIN_MODE_BUTTON_TEXT);
    // card_ is read unchecked here, so it must hold a card before ShowCard runs.
    cardNameText->SetText("<b>" + withoutIcons(card_->Name.Text()) + "</b> \n<size=18>" + kindOf(*card_));
}

void Panel::ClearLines() {
    propertiesText->SetText("");
}

void Panel::AddLine(const std::string& name, const std::string& text, QueltServerCore::BuffTiming) {
    // Text is added to what is there, so ClearLines has to run before the lines of another card.
    propertiesText->SetText(propertiesText->Text() + "<b>" + withoutIcons(name) + "</b> \n" +
                            withoutIcons(text) + "\n\n");
}

} // namespace quelt
