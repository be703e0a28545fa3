/*
 * Popups are opened, queued, hidden and dragged here, and the tests judge mostly by which objects
 * are active afterwards. The fixture hangs a background and two popups under one parent that also
 * carries the manager; only RulesPopup is a blocker. Requests go through the manager or straight
 * to a popup, and the manager's queue, count and background have to follow either way. The last
 * three tests leave the manager alone and build a panel, a draggable box and a popup with two
 * places directly on the ground.
 */
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "shell/popups/ConditionalPopupReparenter.h"
#include "shell/popups/PanelBase.h"
#include "shell/popups/PopupDraggable.h"
#include "shell/popups/PopupsManager.h"
#include "support/ScreenFixture.h"

#include <gmock/gmock.h>

using namespace quelt;
using platform::Handle;
using platform::Object;
using testing::ElementsAre;

namespace {

// Two classes, since popups are found by the names of theirs.
struct RulesPopup : PopupBase {
    static const zub::MemberTable Members;
};
struct ShopPopup : PopupBase {
    static const zub::MemberTable Members;
};
const zub::MemberTable RulesPopup::Members{"RulesPopup", &PopupBase::Members, {}};
const zub::MemberTable ShopPopup::Members{"ShopPopup", &PopupBase::Members, {}};

class PopupTest : public ScreenFixture {
protected:
    PopupTest() {
        const Handle<Object> parent = Object::Make("Popups", Ground());
        // The parent stays inactive until both popups hang below it and the manager has its
        // background, so whatever wakes with the parent finds a finished tree.
        parent->SetActive(false);
        Background = Object::Make("Background", parent);
        Background->SetActive(false);
        Rules = Make<RulesPopup>("RulesPopup", parent);
        Rules->isBlocker = true;
        Shop = Make<ShopPopup>("ShopPopup", parent);
        Manager = parent->Add<PopupsManager>();
        Manager->background = Background;
        parent->SetActive(true);
        Frame();
    }

    template <class T>
    Handle<T> Make(const char* name, Handle<Object> parent) {
        const Handle<Object> object = Object::Make(name, parent);
        // What is made here begins hidden, so nothing is seen until a test shows it.
        object->SetActive(false);
        return object->Add<T>();
    }
    // What the player sees.
    std::string Seen() {
        std::string seen;
        // The background was made first and is named first. Each name is followed by a blank,
        // hence the blank at the end of the expected strings.
        for (const auto& child : Manager->Owner().Children())
            if (child->IsActive()) seen += child->Name() + " ";
        return seen;
    }

