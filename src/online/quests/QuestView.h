#pragma once

#include "online/quests/QuestRecords.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

#include <functional>

namespace platform {
class Button;
class CanvasGroup;
class Image;
class Label;
} // namespace platform

namespace quelt {

// One step of a quest: a lamp, lit when it is done.
class QuestProgress : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> root;
    platform::Handle<platform::Image> image;
    // From where it flies in.
    float animateDistanceX = 0;
};

// How much of one kind a quest brings.
class QuestReward : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    QuestRewardType type = QuestRewardType::Gold;
    platform::Handle<platform::Label> countText;
};

// The place of one quest.
class QuestView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> description;
    std::vector<platform::Handle<QuestProgress>> progressTiles;
    std::vector<platform::Handle<QuestReward>> rewards;
    platform::SpritePtr completedSprite, uncompletedSprite;
    // What a finished quest has besides: a frame, and the button that leads to the rewards.
    std::vector<platform::Handle<platform::CanvasGroup>> finishedParts;
    platform::Handle<platform::Button> GetRewardButton;
    // What a new quest has besides.
    platform::Handle<platform::CanvasGroup> newSign;
    // Everything that a new quest fills its place with, part by part.
    platform::Handle<platform::CanvasGroup> words, rewardsRoot;

    // An empty place.
    void Renew();
    void SetDescription(std::string text);
    // More steps than there are lamps share them.
    void SetupProgress(int progress, int target);
    void SeturReward(QuestRewardType type, int count);
    void AnimateReward(int countTiles, std::function<void()> onClick);
    void AnimateNewQuest();
};

} // namespace quelt
