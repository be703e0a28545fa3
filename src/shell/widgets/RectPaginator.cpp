/*
 * Deals items out to pages and moves them between the slots of a layout and two storages, one for
 * earlier pages and one for later ones. FillPaginator must come first: it cuts the pages and
 * places everything without animation. After that Turn builds one group of paused tweens for each
 * page turn and queues it; OnFrame starts the next group when the first is done. The page number
 * runs ahead of the animation, and the item buttons are locked while a group plays.
 */
#include "shell/widgets/RectPaginator.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "shell/widgets/PageArrow.h"

#include <algorithm>

using platform::Operation;
using platform::Required;
using platform::Tween;
using zub::Field;

namespace quelt {

namespace {

constexpr double hurry = 0.4;

const zub::Member layoutMembers[] = {Field<&PageLayout::rects>("rects"),
                                     Field<&PageLayout::parent>("parent")};
const zub::Member members[] = {
    Field<&RectPaginator::layouts>("layouts"),
    Required(Field<&RectPaginator::prevElementsStorage>("prevElementsStorage")),
    Required(Field<&RectPaginator::nextElementsStorage>("nextElementsStorage")),
    Required(Field<&RectPaginator::nextPage>("nextPage")),
    Required(Field<&RectPaginator::prevPage>("prevPage")),
    Field<&RectPaginator::animTime>("animTime"),
    Field<&RectPaginator::PageChanged>("PageChanged"),
    Operation<&RectPaginator::ClearPaginator>("ClearPaginator"),
    Operation<&RectPaginator::NextPageClick>("NextPageClick"),
    Operation<&RectPaginator::PrevPageClick>("PrevPageClick"),
};

} // namespace

const zub::MemberTable PageLayout::Members{"PageLayout", nullptr, layoutMembers};
const zub::MemberTable RectPaginator::Members{"RectPaginator", &Component::Members, members};

// Does nothing here. PlaceAtOnce calls it with true, and a move calls it with false when it
// starts.
void RectPaginator::TransformSetup(platform::Object&, bool) {}

// The largest layout decides how many items a full page has.
int RectPaginator::_maxElementsOnPage() const {
    std::size_t most = 0;
    for (const PageLayout& layout : layouts) most = std::max(most, layout.rects.size());
    return static_cast<int>(most);
}

// Picks the smallest layout with enough slots: of 2, 4 and 6, three items get the one with 4. Of
// equals the first wins. The count must not exceed _maxElementsOnPage, or no layout is found to
// return.
const PageLayout& RectPaginator::BestLayout(std::size_t count) const {
    if (_maxElementsOnPage() < 1) throw zub::InvalidOperationError("Page layout not set");
    const PageLayout* best = nullptr;
    for (const PageLayout& layout : layouts)
        if (layout.rects.size() >= count && (!best || layout.rects.size() < best->rects.size()))
            best = &layout;
    return *best;
}

void RectPaginator::FillPaginator(const std::vector<Item>& items) {
    // Where a parent is given, its children replace the rects listed in the scene.
    for (PageLayout& layout : layouts)
        if (layout.parent) layout.rects = layout.parent->Children();
    itemsBtns.clear();
    // Items without a button are paged too, but are neither locked during a move nor destroyed by
    // ClearPaginator.
    for (const Item& item : items)
        if (const auto button = item->Get<platform::Button>()) itemsBtns.push_back(button);
    // What still moves belongs to the old pages.
    for (TweenGroup& group : _tweenQueue)
        for (Tween& tween : group.Tweens) tween.Kill();
    _tweenQueue.clear();
    locks_.clear();
    _currentPage = 0;
    _pagesElements.clear();
    // Without this, a second fill would add a second handler and one click would turn two pages.
    // Handlers added elsewhere go too.
    nextPage->OnClick.RemoveAll();
    nextPage->OnClick.Add(*this, [this] { NextPageClick(); });
    prevPage->OnClick.RemoveAll();
    prevPage->OnClick.Add(*this, [this] { PrevPageClick(); });

    const PageLayout& layout = BestLayout(std::min<std::size_t>(items.size(), _maxElementsOnPage()));
    auto next = items.begin();
    // Ten items with four to a page become pages of 4, 4 and 2. The body runs once even for no
    // items, so there is at least one page and front below is valid.
    do {
        const auto end = next + std::min<std::ptrdiff_t>(_maxElementsOnPage(), items.end() - next);
        _pagesElements.push_back({{next, end}});
        next = end;
    } while (next != items.end());

    const std::size_t shown = _pagesElements.front().elements.size();
    for (std::size_t i = 0; i < items.size(); ++i)
        PlaceAtOnce(*items[i], i < shown ? layout.rects[i] : nextElementsStorage);
    UpdateButtonsState();
}

void RectPaginator::ClearPaginator() {
    for (const auto& button : itemsBtns)
        if (button) button->Owner().Destroy();
    itemsBtns.clear();
    UpdateButtonsState(true);
}

void RectPaginator::PlaceAtOnce(platform::Object& item, const Item& destination) {
    item.SetParent(destination);
    item.Place().SetLocalScale(1);
    item.Place().SetLocalPosition({});
    item.Box().FillParent();
    TransformSetup(item, true);
}

Tween RectPaginator::MoveTo(const Item& item, const Item& destination) {
    // Runs when the tween starts, not when it is made: an item whose turn is still queued must
    // stay in its present place until then. The paginator may be gone by that time, so it is held
    // by a handle and checked.
    const auto begin = [self = platform::Handle<RectPaginator>(this), item, destination] {
        // It keeps the size that it is seen with until the tween changes it.
        const platform::Vector2 size = item->Box().Size();
        // The new parent comes first, since scale, size and position are then set relative to it.
        item->SetParent(destination);
        item->Place().SetLocalScale(1);
        item->Box().SetSize(size);
        if (self) self->TransformSetup(*item, false);
    };
    platform::Sequence move;
    move.Append(platform::Resize(*item, {}), animTime).Join(platform::MoveAnchored(*item, {}), animTime);
    return move.Start({.IsPaused = true, .OnStart = begin});
}

void RectPaginator::Turn(int direction) {
    const int page = _currentPage + direction;
    // A turn past either end is ignored.
    if (page < 0 || page >= static_cast<int>(_pagesElements.size())) return;
    const auto& leaving = _pagesElements[static_cast<std::size_t>(_currentPage)].elements;
    const auto& coming = _pagesElements[static_cast<std::size_t>(page)].elements;
    const PageLayout& layout = BestLayout(coming.size());
    TweenGroup group;
    const auto move = [&](const Item& item, const Item& destination) {
        if (item) group.Tweens.push_back(MoveTo(item, destination));
    };
    // Going forward, the old page leaves for the earlier storage; going back, for the later one.
    for (const Item& item : leaving) move(item, direction > 0 ? prevElementsStorage : nextElementsStorage);
    for (std::size_t i = 0; i < coming.size(); ++i) move(coming[i], layout.rects[i]);
    AddAnimToQueue(std::move(group));
    // Changed at once and not at the end of the animation, so that a quick second click starts
    // from the page this turn leads to.
    _currentPage = page;
    UpdateButtonsState();
}

void RectPaginator::AddAnimToQueue(TweenGroup group) {
    _tweenQueue.push_back(std::move(group));
    const auto isBroken = [](const TweenGroup& one) {
        // One lost target is enough to drop the whole group.
        return std::any_of(one.Tweens.begin(), one.Tweens.end(),
                           [](const Tween& tween) { return !tween.Target(); });
    };
    // From the back, so that erasing a group does not shift those still to be looked at.
    for (std::size_t i = _tweenQueue.size(); i-- > 0;) {
        if (!isBroken(_tweenQueue[i])) continue;
        zub::ZubLogger::LogWarning(
            "The target rectangle of a tween has been destroyed, the tween is deleted from the queue");
        // Tweens already playing are left to run to their end.
        for (Tween& tween : _tweenQueue[i].Tweens)
            if (!tween.IsPlaying()) tween.Kill();
        _tweenQueue.erase(_tweenQueue.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // Starts the new group if nothing was waiting, or the next one if the group that was playing
    // has just been dropped.
    if (!_tweenQueue.empty() && !_tweenQueue.front().IsPlaying) PlayFirst();
}

void RectPaginator::PlayFirst() {
    LockButtons();
    // Each group that waits behind adds 0.4 to the speed: with three in the queue the first plays
    // at 1.8.
    const double speed = 1 + hurry * static_cast<double>(_tweenQueue.size() - 1);
    _tweenQueue.front().IsPlaying = true;
    for (Tween& tween : _tweenQueue.front().Tweens) {
        tween.SetSpeed(speed);
        tween.Play();
    }
}

void RectPaginator::OnFrame() {
    if (_tweenQueue.empty()) return;
    const std::vector<Tween>& tweens = _tweenQueue.front().Tweens;
    // A group without tweens counts as done, so it cannot block the queue.
    if (!std::all_of(tweens.begin(), tweens.end(), [](const Tween& tween) { return tween.IsDone(); })) return;
    _tweenQueue.pop_front();
    // PlayFirst locks the buttons again if another group follows.
    locks_.clear();
    if (!_tweenQueue.empty()) PlayFirst();
}

void RectPaginator::LockButtons() {
    locks_.clear();
    // The arrows are not among these, so further turns can be queued during a move.
    for (const auto& button : itemsBtns)
        if (button) locks_.push_back(button->Lock());
}

void RectPaginator::UpdateButtonsState(bool forceDisable) {
    const int pages = static_cast<int>(_pagesElements.size());
    // With a single page both arrows are hidden; with more, the one that leads nowhere is only
    // dimmed.
    for (const auto& arrow : {nextPage, prevPage}) arrow->Owner().SetActive(!forceDisable && pages > 1);
    OfferPage(*nextPage, _currentPage < pages - 1);
    OfferPage(*prevPage, _currentPage > 0);
    // Listeners count from 1: the first of three pages is told as 1 and 3.
    PageChanged.Raise(_currentPage + 1, pages);
}

} // namespace quelt
