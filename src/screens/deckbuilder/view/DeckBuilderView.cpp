/*
 * Shows the pool, the deck and the buttons of the deck builder, and hands what the player does to
 * the actions that were set. StartupRoutine loads the pictures before it calls onLoaded. Pool
 * cards sit in cells that the pager fills anew for each page, deck cards in lines that come and
 * go; SetDeckEntryInfo fills both. Changes to the deck leave marks, changedLine_ and
 * hasNewProblems_, which OnFrame works off, so that several changes in one frame cause one scroll
 * and one count.
 */
#include "screens/deckbuilder/view/DeckBuilderView.h"

#include "board/input/zoom/CardPropertyInfoPopup.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Format.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/UserInterface.h"
#include "screens/deckbuilder/view/CardDragger.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "screens/deckbuilder/view/DeckNamePopup.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/PageArrow.h"

#include <algorithm>

using platform::Required;
using platform::Vector3;
using QueltServerCore::ValidationResults;
using zub::Field;

namespace quelt {

using View = DeckBuilderView;

namespace {

// Ties the fields to the names they are filled by. Only filterSigns and deckTotalWord go without
// Required, and the code allows for that: SignOf falls back on a bare name, and SetDeckTotals
// tests the label before writing. Another optional field would need such a test too.
const zub::Member members[] = {
    Required(Field<&View::screen>("screen")),
    Required(Field<&View::loadingWheel>("loadingWheel")),
    Required(Field<&View::filtersRoot>("filtersRoot")),
    Required(Field<&View::expansionsRoot>("expansionsRoot")),
    Required(Field<&View::filterButtonPrefab>("filterButtonPrefab")),
    Required(Field<&View::filterTogglePrefab>("filterTogglePrefab")),
    Field<&View::filterSigns>("filterSigns"),
    Required(Field<&View::searchBox>("searchBox")),
    Required(Field<&View::poolSide>("poolSide")),
    Required(Field<&View::cardPoolRoot>("cardPoolRoot")),
    Required(Field<&View::cardPrefab>("cardPrefab")),
    Required(Field<&View::noCards>("noCards")),
    Required(Field<&View::nextPageBtn>("nextPageBtn")),
    Required(Field<&View::prevPageBtn>("prevPageBtn")),
    Required(Field<&View::deckSide>("deckSide")),
    Required(Field<&View::deckContentRoot>("deckContentRoot")),
    Required(Field<&View::deckEntryPrefab>("deckEntryPrefab")),
    Required(Field<&View::deckScroller>("deckScroller")),
    Required(Field<&View::deckNameTxt>("deckNameTxt")),
    Required(Field<&View::deckTotalQtyText>("deckTotalQtyText")),
    Field<&View::deckTotalWord>("deckTotalWord"),
    Required(Field<&View::totalGoodGold>("totalGoodGold")),
    Required(Field<&View::totalGood>("totalGood")),
    Required(Field<&View::totalEvilGold>("totalEvilGold")),
    Required(Field<&View::totalEvil>("totalEvil")),
    Required(Field<&View::totalSageGold>("totalSageGold")),
    Required(Field<&View::totalSage>("totalSage")),
    Required(Field<&View::totalWildGold>("totalWildGold")),
    Required(Field<&View::totalWild>("totalWild")),
    Required(Field<&View::resetBtn>("resetBtn")),
    Required(Field<&View::exportBtn>("exportBtn")),
    Required(Field<&View::importBtn>("importBtn")),
    Required(Field<&View::viewValidationResultBtn>("viewValidationResultBtn")),
    Required(Field<&View::exitBtn>("exitBtn")),
    Required(Field<&View::popupSaveBtn>("popupSaveBtn")),
    Required(Field<&View::deckRenameBtn>("deckRenameBtn")),
    Required(Field<&View::validationStatus>("validationStatus")),
    Required(Field<&View::deckNamePopup>("deckNamePopup")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::infoPopupTMP>("infoPopupTMP")),
    Required(Field<&View::cardPropertyInfoPopup>("cardPropertyInfoPopup")),
    Required(Field<&View::zoomCardView>("zoomCardView")),
    Required(Field<&View::dragObject>("dragObject")),
    Required(Field<&View::dragImage>("dragImage")),
    Required(Field<&View::poolDropZone>("poolDropZone")),
    Required(Field<&View::deckDropZone>("deckDropZone")),
};

constexpr const char* ResetPrompt = "This will remove all the cards in the current deck.";
// {0} takes the word for the mode, {1} the problems, one to a line.
constexpr const char* ExitPrompt = "You will not be able to play this deck in {0}.\n\nAre you sure you want "
                                   "to save and exit?\n\nProblem(s):\n{1}";
constexpr const char* UnsavedPrompt = "The last changes have not been saved.";
constexpr double SavingSeconds = 1;
constexpr double FlightSeconds = 0.26;
constexpr float EmptyTotal = 0.4f;

std::string linesOf(const ValidationResults& results) {
    std::string lines;
    for (const std::string& error : results.Errors()) lines += error + "\n";
    return lines;
}

// Null for an empty entry or one that is no DeckEntry. Callers have to test for it, and then do
// nothing.
DeckEntry* entryOf(const IDeckBuilderView::Entry& entry) {
    return dynamic_cast<DeckEntry*>(entry.Get());
}

// Shows the button along with what it does.
void bind(platform::Button& button, std::function<void()> action) {
    button.Owner().SetActive(bool(action));
    button.OnClick.ReplaceAll(std::move(action));
}

} // namespace

const zub::MemberTable View::Members{"DeckBuilderView", &Component::Members, members};

// --- Coming and going ---

zub::Routine View::StartupRoutine(std::function<void()> onLoaded) {
    loadingWheel->SetActive(true);
    // Bound before anything is loaded, so that the player can leave while the wheel still turns.
    // SetExitAction replaces it.
    exitBtn->OnClick.ReplaceAll([this] { screen->PopScreen(); });
    streamingAssetsCache = BundlesFactory::CreateStreamingAssetsCache(*this);
    // imageCache is only set once the faces have come. Each use of it tests for that, and ShowFace
    // writes the card's name where there is no picture.
    zub::Routine faces = ImageCache::LoadAsync(
        *this, [this](ImageCachePtr images) { imageCache = std::move(images); },
        [] { zub::ZubLogger::LogError("Cant create image cache"); });
    co_await faces;
    zub::Routine pictures = streamingAssetsCache->PreloadBundlesAsync(
        *this, {}, [] { zub::ZubLogger::LogError("Cant load dv assets"); },
        {BundleHelper::CARDFACESCROPPED_BUNDLE});
    co_await pictures;

    // The label itself holds the deck's name: GetDeckName reads it back from there.
    deckNamePopup->AddOkAction([this](const std::string& name) { deckNameTxt->SetText(name); });
    CallIfSet(onLoaded);
    // Those that are seen at once have been read by now.
    if (imageCache) imageCache->KeepCardFaces256();
    loadingWheel->SetActive(false);
    deckScroller->SetVerticalPosition(1);
    // Forgets the lines that were put in during start-up. Otherwise the next OnFrame would scroll
    // down to the last of them and flash it, instead of leaving the list at its top.
    changedLine_ = {};
    hasStarted_ = true;
}

void View::SetSaveAction(Action onSave) {
    bind(*popupSaveBtn, [this, onSave = std::move(onSave)] { Save(onSave); });
}

// Whoever clicks twice saves once: the screen is on its way out.
void View::Save(const Action& onSave) {
    // Exit is locked too, since it can lead here as well. The locks are taken before onSave runs
    // and dropped a second later, so both buttons work again if the screen is still open.
    saving_ = {popupSaveBtn->Lock(), exitBtn->Lock()};
    Schedule(SavingSeconds, [this] { saving_.clear(); });
    onSave();
}

void View::SetExitAction(Validate validate, Action onSave, DeckBuilderMode mode) {
    if (mode == DeckBuilderMode::ReadOnly) {
        // There is nothing but the deck.
        poolSide->SetActive(false);
        // Centres the deck sideways: both horizontal anchors and the pivot go to the middle and
        // the offset to 0. The vertical anchors and offset keep their values.
        platform::RectTransform& box = deckSide->Box();
        box.SetAnchorMin({0.5f, box.AnchorMin().y});
        box.SetAnchorMax({0.5f, box.AnchorMax().y});
        box.SetPivot({0.5f, 0.5f});
        box.SetAnchoredPosition({0, box.AnchoredPosition().y});
        return exitBtn->OnClick.ReplaceAll([this] { screen->PopScreen(); });
    }
    exitBtn->OnClick.ReplaceAll([this, validate = std::move(validate), onSave = std::move(onSave), mode] {
        Exit(validate, onSave, mode);
    });
}

// While the view is to ask, a deck without changes leaves at once and isn't even validated; if
// HasChanges isn't set, the deck counts as changed. A valid deck that calls for no question is
// saved straight away. What remains brings up the box, either for the unsaved changes or for the
// problems. A campaign deck is never asked about changes, so its box only appears when it has
// problems.
void View::Exit(const Validate& validate, const Action& onSave, DeckBuilderMode mode) {
    const bool isCampaign = mode == DeckBuilderMode::Campaign; // such decks are saved at every change
    const bool asks = asksBeforeExit_ && !isCampaign;
    if (asks && HasChanges && !HasChanges()) return screen->PopScreen();
    const auto saveAndExit = [this, onSave, isCampaign] {
        // Save comes before the pop. In modes other than Campaign, nothing here pops the screen
        // after saving.
        Save(onSave);
        if (isCampaign) screen->PopScreen();
    };
    const ValidationResults results = validate();
    if (results.Ok() && !asks) return saveAndExit();
    const std::string question =
        results.Ok() ? UnsavedPrompt
                     : zub::Format(ExitPrompt, isCampaign ? "Campaign" : Format, linesOf(results));
    // Closing the box is the third answer: whoever has come here by mistake loses nothing.
    infoPopupTMP->Show({.text = question,
                        .button1Text = "Save & Exit",
                        .button1Click = saveAndExit,
                        .button2Text = "Don't Save",
                        .button2Click = [this] { screen->NavManager->PopScreen(); }});
}

// --- Filters ---

FilterSign View::SignOf(const std::string& name) const {
    const auto sign = std::ranges::find(filterSigns, name, &FilterSign::name);
    if (sign != filterSigns.end()) return *sign;
    FilterSign plain;
    plain.name = name;
    return plain;
}

View::Checkbox View::AddFilter(const std::string& name, Action onClick) {
    // An empty name asks for a gap between the buttons. There is nothing to check in it, so the
    // checkbox that comes back is empty.
    if (name.empty()) {
        platform::Object::Make("Gap", filtersRoot)->Add<platform::LayoutElement>()->PreferredWidth = 4;
        return {};
    }
    FilterButton& button = platform::Copy(filterButtonPrefab, filtersRoot)->Need<FilterButton>();
    button.Init(SignOf(name), std::move(onClick));
    return button;
}

View::Checkbox View::AddExpansionsFilter(const std::string& name, Action onClick) {
    FilterToggle& toggle = platform::Copy(filterTogglePrefab, expansionsRoot)->Need<FilterToggle>();
    toggle.Init(SignOf(name), std::move(onClick));
    return toggle;
}

void View::SetSearchAction(Action onChange) {
    // The new text is not passed on: whoever handles the change reads it through GetSearchString.
    searchBox->OnValueChanged.ReplaceAll(
        [onChange = std::move(onChange)](const std::string&) { onChange(); });
}

std::string View::GetSearchString() const {
    return searchBox->Text();
}

// --- The deck as a whole ---

void View::SetDeckValidationStatus(bool isValid) {
    // The warning needs validate_, without which there would be no problems to count or list.
    validationStatus->SetActive(!isValid && validate_);
    // Only marks the count as out of date. OnFrame has it done once, however many cards changed in
    // that frame; a deck that became valid in the meantime takes the mark back.
    hasNewProblems_ = !isValid;
}

void View::SetViewValidationResultAction(Validate validate) {
    validate_ = std::move(validate);
    // Validates again at the click, so the box lists the problems of the deck as it is now, and
    // stays away if there are none.
    viewValidationResultBtn->OnClick.ReplaceAll([this] {
        const ValidationResults results = validate_();
        if (results.HasErrors()) infoPopup->Show({.text = linesOf(results), .button1Text = "Close"});
    });
}

void View::CountProblems() {
    const std::size_t count = validate_ ? validate_().Errors().size() : 0;
    viewValidationResultBtn->SetText(count == 1 ? "1 problem" : std::to_string(count) + " problems");
    hasNewProblems_ = false;
}

void View::SetName(const std::string& name) {
    deckNameTxt->SetText(name);
    deckNamePopup->nameInput->SetText(name);
}

std::string View::GetDeckName() const {
    return deckNameTxt->Text();
}

void View::ToggleNameIpt(bool enable) {
    deckRenameBtn->Owner().SetActive(enable);
}

void View::SetDeckTotals(const std::string& totalCards, const std::string& goodGold,
                         const std::string& goodFree, const std::string& evilGold,
                         const std::string& evilFree, const std::string& sageGold,
                         const std::string& sageFree, const std::string& wildGold,
                         const std::string& wildFree) {
    deckTotalQtyText->SetText(totalCards);
    if (deckTotalWord) deckTotalWord->SetText(totalCards == "1" ? "card" : "cards");
    const auto show = [](const Text& gold, const std::string& goldCards, const Text& free,
                         const std::string& freeCards) {
        gold->SetText(goldCards);
        free->SetText(freeCards);
        // A side without any cards is dimmed: "0" and "0" give an alpha of 0.4, while "0" and "3"
        // give 1. The group is looked up from the gold label, so the free label has to lie in the
        // same one to be dimmed along with it.
        const bool isEmpty = goldCards == "0" && freeCards == "0";
        if (const auto box = gold->Owner().InParents<platform::CanvasGroup>())
            box->SetAlpha(isEmpty ? EmptyTotal : 1);
    };
    show(totalGoodGold, goodGold, totalGood, goodFree);
    show(totalEvilGold, evilGold, totalEvil, evilFree);
    show(totalSageGold, sageGold, totalSage, sageFree);
    show(totalWildGold, wildGold, totalWild, wildFree);
}

void View::SetResetAction(Action onReset) {
    const auto reset = [this, onReset = std::move(onReset)] {
        AskBeforeExit();
        onReset();
    };
    // Nothing is touched until the player presses OK; Cancel has no action of its own.
    bind(*resetBtn, [this, reset] {
        infoPopupTMP->Show(
            {.text = ResetPrompt, .button1Text = "OK", .button1Click = reset, .button2Text = "Cancel"});
    });
}

void View::SetOnExportAction(std::function<std::string()> onExport) {
    // The returned text is not needed here, as the export itself puts it on the clipboard.
    bind(*exportBtn, [onExport = std::move(onExport)] {
        onExport();
        QueltNotificationsManager::Tell("Exported to clipboard");
    });
}

void View::SetOnImportAction(std::function<void(const std::string&)> onImport) {
    bind(*importBtn, [this, onImport = std::move(onImport)] {
        const std::string code = platform::UserInterface::Current().Window().ReadClipboard();
        try {
            onImport(code);
        } catch (const std::exception& error) {
            zub::ZubLogger::Log("[DeckBuilderView] " + std::string(error.what()));
            return QueltNotificationsManager::Tell("Invalid deck code");
        }
        if (zub::Trim(code).empty()) return QueltNotificationsManager::Tell("Invalid deck code");
        AskBeforeExit(); // the deck before it may have been a finished one
        QueltNotificationsManager::Tell("Deck imported");
    });
}

// --- The pool, page by page ---

void View::SetCardPool(int poolItems, Action onPreBuild, std::function<void(int, Entry)> onCardAdded) {
    // The pager is made once, but these change with every call. Its callbacks therefore go through
    // the members; had they captured the parameters, later searches would still fill cells with
    // the first search's cards.
    onPreBuild_ = std::move(onPreBuild);
    onCardAdded_ = std::move(onCardAdded);
    noCards->SetActive(poolItems == 0);
    if (!pagerController) {
        // Its cells stay, whatever is searched for: they are filled anew with every letter.
        pagerController = std::make_unique<GridPagerController>(
            poolItems, cardPrefab, cardPoolRoot,
            [this](int index, platform::Object& item) {
                // Stored first, because the entry passed on is taken from page_, which also tells
                // Turn and OnFrame which cells are in use.
                page_.emplace_back(item.Need<DeckEntry>());
                onCardAdded_(index, page_.back());
            },
            [this] {
                page_.clear();
                CallIfSet(onPreBuild_);
            },
            [this] {
                poolSize_ = cardPoolRoot->Box().Size();
                // The pager's up is the next page and its down the previous one. The order here
                // has to match the actions below, where ScrollUp goes to the next button, or the
                // wrong arrow would be offered.
                SetPaginationBtnsState(pagerController->CanScrollDown(), pagerController->CanScrollUp());
            });
        SetPaginationActions([this] { pagerController->ScrollUp(); },
                             [this] { pagerController->ScrollDown(); });
    }
    Turn([&] { pagerController->ShowItems(poolItems); });
}

void View::Turn(const Action& page) {
    // Ends the loading of foils for the page that is about to go. The order matters: page() fills
    // page_ anew, and only then can LoadFoils be started with it. It gets a copy, so the list it
    // walks through does not change while it waits.
    StopAllRoutines();
    page();
    StartRoutine(LoadFoils(page_));
}

void View::SetPaginationActions(Action onNextPage, Action onPrevPage) {
    nextPageBtn->OnClick.ReplaceAll([this, page = std::move(onNextPage)] { Turn(page); });
    prevPageBtn->OnClick.ReplaceAll([this, page = std::move(onPrevPage)] { Turn(page); });
}

void View::SetPaginationBtnsState(bool isPrevActive, bool isNextActive) {
    OfferPage(*prevPageBtn, isPrevActive);
    OfferPage(*nextPageBtn, isNextActive);
}

// --- Cells and lines ---

ImageCache::TexturePtr View::CroppedFace(const std::string& cardId) const {
    const BundlePtr faces = streamingAssetsCache->GetBundle(BundleHelper::CARDFACESCROPPED_BUNDLE);
    return faces ? faces->LoadLargeTexture(cardId) : nullptr;
}

// A card is dropped on the other side, so a pool card gets the deck's zone and a deck line the
// pool's. The draggers share one hanging object and picture. Only deck lines pass their drags on,
// as the pool turns pages instead of scrolling.
std::shared_ptr<CardDragger> View::MakeDragger(bool isPoolCard) const {
    const auto dragger = std::make_shared<CardDragger>();
    dragger->dragView = dragObject;
    dragger->dragImage = dragImage;
    dragger->picture = [this](const std::string& cardId) { return CroppedFace(cardId); };
    dragger->dropZone = isPoolCard ? deckDropZone : poolDropZone;
    if (!isPoolCard) dragger->passthrough = deckScroller;
    return dragger;
}

void View::SetDeckEntryInfo(Entry entry, const ViewCardInfo& info, bool isPoolCard) {
    DeckEntry* cell = entryOf(entry);
    if (!cell) return;
    // ShowFace reads this name back when there is no picture, so it has to be set before.
    cell->Owner().SetName(info.Title);
    cell->textureName = info.Texture;
    cell->isFoiled = info.IsFoiled;
    cell->Card = info.Id;
    cell->SetQuantity(info.Quantity);
    cell->Dragger = MakeDragger(isPoolCard);
    cell->DropAction = info.DropAction;
    if (!isPoolCard) return ShowLine(*cell, info);
    ShowFace(*cell);
    // Without a DropAction the dragger never picks the card up.
    if (!info.DropAction) return;
    cell->DropAction = [this, drop = info.DropAction] {
        // Emptied first, so that a line found here afterwards is the one this drop added or
        // raised. If the deck did not grow, it stays empty and nothing flies. It is not cleared
        // after the flight starts, because OnFrame still has to scroll to that line and flash it.
        changedLine_ = {};
        drop();
        if (changedLine_) FlyTo(changedLine_);
    };
}

// Works for a cell that showed another card before: the text is emptied when there is a face, and
// the foil is taken off when the card has none or its foil is not loaded yet. LoadFoils calls this
// again as soon as it is.
void View::ShowFace(DeckEntry& cell) {
    const auto face = imageCache ? imageCache->GetCardFace256(cell.textureName) : nullptr;
    ImageCacheExtensions::SetPicture(*cell.rawImage, face);
    cell.text->SetText(face ? "" : cell.Owner().Name());
    const auto foil = cell.isFoiled ? foils_.find(cell.textureName) : foils_.end();
    ImageCacheExtensions::SetFoil(*cell.rawImage, foil != foils_.end() ? foil->second : nullptr);
}

// One after the other. The next page ends it.
zub::Routine View::LoadFoils(std::vector<Cell> cells) {
    const bool isLarge = QueltPlayerPrefs::UseHdArt.Value(); // as the faces are then
    for (const Cell& cell : cells) {
        // foils_ outlasts the page, so a foil that was loaded once is not fetched again when the
        // player comes back: ShowFace has already put it on.
        if (!imageCache || !cell || !cell->isFoiled || foils_.contains(cell->textureName)) continue;
        const auto show = [this, cell](ImageCache::MaterialPtr foil) {
            // The cell may have gone while the foil was loading.
            if (!cell) return;
            foils_[cell->textureName] = std::move(foil);
            ShowFace(*cell);
        };
        zub::Routine load = imageCache->GetFoilAsync(*this, cell->textureName, show, isLarge);
        co_await load;
    }
}

void View::ShowLine(DeckEntry& line, const ViewCardInfo& info) const {
    line.text->SetText(info.Title);
    ImageCacheExtensions::SetPicture(*line.rawImage, CroppedFace(info.Texture));
    line.headerImage->SetLook("deckline." + info.Faction);
    line.typeImage->SetSprite(platform::Sprite::Need(info.IsGold ? "signs/card_icons/card_icons_3"
                                                                 : "signs/card_icons/card_icons_9"));
    line.foilSign->SetActive(info.IsFoiled);
}

View::Entry View::AddDeckCard(const ViewCardInfo& info, int siblingIdx) {
    const Object line = platform::Copy(deckEntryPrefab, deckContentRoot);
    // The order of the children is the order of the deck. GetAllDeckIds relies on it, as it walks
    // through them to list the cards.
    line->SetSiblingIndex(siblingIdx);
    const Cell entry = line->Need<DeckEntry>();
    SetDeckEntryInfo(entry, info, false);
    // Tells OnFrame which line to show, and a drop where to fly to.
    changedLine_ = entry;
    return entry;
}

void View::RemoveDeckCard(Entry line) {
    if (DeckEntry* entry = entryOf(line)) entry->Owner().Destroy();
}

std::vector<const DeckBuilderCard*> View::GetAllDeckIds() const {
    std::vector<const DeckBuilderCard*> cards;
    for (const Cell& line : deckContentRoot->OnChildren<DeckEntry>()) cards.push_back(line->Card);
    return cards;
}

void View::SetCardQuantity(Entry entry, int quantity) {
    DeckEntry* cell = entryOf(entry);
    if (!cell) return;
    // Has to be compared before the new number is written; a cell without a number counts as 0.
    // Going from 1 to 2 in the deck marks the line, going from 2 to 1 does not. A pool cell that
    // gets a copy back is left out too, since its parent is not the deck's list.
    const bool isMore = quantity > cell->Quantity().value_or(0);
    cell->SetQuantity(quantity);
    if (isMore && cell->Owner().Parent() == deckContentRoot) changedLine_ = cell;
}

void View::SetVisible(Entry entry, bool isVisible) {
    if (DeckEntry* cell = entryOf(entry)) cell->Owner().SetActive(isVisible);
}

void View::SetZoomAction(Entry entry, Action onZoom) {
    if (DeckEntry* cell = entryOf(entry)) cell->zoomBtn->OnClick.ReplaceAll(std::move(onZoom));
}

void View::ShowCardZoom(const ZoomCardInfo& info, GetZoomInfo onAdd, GetZoomInfo onRemove, Action onPrev,
                        Action onNext) {
    zoomCardView->ShowCard(cardPropertyInfoPopup, info, std::move(onAdd), std::move(onRemove),
                           std::move(onPrev), std::move(onNext),
                           imageCache ? imageCache->GetCardFace(info.Name) : nullptr);
    // Tells the foil's callback below whether it still comes in time. If the player has gone on to
    // another card meanwhile, the key it captured no longer matches and the foil is dropped. The
    // variant is part of the key, so a late foil does not land on the regular version of the same
    // card either.
    zoomed_ = info.Name + info.Variant;
    if (!imageCache || info.Variant != "foil") return;
    imageCache->GetFoil(*zoomCardView, info.Name, true,
                        [this, card = zoomed_](const ImageCache::MaterialPtr& foil, bool) {
                            if (foil && card == zoomed_) zoomCardView->ApplyFoil(foil);
                        });
}

// --- What moves ---

void View::OnFrame() {
    if (hasStarted_ && imageCache) imageCache->SendKeptFace();
    // poolSize_ is the size for which the last page was built. If the area has changed since, the
    // number of cells that fit may have too, so the page is laid out again, through Turn because
    // its cells change.
    if (pagerController && cardPoolRoot->Box().Size() != poolSize_)
        Turn([this] { pagerController->Layout(); });
    for (const Cell& cell : page_) cell->ShowBack();
    if (hasNewProblems_) CountProblems();
    // Taking the line out of the mark makes it flash once. Of several changes in a frame only the
    // last is shown, and those before the end of start-up are thrown away.
    if (const Cell line = std::exchange(changedLine_, {}); line && hasStarted_) {
        // A line added in this frame has no place yet; without this the scroller would go by the
        // old layout.
        platform::Layout::Update(*deckContentRoot);
        deckScroller->Show(line->Owner());
        line->Flash();
    }
}

// The card that was dropped goes on to its line, which may still be on its way into sight.
void View::FlyTo(const Cell& line) {
    const Object card = dragObject;
    card->SetActive(true);
    const auto list = deckScroller->Box().WorldCorners();
    // The start is read when the flight begins, the goal at every step, because the list may
    // scroll meanwhile and move the line.
    const auto start = [=] {
        const Vector3 from = card->Place().Position();
        return [=](float progress) {
            // The line can be removed during the flight. The card then stops where it is until the
            // flight's time is up.
            if (!line) return;
            Vector3 goal = line->Place().Position();
            // Keeps the goal within the list's lower and upper edge. With edges at 100 and 500, a
            // line at 620 is out of sight, and the card heads for 500 until the line has scrolled
            // in.
            goal.y = std::clamp(goal.y, list[0].y, list[1].y);
            card->Place().SetPosition(platform::Blend(from, goal, progress));
            card->Place().SetLocalScale(platform::Blend(1.f, 0.3f, progress));
        };
    };
    const platform::Motion flight{card, start};
    // Hides the card at the end, still at 0.3 of its size; PickUp sets it back to 1.
    Animate(flight, FlightSeconds,
            {.Ease = platform::Ease::OutCubic, .OnEnd = [card] { card->SetActive(false); }});
}

} // namespace quelt
