#pragma once

#include "client/SessionListener.h"
#include "foundation/ActionQueue.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"

#include <memory>
#include <string>

namespace platform {
class TextGraphic;
}

namespace quelt {

class WebsocketReader;

// What the game server tells all players who are signed in: short messages that pass by in a banner, one
// after the other. A scene can keep them away with a RadarRestriction.
class RadarMan : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextGraphic> text;
    // As each message comes.
    platform::Event<> playEvent;
    // What slides, and where it stands while it is seen and while it is not.
    platform::Handle<platform::Object> messageRt;
    platform::Handle<platform::Object> openedPos;
    platform::Handle<platform::Object> closedPos;

    // {"Message": "..."}; drops what is something else, or what the scene does not want.
    void ReceiveMessage(const std::string& text);
    void QueueMessage(std::string message);
    // To try the banner.
    void TestMessage();

protected:
    void OnStart() override;

private:
    void Connect();
    void Disconnect();
    zub::Routine PlayMessage(std::string message);

    zub::ActionQueue queue_{*this};
    std::shared_ptr<WebsocketReader> connection_;
    SessionListener session_;
};

} // namespace quelt
