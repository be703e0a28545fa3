#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/ControlLock.h"

#include <deque>
#include <string>
#include <vector>

namespace platform {
class Button;
}

namespace quelt {

// One way to arrange a page: a rectangle for each item.
struct PageLayout : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Object>> rects;
    // Instead of naming each one: the object whose children they are.
    platform::Handle<platform::Object> parent;
};

// Shows rectangles page by page. Each page takes the smallest layout that has room for it; the pages before
// and after wait in storages out of sight. Quick clicks queue, and the longer the queue the faster it moves.
//
//     <RectPaginator prevElementsStorage="#Left" nextElementsStorage="#Right" nextPage="#Next"
//     prevPage="#Back">
//         <layouts rects="#Left,#Right"/>
//         <layouts parent="#FourSlots"/>
//     </RectPaginator>
class RectPaginator : public platform::Component {
public:
    using Item = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<PageLayout> layouts;
    Item prevElementsStorage;
    Item nextElementsStorage;
    platform::Handle<platform::Button> nextPage;
    platform::Handle<platform::Button> prevPage;
    // Seconds in which one page makes way for the next.
    float animTime = 0.5f;
    // The page, counted from 1, and the number of pages.
    platform::Event<int, int> PageChanged;

    // Shows the first page of these. Throws when there is no layout.
    void FillPaginator(const std::vector<Item>& items);
    // Destroys the items that are buttons.
    void ClearPaginator();
    void NextPageClick() { Turn(1); }
    void PrevPageClick() { Turn(-1); }

protected:
    // An item has got a new place; `initial` when it has not been moved there by an animation.
    virtual void TransformSetup(platform::Object& item, bool initial);

    void OnFrame() override;

private:
    struct PageElements {
        std::vector<Item> elements;
    };
    // The moves of one turn of a page.
    struct TweenGroup {
        std::vector<platform::Tween> Tweens;
        bool IsPlaying = false;
    };

    int _maxElementsOnPage() const;
    const PageLayout& BestLayout(std::size_t count) const;
    void Turn(int direction);
    void PlaceAtOnce(platform::Object& item, const Item& destination);
    platform::Tween MoveTo(const Item& item, const Item& destination);
    void AddAnimToQueue(TweenGroup group);
    void PlayFirst();
    void LockButtons();
    void UpdateButtonsState(bool forceDisable = false);

    int _currentPage = 0;
    std::vector<PageElements> _pagesElements;
    std::deque<TweenGroup> _tweenQueue;
    std::vector<platform::Handle<platform::Button>> itemsBtns;
    // While a page moves.
    std::vector<platform::ControlLock> locks_;
};

} // namespace quelt
