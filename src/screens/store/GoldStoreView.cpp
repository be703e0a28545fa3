/*
 * Puts the store's view models on the scene. Setup takes a whole screen model and passes its page
 * to LoadPage, which fills the tiles, shows the root that fits and, for items, starts a routine
 * that adds the foils. The image cache comes from PrepareAssets and serves both the card faces and
 * the foils; until it is there, foil tiles have no face and no foils load. The purchase and hint
 * popups look up a tile by the offer's id, so they depend on the pages set before.
 */
#include "screens/store/GoldStoreView.h"

#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/Toggle.h"
#include "screens/store/GoldStorePurchasePopup.h"
#include "screens/store/GoldStoreTimer.h"
#include "screens/store/ItemView.h"
#include "screens/store/StoreCurrencyView.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/popups/HintPopup.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/NavigatePopup.h"
#include "shell/widgets/TabSelectionAnimation.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using View = GoldStoreView;

namespace {

const zub::Member members[] = {
    Required(Field<&View::controls>("controls")),
    Required(Field<&View::generalContent_Root>("generalContent_Root")),
    Required(Field<&View::items_root>("items_root")),
    Required(Field<&View::purchaseGold_root>("purchaseGold_root")),
    Required(Field<&View::spinner>("spinner")),
    Required(Field<&View::countGoldText>("countGoldText")),
    Required(Field<&View::countGemsText>("countGemsText")),
    Required(Field<&View::addGoldButton>("addGoldButton")),
    Required(Field<&View::itemsTabButton>("itemsTabButton")),
    Required(Field<&View::goldTabButton>("goldTabButton")),
    Required(Field<&View::tabSelectionAnimation>("tabSelectionAnimation")),
    Required(Field<&View::items_timer>("items_timer")),
    Required(Field<&View::items_foils>("items_foils")),
    Required(Field<&View::items_avatar>("items_avatar")),
    Required(Field<&View::items_battleboard>("items_battleboard")),
    Required(Field<&View::items_deckSlots>("items_deckSlots")),
    Required(Field<&View::purchaseGold_goldView>("purchaseGold_goldView")),
    Required(Field<&View::items_hintPopup>("items_hintPopup")),
    Required(Field<&View::navigatePopup>("navigatePopup")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::purchasePopup>("purchasePopup")),
};

constexpr double secondsOfCounting = 0.6;

// Reads a shown amount back as a number: "1,250" gives 1250, and text that is no whole number
// gives nothing.
std::optional<std::int32_t> amountIn(const std::string& text) {
    return zub::TryParseInt(zub::ReplaceAll(text, ",", ""));
}

// The player sees the number run to what is left.
void countTo(platform::Label& label, const std::string& amount) {
    // A count still running on this label is stopped first, or both would write to it. The new one
    // sets off from whatever number the label shows at that moment.
    platform::Tweens::Kill(platform::Handle<platform::HandleTarget>(label));
    const auto from = amountIn(label.Text()), to = amountIn(amount);
    // Without a number at both ends there is nothing to run between, so the text is set at once.
    if (!from || !to) return label.SetText(amount);
    // From 1000 to 400, a progress of 0.5 shows 700. The target is captured as a number, so the
    // last step shows it in the currency format and not as the model's own text.
    const auto show = [&label, from = double(*from), to = double(*to)](float progress) {
        label.SetText(zub::FormatNumber(static_cast<std::int64_t>(from + (to - from) * progress),
                                        QueltClientConfig::GameCurrencyFormat));
    };
    platform::Animate({platform::Handle<platform::HandleTarget>(label), [show] { return show; }},
                      secondsOfCounting);
}

} // namespace

const zub::MemberTable View::Members{"GoldStoreView", &Component::Members, members};

void View::OnWake() {
    // There is no page yet, so this hides the content roots, however the scene was saved.
    LoadPage(nullptr);
}