    Handle<Object> Background;
    Handle<RulesPopup> Rules;
    Handle<ShopPopup> Shop;
    Handle<PopupsManager> Manager;
};

TEST_F(PopupTest, OthersWaitForABlocker) {
    Manager->Show<RulesPopup>();
    Manager->Show<ShopPopup>();
    EXPECT_EQ(Seen(), "Background RulesPopup ");
    Manager->Close(*Rules);
    EXPECT_EQ(Seen(), "Background ShopPopup ");

    // What is no blocker lets others come; each is open only once.
    Manager->Show(*Rules);
    Manager->Show(*Shop, true);
    // Shop was still open from the queue when Rules came, and asking for Shop again adds nothing:
    // two, not three.
    EXPECT_EQ(Manager->openedPopups(), 2);
    Manager->CloseAllOpenedPopups();
    EXPECT_EQ(Seen(), "");
}

TEST_F(PopupTest, ABlockerThatHidesItselfMakesRoom) {
    // Nobody has asked for it by name before.
    Manager->Show(*Rules);
    Manager->AddToQueue(*Shop);
    // The popup is hidden without a word to the manager, which must still notice it, or Shop would
    // wait in the queue for good.
    Rules->HideInstantly();
    EXPECT_EQ(Seen(), "Background ShopPopup ");
    Shop->Close();
    EXPECT_EQ(Seen(), "");
    EXPECT_EQ(Manager->openedPopups(), 0);
}

TEST_F(PopupTest, ASilentPopupIsOpenButNotFelt) {
    Manager->Show(*Shop, false, true, true);
    EXPECT_EQ(Seen(), "ShopPopup ");
    EXPECT_TRUE(Manager->GetOpenedPopupObject("ShopPopup"));
    // The object is active and can be found by name, yet no background came with it, it is fully
    // transparent and it takes no clicks.
    const auto& group = Shop->Owner().Need<platform::CanvasGroup>();
    EXPECT_EQ(group.Alpha(), 0);
    EXPECT_FALSE(group.IsInteractable || group.BlocksPointer);
}

TEST_F(PopupTest, UnknownPopupsAreToldInTheLog) {
    Shop->Owner().SetName("RulesPopup2");
    EXPECT_TRUE(Manager->GetPopup<ShopPopup>().IsNone());
    Shop->Owner().SetName("ShopPopup");
    // Two objects now bear the name. Rules comes first among the children and is the one found,
    // but it is of the wrong class, which gives the second message instead of the first.
    Rules->Owner().SetName("ShopPopup");
    EXPECT_TRUE(Manager->GetPopup<ShopPopup>().IsNone());
    EXPECT_THAT(Errors, ElementsAre("[UI] Error! Popup is not found by name [ShopPopup]",
                                    "[UI] Error! Cannot convert popup [ShopPopup] to quelt.ShopPopup"));
    // Where GetPopup hands back nothing, Show throws. This stands after the check of the log, so
    // that whatever Show may write there does not count.
    EXPECT_THROW(Manager->Show<ShopPopup>(), zub::Error);
}

TEST_F(PopupTest, ClicksCountATenthOfASecondAfterOpening) {
    Shop->ShowInstantly();
    Frame(0.06);
    Shop->HideInstantly();
    Shop->ShowInstantly();
    Frame(0.06);
    // By now 0.12 seconds have passed since the first opening but only 0.06 since the second. A
    // wait left over from the first would already allow clicks.
    EXPECT_FALSE(Shop->clickAllowed) << "the first opening is over";
    Frame(0.06);
    EXPECT_TRUE(Shop->clickAllowed);
}

TEST_F(PopupTest, APanelHiddenWhileItFadesInStaysHidden) {
    const Handle<PanelBase> panel = Make<PanelBase>("Panel", Ground());
    panel->ShowSmoothly(0.5f);
    Frames(2);
    panel->HideInstantly();
    // Ten frames are enough for a whole fade, as the second half of the test shows, so a fade that
    // went on after the hiding would be noticed.
    Frames(10);
    EXPECT_FALSE(panel->Owner().IsActive());
    panel->ShowSmoothly(0.5f);
    Frames(10);
    EXPECT_TRUE(panel->panelClickAllowed);
    EXPECT_EQ(panel->Owner().Need<platform::CanvasGroup>().Alpha(), 1);
}

TEST_F(PopupTest, APopupIsDraggedToTheEdgeOfTheScreen) {
    const Handle<Object> box = Object::Make("Box", Ground());
    box->Box().SetAnchorMin({0.5f, 0.5f});
    box->Box().SetAnchorMax({0.5f, 0.5f});
    box->Box().SetPivot({0, 1});
    box->Box().SetSize({200, 100});
    box->Add<platform::Image>();
    const auto draggable = box->Add<PopupDraggable>();
    draggable->_dragTarget = box;
    draggable->_mainCanvas = Ground();
    Frame();
    const platform::Vector2 from = MiddleOf(*box), screen = Ui.Screen();
    Drag(from, {from.x + 60, from.y - 40});
    // The way to the first movement that counts as a drag is lost.
    EXPECT_NEAR(MiddleOf(*box).x, from.x + 60, 12);
    Drag(MiddleOf(*box), {screen.x + 50, -50});
    // The pointer ends outside the screen, but the box stops with its edges on the border: its
    // middle keeps half its size, 200 / 2 = 100 and 100 / 2 = 50, away from it.
    EXPECT_NEAR(MiddleOf(*box).x, screen.x - 100, 0.1);
    EXPECT_NEAR(MiddleOf(*box).y, 50, 0.1);
}

TEST_F(PopupTest, APopupMovesFromPlaceToPlace) {
    const Handle<Object> popup = Object::Make("Popup", Ground());
    const auto places = popup->Add<ConditionalPopupReparenter>();
    for (const char* name : {"Left", "Right"}) {
        ReparenterItem& item = places->items.emplace_back();
        item.condition = name;
        item.rect = Object::Make(name, Ground());
        item.rect->Box().SetPivot({0, 0});
    }
    // Without a current place there is nothing to switch from, and the condition stays empty.
    places->Switch();
    EXPECT_EQ(places->CurrentCondition(), "");
    // Case does not matter for the condition. The popup also takes over the pivot of its new
    // place.
    places->Reparent("RIGHT");
    EXPECT_EQ(popup->Parent()->Name(), "Right");
    EXPECT_EQ(popup->Box().Pivot(), (platform::Vector2{0, 0}));
    places->Switch();
    EXPECT_EQ(places->CurrentCondition(), "Left");
}

} // namespace
