/*
 * Joins the handles that the scene fills in with the calls that the store's controller makes
 * through IGoldStoreView. PrepareAssets stands outside that interface, since GoldStoreStart calls
 * it before the controller gets the view. The private fields keep what has to outlive a single
 * Setup: the images, the running foil routine and the lock on the controls.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "screens/store/IGoldStoreView.h"
#include "shell/bundles/ImageCache.h"

namespace platform {
class Button;
class CanvasGroup;
class Label;
class Toggle;
} // namespace platform

namespace quelt {

class GoldStorePurchasePopup;
class GoldStoreTimer;
class HintPopup;
class InfoPopupV2;
class ItemView;
class NavigatePopup;
class StoreCurrencyView;
class TabSelectionAnimation;

class GoldStoreView : public platform::Component, public IGoldStoreView {
public:
    template <class T>
    using Handle = platform::Handle<T>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What the player can use here, and in it what changes with the page.
    Handle<platform::CanvasGroup> controls;
    // LoadPage keeps at most one of items_root and purchaseGold_root active, and
    // generalContent_Root along with it.
    Handle<platform::Object> generalContent_Root, items_root, purchaseGold_root, spinner;
    // The old amounts are read back from these texts when a new one is counted to, so they are
    // state and not just display.
    Handle<platform::Label> countGoldText, countGemsText;
    Handle<platform::Button> addGoldButton;
    Handle<platform::Toggle> itemsTabButton, goldTabButton;
    Handle<TabSelectionAnimation> tabSelectionAnimation;

    Handle<GoldStoreTimer> items_timer;
    // As many foils can be seen.
    std::vector<Handle<ItemView>> items_foils;
    Handle<ItemView> items_avatar, items_battleboard, items_deckSlots;
    std::vector<Handle<StoreCurrencyView>> purchaseGold_goldView;

    Handle<HintPopup> items_hintPopup;
    Handle<NavigatePopup> navigatePopup;
    Handle<InfoPopupV2> infoPopup;
    Handle<GoldStorePurchasePopup> purchasePopup;

    // onReady follows whether or not the images could be had.
    void PrepareAssets(Action onReady);

    void Setup(const GoldStoreScreenViewModel& viewModel) override;
    void ShowInfoPopup(PopupMessage message) override;
    void ShowNavigatePopup(std::string description, std::string buttonText, Action onClick) override;
    void ShowPurchasePopup(std::string itemId, ItemType type, std::string header, std::string cost,
                           Action onClick) override;
    void ShowHintPopup(std::string itemId, ItemType type, std::string message) override;
    void ShowNotification(std::string text) override;

protected:
    void OnWake() override;

private:
    // Null stands for no page and hides the content.
    void LoadPage(const GoldStorePageViewModel* page);
    void ShowItems(const ItemsPageViewModel& page);
    void ShowGold(const PurchaseGoldPageViewModel& page);
    zub::Routine LoadFoils();
    // None when no tile shows that offer.
    Handle<ItemView> TileOf(const std::string& itemId, ItemType type) const;

    // Empty until PrepareAssets succeeds. LoadFoils uses it unchecked and is started only when it
    // is there.
    ImageCachePtr imageCache_;
    // Kept so that the next page can stop it.
    zub::RoutineHandle foils_;
    platform::ControlLock lock_;
};

} // namespace quelt
