/*
 * Fills the large view of a card and puts it away on a click. Both SetCard overloads end in Show,
 * which loads the picture by the card's id and writes the two optional texts. SetLoadTextureAction
 * has to come first, because Show gets the picture from the action stored there.
 */
#include "board/ui/CardViewPanel.h"

#include "board/cards/BoardLog.h"
#include "foundation/Text.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"

namespace quelt {

using zub::Field;

namespace {

const zub::Member members[] = {
    platform::Required(Field<&CardViewPanel::cardSprite>("cardSprite")),
    Field<&CardViewPanel::infoText>("infoText"),
    Field<&CardViewPanel::DebugText>("DebugText"),
};

} // namespace

const zub::MemberTable CardViewPanel::Members{"CardViewPanel", &PanelBase::Members, members};

// With just an id there are no texts, so Show empties what an earlier card left.
void CardViewPanel::SetCard(const std::string& stringId) {
    Show(stringId, {}, {});
}

void CardViewPanel::SetCard(const QueltServerCore::CardData& card) {
    Show(card.StringId.Text(), zub::Join(card.PropertyNames(), "\n"), card.ToString());
}

void CardViewPanel::Show(const std::string& stringId, const std::string& info, const std::string& debug) {
    cardSprite->Texture = loadCardImageAction(stringId);
    // Escaped, so that brackets in card data show as text and not as markup.
    if (infoText) infoText->SetText(platform::RichText::Escape(info));
    if (DebugText) DebugText->SetText(platform::RichText::Escape(debug));
}

void CardViewPanel::OnPointerClick(platform::PointerRecord&) {
    if (!panelClickAllowed) return BoardLog().LogWarning("[CardViewPanel] click is not allowed yet!");
    HideInstantly();
}

} // namespace quelt