void View::PrepareAssets(Action onReady) {
    StartRoutine(ImageCache::LoadAsync(
        *this,
        [this, onReady](ImageCachePtr images) {
            // Stored before onReady, because the pages that are shown from there on use it.
            imageCache_ = std::move(images);
            onReady();
        },
        [onReady] {
            // The store opens all the same: ShowItems and LoadPage both allow for an empty cache.
            zub::ZubLogger::LogError("Cant create image cache");
            onReady();
        }));
}

void View::Setup(const GoldStoreScreenViewModel& model) {
    // The hint stands at a tile that may be about to show another offer, or none.
    items_hintPopup->Owner().SetActive(false);
    // What has been there stays until there is something newer.
    if (!model.CountGold.empty()) countTo(*countGoldText, model.CountGold);
    if (!model.CountGems.empty()) countTo(*countGemsText, model.CountGems);
    FlexEvents::SetAction(addGoldButton->OnClick, model.AddGoldClick);
    // Replacing the handlers drops those of the earlier model, which would otherwise act as well.
    // A change to off does nothing, so a move from one tab to the other acts once, for the tab
    // that is now on.
    for (const auto& [tab, act] :
         {std::pair(itemsTabButton, model.ItemsTabClick), std::pair(goldTabButton, model.GoldTabClick)})
        tab->OnValueChanged.ReplaceAll([act](bool isOn) {
            if (isOn && act) act();
        });
    if (model.TimerTime) items_timer->StartTimer(*model.TimerTime, model.onTimerFinish);
    // The lock is held as long as the latest model is loading. A model that is not loading lets it
    // go.
    lock_ = model.IsLoading ? controls->Lock() : nullptr;
    if (model.SelectedTabIndx) tabSelectionAnimation->SelectTabManually(*model.SelectedTabIndx);
    LoadPage(model.PageVM.get());
    spinner->SetActive(model.IsLoading);
}

void View::LoadPage(const GoldStorePageViewModel* page) {
    // Stopped before the tiles change, or a load begun for the last page could put its foil on a
    // tile that now shows another offer.
    StopRoutine(foils_);
    const PageType type = page ? page->GetPageType() : PageType::None;
    // The static_cast goes by GetPageType alone, so a page model must return the value that
    // belongs to its own type.
    if (type == PageType::ItemsMain) ShowItems(static_cast<const ItemsPageViewModel&>(*page));
    if (type == PageType::PurchaseGold) ShowGold(static_cast<const PurchaseGoldPageViewModel&>(*page));
    generalContent_Root->SetActive(type != PageType::None);
    items_root->SetActive(type == PageType::ItemsMain);
    purchaseGold_root->SetActive(type == PageType::PurchaseGold);
    // Comes after ShowItems, because LoadFoils goes by which tiles are active and by the ids they
    // hold.
    if (type == PageType::ItemsMain && imageCache_) foils_ = StartRoutine(LoadFoils());
}

void View::ShowItems(const ItemsPageViewModel& page) {
    // The scene fixes the number of tiles. With 4 tiles, 3 offers leave the last one hidden, and
    // of 6 offers the last two are not shown.
    for (std::size_t i = 0; i < items_foils.size(); ++i) {
        const bool isThere = i < page.FoilsViewModel.size();
        items_foils[i]->Owner().SetActive(isThere);
        if (!isThere) continue;
        const ItemViewModel& foil = page.FoilsViewModel[i];
        // The plain face goes on first, and LoadFoils lays the foil over it later.
        items_foils[i]->Setup(foil, imageCache_ ? imageCache_->GetCardFace(foil.StringId) : nullptr);
    }
    // These pictures are found by name, made of the bundle, a slash and the offer's id, so they do
    // not need the image cache.
    const auto show = [](const Handle<ItemView>& tile, const std::optional<ItemViewModel>& item,
                         const char* bundle) {
        tile->Owner().SetActive(item.has_value());
        if (item) tile->Setup(*item, platform::Textures::Find(std::string(bundle) + "/" + item->StringId));
    };
    show(items_avatar, page.AvatarViewModel, BundleHelper::AVATARS_BUNDLE);
    show(items_battleboard, page.PlaymatViewModel, BundleHelper::PLAYMATS_BUNDLE);
    items_deckSlots->Owner().SetActive(page.DeckSlotsViewModel.has_value());
    // No picture is handed over for this tile, so Setup gets its empty default.
    if (page.DeckSlotsViewModel) items_deckSlots->Setup(*page.DeckSlotsViewModel);
}

