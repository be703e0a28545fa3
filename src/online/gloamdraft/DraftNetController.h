#pragma once

#include "online/gloamdraft/DraftNetworkGame.h"
#include "platform/core/scene/Component.h"
#include "platform/core/WebForm.h"

namespace quelt {

class WwwCall;
class ZubNotificationHandler;

// The move channel of a draft for scenes that describe its calls themselves.
class DraftNetController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<WwwCall> sendCall, pollCall;
    // Without a query.
    std::string websocketUrl;
    platform::Handle<ZubNotificationHandler> notificationHandler;
    // Seen while something is on its way.
    platform::Handle<platform::Object> networkActivity;

    // The channel ends with this object.
    std::shared_ptr<DraftChannel> Connect(int draftId, int nextMoveOrder);

protected:
    void OnFrame() override;

private:
    using Answer = std::function<void(DraftChannel::SendReturn)>;
    using Failure = std::function<void(std::exception_ptr)>;

    zub::Routine Send(std::string move, Answer onAnswer, Failure onError);
    zub::Routine Poll(platform::WebPairs query, std::function<void(DraftChannel::Message)> onAnswer);

    std::shared_ptr<DraftChannel> channel_;
};

} // namespace quelt
