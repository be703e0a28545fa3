#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "shell/widgets/FreeListManager.h"

namespace platform {
class Object;
}

namespace quelt {

// Fills a panel with a grid of items, page by page: as many as it has room for at the time. The items are
// copies of one template; the same few are filled anew for every page.
//
//     GridPagerController pager(cards.size(), tile, panel, [&](int i, Object& item) { ... show cards[i] ...
//     }); pager.Layout();
class GridPagerController {
public:
    using Item = platform::Handle<platform::Object>;
    using SetAction = std::function<void(int index, platform::Object& item)>;

    // The two last ones run before and after each layout; they may be missing.
    GridPagerController(int itemCount, Item itemPrefab, Item panel, SetAction setAction,
                        std::function<void()> preLayout = {}, std::function<void()> postLayout = {});

    // Shows the page anew.
    void Layout();
    // To the next page, and to the one before.
    void ScrollUp();
    void ScrollDown();
    // Makes this item the first one on the page.
    void Scroll(int firstItem);
    // Shows the first page of other things, so many of them.
    void ShowItems(int count);
    bool CanScrollUp() const { return page + PageSize() < itemCount; }
    bool CanScrollDown() const { return page > 0; }

private:
    struct Grid {
        int Columns;
        int Rows;
    };

    Grid ItemsPerPage() const;
    int PageSize() const { return ItemsPerPage().Columns * ItemsPerPage().Rows; }

    int itemCount;
    Item panel;
    SetAction setAction;
    std::function<void()> preLayout;
    std::function<void()> postLayout;
    platform::Rect itemPrefabRect;
    FreeListManager<Item> freeList;
    // The first item shown.
    int page = 0;
};

} // namespace quelt
