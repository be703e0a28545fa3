#pragma once

#include "online/quests/QuestsTile.h"
#include "platform/core/scene/Component.h"
#include "shell/widgets/GridPagerController.h"

#include <optional>

namespace platform {
class Button;
class InputField;
class Label;
} // namespace platform

// Parts of the game by themselves, for developers to try: the scene TestPieces.
namespace quelt {

class ZubNetwork;

// Turns the pages of a grid.
class Startup : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> item, panel;
    platform::Handle<platform::Button> downBtn, upBtn;

protected:
    void OnStart() override;

private:
    std::optional<GridPagerController> pagerController;
};

struct TestForQuests {
    // What a server could answer.
    static JsonQuests_Root FakeRoot();
};

// Shows those quests, without a server.
class TestQuestsTile : public QuestsTile {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    void OnStart() override;
};

// Asks any address, and shows the answer.
class ZubNetworkTestScript : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ZubNetwork> network;
    platform::Handle<platform::Label> text;
    platform::Handle<platform::InputField> input;

    void Go();
    void SetInput(std::string address);
};

} // namespace quelt
