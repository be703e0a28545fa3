#pragma once

#include "online/hub/IPlayOnlineView.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"

namespace platform {
class Image;
class Label;
} // namespace platform

namespace quelt {

// The small boxes of the hub. Each closes when something in it has been chosen.

// Whether to take on a challenge.
class ChallengeDecisionPopup : public platform::Component {
public:
    using Action = std::function<void()>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> previewImg;
    platform::Handle<platform::Label> nameText, typeText;
    platform::SpritePtr beginnerSprite, random30Sprite, draftPortionSprite, constructedSprite;

    void Show(Action accept, Action decline, PreviewSprite preview, const std::string& sender);
    void AcceptClick();
    void DeclineClick();
    void Close();

private:
    Action _acceptAction;
    Action _declineAction;
};

// Whether to give up a place in the queue.
class QueueItemPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Show(std::function<void()> leave);
    void DeclineClick();
    void Close();

private:
    std::function<void()> _decline;
};

// Which of the ready-made decks to play with.
class BeginnerDeckSelectPopup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void Show(std::function<void(int deck)> onSelected);
    void DeckSelected(int deck);
    void Close();

private:
    std::function<void(int deck)> deckSelectedAction;
};

} // namespace quelt
