#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>

namespace platform {
class VerticalLayout;
}

namespace quelt {

class ButtonWithTextMesh;
class TextSetter;

// The story of a mission over two buttons. It grows and shrinks with its text.
class DescriptionPanel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Action = std::function<void()>;
    // What is written on it, and what it does.
    using ButtonSettings = std::pair<std::string, Action>;

    platform::Handle<platform::Object> descriptionRect;
    float animationDuration = 0.26f;
    // The panel gets no higher than this object.
    platform::Handle<platform::Object> maxHeight;
    platform::Handle<TextSetter> descriptionText;
    // The one for the story, and the one that goes on.
    platform::Handle<ButtonWithTextMesh> button1, button2;
    // Its padding below the text holds the buttons.
    platform::Handle<platform::VerticalLayout> panelLayout;

    void SetText(std::string text);
    void SetTextAnimated(std::string text);
    // Each works once, until this is called again.
    void SetupButtons(ButtonSettings left, ButtonSettings right);

private:
    void ShowNewDescription();
    platform::Vector2 CalculatePanelSizeDelta() const;
    platform::Tween Fade(float alpha, platform::TweenOptions options);

    platform::Tween change_;
};

namespace CampaignMissionDescription {

class IDescriptionPanelState {
public:
    virtual ~IDescriptionPanelState() = default;
    virtual void EnterState() = 0;
};

// What the panel tells, and what its buttons lead to.
class DescriptionPanelStateMachine : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<DescriptionPanel> descriptionPanel;

    void SetupNextMissionState(std::string story, DescriptionPanel::Action onNext);
    void SetupPreviewMissionState(std::string quickStory, std::string fullStory,
                                  DescriptionPanel::Action onBegin);

private:
    void Enter(std::unique_ptr<IDescriptionPanelState> state);

    std::unique_ptr<IDescriptionPanelState> currentState;
};

} // namespace CampaignMissionDescription

} // namespace quelt
