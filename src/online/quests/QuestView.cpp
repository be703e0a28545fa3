/*
 * Draws one quest into a slot of the scene that is used again and again. Renew has to come first,
 * because the other calls only switch parts on and never off. Description, lamps and rewards
 * follow, and one of the two animations may come last. Those set their start values at once and
 * let tweens lead back to the normal look.
 */
#include "online/quests/QuestView.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;

namespace {

const zub::Member progressMembers[] = {Required(Field<&QuestProgress::root>("root")),
                                       Required(Field<&QuestProgress::image>("image")),
                                       Field<&QuestProgress::animateDistanceX>("animateDistanceX")};
const zub::Member rewardMembers[] = {Field<&QuestReward::type>("type"),
                                     Required(Field<&QuestReward::countText>("countText"))};
const zub::Member members[] = {
    Required(Field<&QuestView::description>("description")),
    Required(Field<&QuestView::progressTiles>("progressTiles")),
    Required(Field<&QuestView::rewards>("rewards")),
    Required(Field<&QuestView::completedSprite>("completedSprite")),
    Required(Field<&QuestView::uncompletedSprite>("uncompletedSprite")),
    Required(Field<&QuestView::finishedParts>("finishedParts")),
    Required(Field<&QuestView::GetRewardButton>("GetRewardButton")),
    Required(Field<&QuestView::newSign>("newSign")),
    Required(Field<&QuestView::words>("words")),
    Required(Field<&QuestView::rewardsRoot>("rewardsRoot")),
};

// Alpha drops to 0 when this is called, not when the motion starts, so a part whose turn in a
// sequence comes late is invisible from the beginning.
platform::Motion appear(platform::CanvasGroup& group) {
    group.SetAlpha(0);
    return platform::Change(group, &platform::CanvasGroup::Alpha, &platform::CanvasGroup::SetAlpha, 1.0f);
}

platform::Motion appear(platform::Image& image) {
    image.SetAlpha(0);
    return platform::Change(image, &platform::Image::Alpha, &platform::Image::SetAlpha, 1.0f);
}

} // namespace

const zub::MemberTable QuestProgress::Members{"QuestProgress", &Component::Members, progressMembers};
const zub::MemberTable QuestReward::Members{"QuestReward", &Component::Members, rewardMembers};
const zub::MemberTable QuestView::Members{"QuestView", &Component::Members, members};

void QuestView::Renew() {
    for (const Handle<QuestProgress>& tile : progressTiles) tile->root->SetActive(false);
    for (const Handle<QuestReward>& reward : rewards) reward->Owner().SetActive(false);
    for (const Handle<platform::CanvasGroup>& part : finishedParts) part->Owner().SetActive(false);
    newSign->Owner().SetActive(false);
    GetRewardButton->OnClick.RemoveAll();
}

void QuestView::SetDescription(std::string text) {
    description->SetText(std::move(text));
}

void QuestView::SetupProgress(int progress, int target) {
    const int lamps = std::clamp(target, 0, static_cast<int>(progressTiles.size()));
    // With more steps than lamps the progress is scaled and rounded down: 19 of 20 steps on 5
    // lamps give 19 * 5 / 20 = 4, so the last lamp waits for the last step. lamps < target holds
    // only for a positive target, so the division never meets zero, and 64 bits keep the product
    // from overflowing.
    const std::int64_t lit = lamps < target ? std::int64_t{progress} * lamps / target : progress;
    for (int i = 0; i < lamps; ++i) {
        const QuestProgress& tile = *progressTiles[static_cast<std::size_t>(i)];
        tile.root->SetActive(true);
        tile.image->SetSprite(i < lit ? completedSprite : uncompletedSprite);
    }
}

// A kind without an entry in rewards is silently left out. A second call for the same kind
// replaces the number, so the caller has to add up first.
void QuestView::SeturReward(QuestRewardType type, int count) {
    for (const Handle<QuestReward>& reward : rewards) {
        if (reward->type != type) continue;
        reward->countText->SetText(std::to_string(count));
        reward->Owner().SetActive(true);
    }
}

void QuestView::AnimateReward(int countTiles, std::function<void()> onClick) {
    constexpr double flight = 0.27, fade = 1;
    platform::Sequence lamps;
    const int count = std::clamp(countTiles, 0, static_cast<int>(progressTiles.size()));
    for (int i = 0; i < count; ++i) {
        const QuestProgress& tile = *progressTiles[static_cast<std::size_t>(i)];
        // Each lamp starts off to the side and flies to its anchored origin while it fades in.
        // Append puts it after the previous lamp and Join runs flight and fade together, so 5
        // lamps take 5 * 0.27 = 1.35 seconds.
        tile.image->Box().SetAnchoredPosition({tile.animateDistanceX, 0});
        lamps.Append(appear(*tile.image), flight)
            .Join(platform::MoveAnchored(tile.image->Owner(), {}), flight);
    }
    lamps.Start();
    FlexEvents::SetAction(GetRewardButton->OnClick, std::move(onClick));
    // Animated outside the sequence, so these fade in alongside the lamps, not after them.
    for (const Handle<platform::CanvasGroup>& part : finishedParts) {
        part->Owner().SetActive(true);
        platform::Animate(appear(*part), fade);
    }
}

void QuestView::AnimateNewQuest() {
    constexpr double growth = 0.5, sign = 0.3, text = 0.8, lamp = 0.25;
    newSign->Owner().SetActive(true);
    Place().SetLocalScale(0);
    platform::Sequence entrance;
    entrance.Append(platform::ScaleTo(Owner(), {1, 1, 1}), growth)
        .Append(appear(*newSign), sign)
        .Append(appear(*words), text)
        .Join(appear(*rewardsRoot), text);
    // Looks at the lamps that SetupProgress has switched on, so that must have run before. With
    // three of them the entrance lasts 0.5 + 0.3 + 0.8 + 3 * 0.25 = 2.35 seconds.
    for (const Handle<QuestProgress>& tile : progressTiles)
        if (tile->root->IsActiveSelf()) entrance.Append(appear(*tile->image), lamp);
    entrance.Start();
}

} // namespace quelt
