/*
 * Lays out a window of items, from page onwards, in as many columns and rows as the panel holds at
 * that moment. Each move sets page, which is the index of an item and not of a page, and then
 * calls Layout, which takes all copies back, hands out those it needs and hides the rest. The
 * panel is measured every time, but the template only once, in the constructor.
 */
#include "shell/widgets/GridPagerController.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

#include <algorithm>

using platform::Vector2;

namespace quelt {

namespace {

int fitting(float room, float size) {
    // Whole items only: a room of 1000 and a size of 300 give 3. A size of zero gives 0 instead of
    // a division by zero.
    return size > 0 ? static_cast<int>(room / size) : 0;
}

void place(platform::RectTransform& box, Vector2 fromUpperLeft) {
    constexpr Vector2 upperLeft{0, 1};
    box.SetAnchorMin(upperLeft);
    box.SetAnchorMax(upperLeft);
    box.SetPivot(upperLeft);
    // Distances are counted downwards, while anchored positions grow upwards, hence the minus.
    box.SetAnchoredPosition({fromUpperLeft.x, -fromUpperLeft.y});
}

} // namespace

GridPagerController::GridPagerController(int itemCount, Item itemPrefab, Item panel, SetAction setAction,
                                         std::function<void()> preLayout, std::function<void()> postLayout)
    : itemCount(itemCount), panel(panel), setAction(std::move(setAction)), preLayout(std::move(preLayout)),
      postLayout(std::move(postLayout)), itemPrefabRect(itemPrefab->Box().LocalRect()),
      freeList([itemPrefab, panel] { return platform::Copy(itemPrefab, panel); }) {}

GridPagerController::Grid GridPagerController::ItemsPerPage() const {
    const Vector2 size = panel->Box().Size();
    return {fitting(size.x, itemPrefabRect.width), fitting(size.y, itemPrefabRect.height)};
}

void GridPagerController::Layout() {
    freeList.Reset();
    const Vector2 size = panel->Box().Size(), item = itemPrefabRect.Size();
    const auto [columns, rows] = ItemsPerPage();
    const Vector2 cell{size.x / static_cast<float>(columns), size.y / static_cast<float>(rows)};
    // Half of what a cell has left over goes before the item. With 3 columns in 900 and items 280
    // wide, a cell is 300 and the items begin at 10, 310 and 610.
    const Vector2 spacing = (cell - item) / 2;
    zub::ZubLogger::Log("panel:{0}x{1} prefab:{2}x{3} ans:{4} space:{5} page:{6}", size.x, size.y, item.x,
                        item.y, zub::Format("({0}, {1})", columns, rows),
                        zub::Format("({0}, {1})", spacing.x, spacing.y), page);
    if (preLayout) preLayout();
    // The last page may be short: with 10 items, 4 to a page and page at 8, two are shown.
    for (int i = 0; i < std::min(PageSize(), itemCount - page); ++i) {
        const Vector2 at{static_cast<float>(i % columns), static_cast<float>(i / columns)};
        const Item next = freeList.Get();
        next->SetActive(true);
        place(next->Box(), spacing + cell * at);
        setAction(page + i, *next);
    }
    for (const Item& unused : freeList.Unallocated()) unused->SetActive(false);
    if (postLayout) postLayout();
}

void GridPagerController::ScrollUp() {
    if (CanScrollUp()) Scroll(page + PageSize());
}

void GridPagerController::ScrollDown() {
    // The page size may have grown since the last turn: from item 4 with 6 to a page, this stops
    // at 0.
    if (CanScrollDown()) Scroll(std::max(0, page - PageSize()));
}

void GridPagerController::Scroll(int firstItem) {
    page = firstItem;
    Layout();
}

void GridPagerController::ShowItems(int count) {
    itemCount = count;
    Scroll(0);
}

} // namespace quelt
