#include "online/gloamdraft/DraftNetController.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "net/notifications/ZubNotificationHandler.h"
#include "net/rtnet/RtNet.h"
#include "net/rtnet/WebsocketReader.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"

namespace quelt {

using platform::Required;
using zub::Field;
using This = DraftNetController;

namespace {

const zub::Member members[] = {
    Required(Field<&This::sendCall>("sendCall")),
    Required(Field<&This::pollCall>("pollCall")),
    Required(Field<&This::websocketUrl>("websocketUrl")),
    Required(Field<&This::notificationHandler>("notificationHandler")),
    Required(Field<&This::networkActivity>("networkActivity")),
};

constexpr double pollWaitSeconds = 5, pingSeconds = 15, retrySeconds = 10;
constexpr float secondsForPick = 30;

// Of how the draft stands only the clock counts here.
DraftChannel::Message parse(const std::string& text) {
    zub::ZubLogger::Log("Received from socket " + text);
    DraftChannel::Message news = DraftNetworkGame::ParseMoves(text);
    news.Status = {news.Status.Status, news.Status.SecondsLeft};
    return news;
}

} // namespace

const zub::MemberTable This::Members{"DraftNetController", &Component::Members, members};

std::shared_ptr<DraftChannel> This::Connect(int draftId, int nextMoveOrder) {
    notificationHandler->ReceiveHandler = [draftId](const ZubNotification& notification) {
        return notification.GameId() == draftId;
    };
    channel_ = RtNet::Connect<DraftChannel>(
        [this, draftId](const RTNetState& state, const GloamDraftMoveData& pick, Answer onAnswer,
                        Failure onError) {
            StartRoutine(Send(DraftNetworkGame::FormatSend(draftId, state.MoveOrder, pick),
                              std::move(onAnswer), std::move(onError)));
        },
        [this, draftId](const RTNetState& state, RtNet::Answer<DraftChannel> onAnswer) {
            StartRoutine(
                Poll({{"draftId", std::to_string(draftId)}, {"moveOrder", std::to_string(state.MoveOrder)}},
                     std::move(onAnswer)));
        },
        [this, draftId](RtNet::Answer<DraftChannel> onMessage) {
            RtWebSocket::Connect(
                *this, DraftNetworkGame::ChannelAddress(websocketUrl, draftId),
                [onMessage](const std::string& text) { onMessage(parse(text)); }, pingSeconds);
        },
        *this, nextMoveOrder, pollWaitSeconds);
    return channel_;
}

zub::Routine This::Send(std::string move, Answer onAnswer, Failure onError) {
    const auto run = std::make_shared<WwwRun>(sendCall->GenerateJson(std::move(move)));
    zub::Routine call = sendCall->RunWww(run);
    co_await call;
    if (run->IsGood())
        onAnswer({{DraftStatus::InProgress, secondsForPick}, {}});
    else
        onError(std::make_exception_ptr(zub::Error(run->TextOrError())));
}

// Until there is an answer: the channel asks no second time.
zub::Routine This::Poll(platform::WebPairs query, RtNet::Answer<DraftChannel> onAnswer) {
    while (true) {
        const auto run = std::make_shared<WwwRun>(pollCall->Generate(query));
        zub::Routine call = pollCall->RunWww(run);
        co_await call;
        try {
            if (run->IsGood()) co_return onAnswer(parse(run->Text));
        } catch (const std::exception&) {
            zub::ZubLogger::LogException(std::current_exception());
        }
        co_await zub::Seconds(retrySeconds);
    }
}

void This::OnFrame() {
    networkActivity->SetActive(channel_ && channel_->IsActivity());
}

} // namespace quelt
