/*
 * Declares the screen side of the deck builder as a component behind the IDeckBuilderView
 * interface. Callers pass their reactions in as callbacks, and get back entries and checkboxes
 * that they hand in again or ask for state. The public handles name the parts of the scene, while
 * the private fields keep the page, the callbacks and the work still to be done between calls.
 */
#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "screens/deckbuilder/IDeckBuilderView.h"
#include "screens/deckbuilder/view/Filters.h"
#include "shell/bundles/ImageCache.h"
#include "shell/widgets/GridPagerController.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {
class Button;
class InputField;
class Label;
class Panel;
class RawImage;
class ScrollView;
} // namespace platform

namespace quelt {

class CardDragger;
class CardPropertyInfoPopup;
class DeckEntry;
class DeckNamePopup;
class InfoPopupV2;
class InfoPopupV2TMP;
class Nav2Screen;
class ZoomCardView;

// The deck builder's screen: the pool on pages, the deck as a list, and all buttons. It decides nothing about
// the deck. What gets no action in a mode of the deck builder stays hidden.
class DeckBuilderView : public platform::Component, public IDeckBuilderView {
public:
    using Object = platform::Handle<platform::Object>;
    using Button = platform::Handle<platform::Button>;
    using Text = platform::Handle<platform::Label>;

    // Shared by the whole class; GetMembers hands out this same table for whichever object is
    // asked.
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    Object loadingWheel;

    Object filtersRoot, expansionsRoot, filterButtonPrefab, filterTogglePrefab;
    // Pairs a filter's name with its icon and hint. A sign without an icon makes the filter show
    // its name instead, and an empty hint adds no tooltip.
    std::vector<FilterSign> filterSigns;
    platform::Handle<platform::InputField> searchBox;

    Object poolSide; // filters and cards
    Object cardPoolRoot, cardPrefab, noCards;
    Button nextPageBtn, prevPageBtn;

    Object deckSide;
    Object deckContentRoot, deckEntryPrefab;
    platform::Handle<platform::ScrollView> deckScroller;
    Text deckNameTxt, deckTotalQtyText;
    Text deckTotalWord; // "cards", behind their number; may be missing
    Text totalGoodGold, totalGood, totalEvilGold, totalEvil, totalSageGold, totalSage, totalWildGold,
        totalWild;
    Button resetBtn, exportBtn, importBtn, viewValidationResultBtn, exitBtn, popupSaveBtn, deckRenameBtn;
    Object validationStatus;

    platform::Handle<DeckNamePopup> deckNamePopup;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<InfoPopupV2TMP> infoPopupTMP;
    platform::Handle<CardPropertyInfoPopup> cardPropertyInfoPopup;
    platform::Handle<ZoomCardView> zoomCardView;

    // See CardDragger.
    Object dragObject;
    platform::Handle<platform::RawImage> dragImage;
    platform::Handle<platform::Panel> poolDropZone, deckDropZone;

    // What decks with problems cannot be played in.
    std::string Format = "Constructed";
    // Whether the deck differs from the one that was opened. Without it every deck may.
    std::function<bool()> HasChanges;

    // Loads the pictures, then hands over; without pictures, too.
    zub::Routine StartupRoutine(std::function<void()> onLoaded);

    // The filters of Filters.h switch before they call onClick, so GetIsOn already gives the new
    // state there. Resetting the checkbox switches it off without running onClick.
    Checkbox AddFilter(const std::string& name, Action onClick) override;
    Checkbox AddExpansionsFilter(const std::string& name, Action onClick) override;

    void SetDeckValidationStatus(bool isValid) override;
    void SetName(const std::string& name) override;
    std::string GetDeckName() const override;
    // After the total come four pairs, gold before free, for good, evil, sage and wild. As they
    // all have one type, the compiler does not notice when two of them are swapped.
    void SetDeckTotals(const std::string& totalCards, const std::string& goodGold,
                       const std::string& goodFree, const std::string& evilGold, const std::string& evilFree,
                       const std::string& sageGold, const std::string& sageFree, const std::string& wildGold,
                       const std::string& wildFree) override;

