#include "screens/deckbuilder/ZoomCardView.h"

#include "board/cards/BBView.h"
#include "board/input/zoom/CardPropertyElementManager.h"
#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "engine/CardData.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "shell/bundles/ImageCacheExtensions.h"

using platform::Required;
using zub::Field;

namespace quelt {

const zub::Member ZoomCardView::members_[] = {
    Required(Field<&ZoomCardView::sheet>("sheet")),
    Required(Field<&ZoomCardView::cardSprite>("cardSprite")),
    Required(Field<&ZoomCardView::cardCount>("cardCount")),
    Required(Field<&ZoomCardView::addButton>("addButton")),
    Required(Field<&ZoomCardView::removeButton>("removeButton")),
    Required(Field<&ZoomCardView::prevButton>("prevButton")),
    Required(Field<&ZoomCardView::nextButton>("nextButton")),
    Required(Field<&ZoomCardView::propertiesListHolder>("propertiesListHolder")),
    Required(Field<&ZoomCardView::propertyManagerPrefab>("propertyManagerPrefab")),
    Required(Field<&ZoomCardView::rarityIndicator>("rarityIndicator")),
    platform::Operation<&ZoomCardView::Close>("Close"),
};
const zub::MemberTable ZoomCardView::Members{"ZoomCardView", &PanelBase::Members, members_};

void ZoomCardView::ShowCard(platform::Handle<CardPropertyInfoPopup> popup, const ZoomCardInfo& cardInfo,
                            GetInfo onAdd, GetInfo onRemove, Action onPrev, Action onNext,
                            ImageCache::TexturePtr cardTexture) {
    ImageCacheExtensions::SetPicture(*cardSprite, std::move(cardTexture));
    ApplyFoil(nullptr);
    UpdateState(cardInfo);
    // A deck that can only be looked at stands alone, in the middle.
    if (!onAdd && !onRemove) sheet->Box().SetAnchoredPosition({});
    BindChange(addButton, std::move(onAdd));
    BindChange(removeButton, std::move(onRemove));
    BindWay(prevButton, std::move(onPrev));
    BindWay(nextButton, std::move(onNext));
    SetCardProperties(popup, cardInfo.Name);
    rarityIndicator->Owner().SetActive(cardInfo.Variant == QueltServerCore::DeckItem::VARIANT_FOIL);
    rarityIndicator->SetupCardRarity(cardInfo.Rarity);
    ShowInstantly();
}

void ZoomCardView::BindChange(const Button& button, GetInfo onChange) {
    button->Owner().SetActive(bool(onChange));
    button->OnClick.ReplaceAll([this, onChange = std::move(onChange)] { UpdateState(onChange()); });
}

void ZoomCardView::BindWay(const Button& button, Action onClick) {
    button->Owner().SetActive(bool(onClick));
    button->OnClick.ReplaceAll(std::move(onClick));
}

void ZoomCardView::UpdateState(const ZoomCardInfo& info) {
    cardCount->SetText(std::to_string(info.DeckQuantity));
    addButton->SetInteractable(info.PoolQuantity > 0);
    removeButton->SetInteractable(info.DeckQuantity > 0);
}

void ZoomCardView::SetCardProperties(const platform::Handle<CardPropertyInfoPopup>& popup,
                                     const std::string& id) {
    propertiesListHolder->DestroyChildren();
    if (!_keywordsRepository) _keywordsRepository.emplace();
    const auto keywords = _keywordsRepository->GetKeywordsForCard(id);
    if (!keywords) return;
    for (const auto& [keyword, explanation] : *keywords)
        AddProperty(popup, keyword, explanation, QueltServerCore::BuffTiming::Permanent);
}

void ZoomCardView::AddProperty(const platform::Handle<CardPropertyInfoPopup>& popup, const std::string& name,
                               const std::string& text, QueltServerCore::BuffTiming timing) {
    platform::Copy(propertyManagerPrefab, propertiesListHolder)
        ->Need<CardPropertyElementManager>()
        .Init(popup, name, text, timing, nullptr);
}

void ZoomCardView::AddProperty(const platform::Handle<CardPropertyInfoPopup>& popup,
                               const QueltServerCore::PropertyData& property) {
    if (const auto text = CardPropertyElementManager::Explain(property))
        AddProperty(popup, property.Name, *text, property.Timing);
}

void ZoomCardView::ApplyFoil(const ImageCache::MaterialPtr& foil) {
    ImageCacheExtensions::SetFoil(*cardSprite, foil);
}

void ZoomCardView::Close() {
    cardSprite->Texture = nullptr;
    HideInstantly();
}

} // namespace quelt
