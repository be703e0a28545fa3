/*
 * Fills a panel with a card face or an avatar, a text of developer details and a list of
 * evaluations. The public setters share ShowFace, SetPictureHeight and SetEvalsList, and each of
 * them replaces picture, details and list, so nothing stays from what was shown before. detailsOf
 * and textOf turn the data into text for the labels. ShowFace loads through the board, so
 * battleboard must be set, by hand or by OnWake, before a card is shown.
 */
#include "board/debug/AIDebugCardActionsPanel.h"

#include "ai/CardEval.h"
#include "board/Battleboard.h"
#include "board/cards/BBView.h"
#include "board/cards/BoardLog.h"
#include "client/LoginInfo.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/ImageCacheExtensions.h"

namespace quelt {

using namespace QueltServerCore;
using platform::Required;
using zub::Field;

namespace {

using Panel = AIDebugCardActionsPanel;

// battleboard isn't marked Required, because OnWake searches the parents when it is empty.
const zub::Member members[] = {
    Field<&Panel::battleboard>("battleboard"),         Required(Field<&Panel::cardSprite>("cardSprite")),
    Required(Field<&Panel::listHolder>("listHolder")), Required(Field<&Panel::listElement>("listElement")),
    Required(Field<&Panel::DebugText>("DebugText")),   platform::Operation<&Panel::Close>("Close"),
};

std::string textOf(const CardEvalResult& eval) {
    std::string text = zub::Format("{0} | {1}", zub::ToText(eval.Type), eval.Weight);
    // A ChoiceIndex of -1 adds nothing; with weight 5 and index 1 the first line ends in "| 5 |
    // chIdx=1".
    if (eval.ChoiceIndex != -1) text += zub::Format(" | chIdx={0}", eval.ChoiceIndex);
    // The reason is escaped because the line is rich text: markup inside it would otherwise act as
    // tags.
    for (const ModifierResult& reason : eval.Modifiers)
        text += zub::Format(reason.Met ? "\n{0}\n{1} value\n" : "\n<#999999>{0}\n{1} value</color>\n",
                            platform::RichText::Escape(reason.Text), reason.Value);
    return text;
}

std::string detailsOf(const CardData& card) {
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    // The empty result for others also wipes the details of the card shown before.
    if (!session || !session->IsDev()) return {};
    std::vector<std::string> details;
    if (card.Type == CardType::Champion) details.push_back("pos:" + zub::ToText(card.Position));
    for (const PropertyData& property : card.PropertiesData)
        details.push_back(property.Name + ":" + zub::ToText(property.Timing));
    return platform::RichText::Escape(zub::Join(details, ","));
}

} // namespace

const zub::MemberTable Panel::Members{"AIDebugCardActionsPanel", &PanelBase::Members, members};

void AIDebugCardActionsPanel::OnWake() {
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void AIDebugCardActionsPanel::SetAction(const ActionCard& actions) {
    // SetCard has to come first: it ends by emptying the list that the next call fills.
    SetCard(actions.Card);
    SetEvalsList(actions.Evals);
}

void AIDebugCardActionsPanel::SetCard(const CardData& card) {
    ShowFace(card);
    DebugText->SetText(detailsOf(card));
    SetEvalsList({});
}

void AIDebugCardActionsPanel::SetEffectTarget(const EffectTarget& target, const CardData& card) {
    // nullptr picks the avatar overload, which sets height 1 and no texture; ShowFace then puts
    // the card's height and picture in their place.
    SetEffectTarget(target, nullptr);
    ShowFace(card);
}

void AIDebugCardActionsPanel::SetEffectTarget(const EffectTarget& target,
                                              std::shared_ptr<platform::Texture> avatar) {
    // Otherwise the foil of a card shown earlier could stay on the avatar.
    ImageCacheExtensions::SetFoil(*cardSprite, nullptr);
    cardSprite->Texture = std::move(avatar);
    SetPictureHeight(1); // avatars are round
    DebugText->SetText({});
    // The full list wins; without one, HighestEval becomes a list of one, and with neither the
    // list is empty.
    if (target.Evals && !target.Evals->empty())
        SetEvalsList(*target.Evals);
    else
        SetEvalsList(target.HighestEval ? Evals{*target.HighestEval} : Evals{});
}

void AIDebugCardActionsPanel::SetPictureHeight(float widths) {
    platform::RectTransform& frame = cardSprite->Box();
    // Height is derived from the width, which stays the same, so repeated calls don't add up: a
    // width of 200 gives 280 for 1.4 and 200 for 1.
    frame.SetSizeDelta({frame.SizeDelta().x, frame.SizeDelta().x * widths});
}

void AIDebugCardActionsPanel::ShowFace(const CardData& card) {
    SetPictureHeight(1.4f);
    battleboard->bbView->Loaders.ZoomCard(card.StringId.Text(), card.IsFoil(), *cardSprite);
}

void AIDebugCardActionsPanel::SetEvalsList(const Evals& evals) {
    listHolder->DestroyChildren();
    BoardLog().LogWarning("evals.Count = {0}", evals.size());
    for (const CardEvalResult& eval : evals) {
        const auto line = platform::Copy(listElement->Owner(), listHolder);
        // Activating the copy lets the model itself stay inactive.
        line->SetActive(true);
        line->Need<platform::TextMesh>().SetText(textOf(eval));
    }
}

} // namespace quelt