    void SetSearchAction(Action onChange) override;
    void SetResetAction(Action onReset) override;
    // The callback returns finished text here and takes it in for the import, so the view needs to
    // know nothing of its format.
    void SetOnExportAction(std::function<std::string()> onExport) override;
    void SetOnImportAction(std::function<void(const std::string&)> onImport) override;
    void SetSaveAction(Action onSave) override;
    void SetViewValidationResultAction(Validate validate) override;
    // The private Exit takes the same three values. Whatever the callbacks capture must live for
    // as long as the button can be clicked.
    void SetExitAction(Validate validate, Action onSave, DeckBuilderMode mode) override;
    // Works in one direction: there is no argument to take the question back.
    void AskBeforeExit() override { asksBeforeExit_ = true; }
    void ToggleNameIpt(bool enable) override;

    // Both callbacks have a field of their own, onPreBuild_ and onCardAdded_, so what they capture
    // has to outlive this call.
    void SetCardPool(int poolItems, Action onPreBuild,
                     std::function<void(int index, Entry cell)> onCardAdded) override;
    void SetPaginationActions(Action onNextPage, Action onPrevPage) override;
    void SetPaginationBtnsState(bool isPrevActive, bool isNextActive) override;
    std::string GetSearchString() const override;

    // The caller settles the order of the deck through siblingIdx. The returned entry is what
    // RemoveDeckCard and the setters below ask for, so it has to be kept.
    Entry AddDeckCard(const ViewCardInfo& info, int siblingIdx) override;
    void RemoveDeckCard(Entry line) override;
    // These pointers are borrowed. A DeckEntry holds its Card as a plain pointer, null until it is
    // set, so the cards must outlive the lines that show them.
    std::vector<const DeckBuilderCard*> GetAllDeckIds() const override;
    // Cells and lines are both DeckEntry objects but own different optional parts, such as the
    // fade of a cell or the header of a line. The flag tells which kind this entry is.
    void SetDeckEntryInfo(Entry entry, const ViewCardInfo& info, bool isPoolCard) override;
    void SetCardQuantity(Entry entry, int quantity) override;
    void SetVisible(Entry entry, bool isVisible) override;
    void SetZoomAction(Entry entry, Action onZoom) override;
    void ShowCardZoom(const ZoomCardInfo& info, GetZoomInfo onAdd, GetZoomInfo onRemove, Action onPrev,
                      Action onNext) override;

protected:
    void OnFrame() override;

private:
    using Cell = platform::Handle<DeckEntry>;

    FilterSign SignOf(const std::string& name) const;
    ImageCache::TexturePtr CroppedFace(const std::string& cardId) const;
    // Shared, because a DeckEntry holds on to the dragger of a drag that has begun, even when its
    // Dragger is replaced meanwhile.
    std::shared_ptr<CardDragger> MakeDragger(bool isPoolCard) const;
    void ShowFace(DeckEntry& cell);
    void ShowLine(DeckEntry& line, const ViewCardInfo& info) const;
    // The direction lies in the action that is passed in.
    void Turn(const Action& page);
    // Takes the list by value, so the routine keeps its own cells even when page_ is filled anew
    // while it runs.
    zub::Routine LoadFoils(std::vector<Cell> cells);
    void FlyTo(const Cell& line);
    void CountProblems();
    void Save(const Action& onSave);
    void Exit(const Validate& validate, const Action& onSave, DeckBuilderMode mode);

    // Fields are destroyed in reverse order, so this reference is dropped after that of
    // imageCache.
    BundleCachePtr streamingAssetsCache;
    ImageCachePtr imageCache;
    std::map<std::string, ImageCache::MaterialPtr> foils_;

    // Null until it is created, so code that may run earlier has to check it.
    std::unique_ptr<GridPagerController> pagerController;
    platform::Vector2 poolSize_;
    Action onPreBuild_;
    std::function<void(int, Entry)> onCardAdded_;
    std::vector<Cell> page_;

    // The line that got a copy last, until it has been brought into sight.
    Cell changedLine_;
    Validate validate_; // missing when nobody is to see the problems
    bool hasNewProblems_ = false;
    bool hasStarted_ = false, asksBeforeExit_ = false;
    std::vector<platform::ControlLock> saving_;
    std::string zoomed_; // id and variant of the card in the close-up
};

} // namespace quelt
