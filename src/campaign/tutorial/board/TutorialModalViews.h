#pragma once

#include "campaign/tutorial/view/BbUiAllScreen.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"
#include "uikit/input/FlexEventTrigger.h"

namespace platform {
class Button;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class ButtonWithTextMesh;
class ModeScrollerV2;
class ZubAnimController;
class ZubBaseScroller;

// What can lie over the board of a tutorial. Each view stays open until the player closes or confirms it.

// One card, large. A click beside it closes it.
class TutorialZoomCardView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> exitBtn;
    platform::Handle<platform::RawImage> cardImage;

    void Show(platform::TexturePtr face, std::function<void()> onExit);
};

// Cards of a pile, or others, spread out.
class TutorialZoomScrollerView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> exitBtn;
    platform::Handle<ZubBaseScroller> banishScroller;
    platform::Handle<platform::TextMesh> titleText;

    using Cards = std::vector<platform::Handle<platform::Object>>;

    void Show(ZubAnimController& queue, platform::Handle<ModeScrollerV2> scroller,
              std::function<void()> onExit, const std::string& title);
    // A click on these cards does not close it, and they are gone when it closes.
    void Show(ZubAnimController& queue, Cards cards, std::function<void()> onExit, const std::string& title);
    const Cards& ShownCards() const { return shownCards_; }

private:
    void Open(const std::string& title, std::function<void()> close, std::function<void()> onExit);
    bool IsCardPointedAt() const;

    Cards shownCards_;
    bool isClosedByCards_ = true;
};

struct TargetInputPlace : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    InputTargetPosition position = InputTargetPosition::Bottom;
    platform::Handle<platform::Object> rect;
};

// Asks for cards. The button comes when enough are chosen.
class TargetInputView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<TargetInputPlace> positions;
    platform::Handle<platform::TextMesh> title, description;
    platform::Handle<ButtonWithTextMesh> positiveButton;

    void Show(const InputTargetScreen& screen);
};

// The choices of a card, each as that card with only this text.
class ChoiceInputView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using ImageMaker =
        std::function<platform::TexturePtr(const std::string& imageId, const std::string& text)>;

    // A button with a picture.
    platform::Handle<platform::Object> RowPrefab;
    platform::Handle<platform::Object> RowSpawnTransform;
    platform::Color disabledColor{0.4f, 0.4f, 0.5f, 1};
    float animationTime = 0.3f;

    void Show(const TutorialInputChoice& choice, const ImageMaker& makeImage);
};

} // namespace quelt