// One after the other, on faces that can be seen already.
zub::Routine View::LoadFoils() {
    for (const Handle<ItemView> tile : items_foils) {
        if (!tile->Owner().IsActive()) continue;
        const auto show = [this, tile](const ImageCache::MaterialPtr& foil) {
            tile->SetFoil(foil);
            // The player may be looking at it closely already.
            platform::RawImage& large = *purchasePopup->FoilImage;
            // The same texture on both means that the popup shows this tile's offer, so the foil
            // belongs there too. Any other picture is left alone.
            if (large.Texture == tile->Image->Texture) ImageCacheExtensions::SetFoil(large, foil);
        };
        zub::Routine load = imageCache_->GetFoilAsync(*this, tile->StringId(), show);
        co_await load;
    }
}

void View::ShowGold(const PurchaseGoldPageViewModel& page) {
    // The same rule as for the foils: slots without an entry are hidden, and entries beyond the
    // last slot are not shown.
    for (std::size_t i = 0; i < purchaseGold_goldView.size(); ++i) {
        StoreCurrencyView& slot = *purchaseGold_goldView[i];
        const bool isThere = i < page.Entries.size();
        slot.Owner().SetActive(isThere);
        if (!isThere) continue;
        const GoldEntryViewModel& entry = page.Entries[i];
        slot.CountText->SetText(entry.CountText);
        slot.PriceText->SetText(entry.Price);
        FlexEvents::SetAction(slot.buyBtn->OnClick, entry.BuyAction);
    }
}

// Looks through the tiles of the given kind alone, so an equal id of another kind does not match.
// A type that has no tile here throws an ArgumentError.
platform::Handle<ItemView> View::TileOf(const std::string& itemId, ItemType type) const {
    const auto tiles = [&]() -> std::vector<Handle<ItemView>> {
        switch (type) {
        case ItemType::Foil:
            return items_foils;
        case ItemType::Avatar:
            return {items_avatar};
        case ItemType::Playmat:
            return {items_battleboard};
        case ItemType::DeckSlots:
            return {items_deckSlots};
        default:
            throw zub::ArgumentError("Unknown type of the item");
        }
    }();
    for (const Handle<ItemView>& tile : tiles)
        if (tile->StringId() == itemId) return tile;
    return {};
}

void View::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

void View::ShowNavigatePopup(std::string description, std::string buttonText, Action onClick) {
    navigatePopup->Setup(std::move(description), std::move(buttonText), std::move(onClick));
}

void View::ShowPurchasePopup(std::string itemId, ItemType type, std::string header, std::string cost,
                             Action onClick) {
    const Handle<ItemView> tile = TileOf(itemId, type);
    // An offer without a tile still gets its popup, but with no picture.
    purchasePopup->Show(tile ? tile->Image : nullptr, type, std::move(header), std::move(cost),
                        std::move(onClick));
}

void View::ShowHintPopup(std::string itemId, ItemType type, std::string message) {
    const Handle<ItemView> tile = TileOf(itemId, type);
    // Without a tile the note is placed at the page of items as a whole.
    items_hintPopup->Show(tile ? tile->Owner() : *items_root, std::move(message));
}

void View::ShowNotification(std::string text) {
    QueltNotificationsManager::Tell(std::move(text));
}

} // namespace quelt
