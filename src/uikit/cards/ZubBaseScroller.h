#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "uikit/anim/TransformStruct.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <vector>

namespace quelt {

class ScrollerItem;
class ZubAnim;

// Where an element lies, and whether the zone shows it there.
struct ScrollerInfoItem {
    TransformStruct Loc;
    bool IsInView = false;
};

// A zone of cards: an ordered list of elements, each in the slot that the layout has for its index and for
// the scroll position. Layouts are subclasses. Cards are children of their zone, and zones are known by the
// names of their objects.
//
// Layouts answer in one or both of two ways. By index: GetLoc, IsInView and MaxScrollLoc tell about the
// elements that the zone has now; the operations here need them. By count: GetScrollerInfo and
// GetMaxScrollPos tell where any number of elements would lie; ScrollerExtensions needs these.
//
// An element may be missing: fixed layouts have empty slots.
class ZubBaseScroller : public platform::Component {
public:
    using ElementList = std::vector<platform::Handle<platform::Object>>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The objects that show a layout its slots go once they are read.
    bool DestroyStartLocs = true;
    ZubAnimHelper animController;
    // Seconds that cards take to their slots.
    float scrollTime = 0.5f;
    platform::Handle<platform::Object> upScrollButon;
    platform::Handle<platform::Object> downScrollButton;
    // Else they are shown disabled.
    bool hideNotActiveButtons = true;
    // Cards out of view get no pointer events; `inclusive` as in IsInView.
    bool flexEventIntegration = true;
    bool flexEventInclusive = true;
    // Played for every card that is in view at a refresh, or is not.
    platform::Handle<ZubAnim> ScrollInAnim;
    platform::Handle<ZubAnim> ScrollOutAnim;
    // Their parameter that gets the card.
    std::string scrollAnimParameter = "target";
    // Cards become children of the zone as they move to their slots.
    bool reparent = true;
    // For designers: cards in view turn white, others red.
    bool testInView = false;
    // Counts in cards or rows, whatever the layout scrolls by; 0 shows the start.
    int scrollLoc = 0;

    platform::Event<> PostRefreshEvent;

    virtual const ElementList& elements() const { return _elements; }
    virtual void SetElements(ElementList list) { _elements = std::move(list); }
    int Count() const { return static_cast<int>(elements().size()); }
    // Takes destroyed cards out of the list.
    void ForgetDestroyed();

    // By count.
    virtual int GetMaxScrollPos(int numItems);
    virtual std::vector<ScrollerInfoItem> GetScrollerInfoImpl(int numItems, int scrollPos);
    // The same after a check of both numbers.
    virtual std::vector<ScrollerInfoItem> GetScrollerInfo(int numItems, int scrollPos);

    // By index.
    virtual int MaxScrollLoc() { return 0; }
    // Layouts whose edge slots lie beneath others count them as in view only when asked inclusively.
    virtual bool IsInView(int idx, bool inclusive);
    virtual TransformStruct GetLoc(int idx);
    // Of all elements, in order. Layouts that work them out together do so once.
    virtual std::vector<TransformStruct> GetLocs();
    virtual void SetLoc(int idx, const TransformStruct& loc);

    // Reads the slots from the scene: as the zone comes into the world, and again as it starts.
    virtual void InitializeScroller() {}

    // Queues the moves of all cards to the slots that they have when the turn of the moves comes, in so many
    // seconds instead of scrollTime unless below 0. A card in the player's hand stays there.
    virtual void Refresh(float scrollTimeOverride = -1);
    // Something that was let go slides to its slot when its turn comes, if it belongs to a zone then.
    static void Settle(platform::Object& thing);
    // Buttons, pointer events, and PostRefreshEvent.
    virtual void PostRefresh() { InternalPostRefresh(); }
    virtual void RefreshScrollButtons();
    // Changes the scroll position so that the element is in view; moves nothing.
    virtual void ScrollToVisible(int) {}

    // Other cards, in their slots at once.
    virtual void ResetElements(const ElementList& list);
    // Other cards, which move to their slots.
    virtual void RefreshElements(const ElementList& list, int visibleIndex = -1,
                                 float scrollTimeOverride = -1);
    // These two move no card; refresh when all is in place. Below 0 or past the end means last.
    virtual void AddElement(platform::Handle<platform::Object> el, int idx = -1);
    virtual void RemoveElementAt(int idx);
    void RemoveElement(platform::Handle<platform::Object> el);

    virtual void ScrollBy(int dx);
    // Scrolls when its turn in the queue comes, as far as it can.
    void SafeScrollBy(int dx);
    bool IsScrollableUp() { return scrollLoc < MaxScrollLoc(); }
    bool IsScrollableDown() const { return scrollLoc > 0; }

    // Missing when the card has none.
    platform::Handle<ScrollerItem> GetScrollerItem(int idx);
    void UpdateScrollerItemPosition(int idx);
    void UpdateScrollerItemVisibility(int idx, bool inView);

    static int between(int x, int low, int high);

protected:
    void OnWake() override { InitializeScroller(); }
    void OnStart() override { InitializeScroller(); }

    void InternalPostRefresh();
    // For layouts that answer by count.
    std::vector<TransformStruct> GetLocsByCount();
    // The place of an object that marks a slot. Once that is gone, what is known of it stays.
    TransformStruct GetTrs(const platform::Handle<platform::Object>& marker,
                           const TransformStruct& known) const;

private:
    void ShowWhatIsInView();
    AnimPtr MovesToSlots(float seconds);
    AnimPtr MoveToSlot(const platform::Handle<platform::Object>& card);
    zub::Routine ScrollInQueue(int dx);

    ElementList _elements;
};

} // namespace quelt
