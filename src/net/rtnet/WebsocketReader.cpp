#include "net/rtnet/WebsocketReader.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"

namespace quelt {

namespace {

constexpr double reconnectTime = 5;

// Without a server the tries would push all else out of the log that bug reports carry: only the first, the
// tenth and so on are told.
bool isLandmark(int count) {
    while (count % 10 == 0) count /= 10;
    return count == 1;
}

double now() {
    return zub::Clock::Current().Time();
}

// The channel ends with the routine that serves it, whoever still holds the reader.
struct Closing {
    std::shared_ptr<WebsocketReader> Reader;
    ~Closing() { Reader->Dispose(); }
};

} // namespace

std::shared_ptr<WebsocketReader> RtWebSocket::Connect(zub::RoutineOwner& owner, std::string url,
                                                      WebsocketReader::Observer observer, double pingTime) {
    auto reader = std::make_shared<WebsocketReader>(std::move(url), std::move(observer), pingTime);
    owner.StartRoutine(WebsocketReader::Run(reader));
    return reader;
}

WebsocketReader::WebsocketReader(std::string url, Observer observer, double pingEvery)
    : url_(std::move(url)), observer_(std::move(observer)), pingEvery_(pingEvery) {}

void WebsocketReader::Dispose() {
    url_.clear();
    client_.reset();
    StopPing();
}

zub::Routine WebsocketReader::Run(std::shared_ptr<WebsocketReader> reader) {
    const Closing closing{reader};
    reader->Connect();
    while (reader->client_) {
        try {
            reader->events_.RunNext();
        } catch (...) {
            zub::ZubLogger::LogException(std::current_exception());
        }
        if (reader->IsNeedsPing()) {
            reader->ResetNextPing();
            reader->client_->Ping();
        }
        if (reader->nextConnectTime_ >= 0 && now() >= reader->nextConnectTime_) reader->Connect();
        co_await zub::NextFrame();
    }
}

void WebsocketReader::Connect() {
    nextConnectTime_ = -1;
    if (url_.empty()) return;
    const bool isTold = isLandmark(++tries_);
    if (isTold) zub::ZubLogger::Log("Connecting to {0}, try {1}", url_.substr(0, url_.find('?')), tries_);
    const auto add = events_.Entry();
    client_ = std::make_unique<platform::WebSocket>(
        url_, platform::WebSocketEvents{
                  .Opened = [this, add] { add([this] { OnOpen(); }, 0); },
                  .Received =
                      [this, add](const std::string& text) {
                          add([=, this] { OnMessage(text); }, text.size() + 1);
                      },
                  .Failed =
                      [isTold](const std::string& error) {
                          if (isTold) zub::ZubLogger::LogWarning("Websocket failed: " + error);
                      },
                  .Closed = [this, add](const platform::WebSocketClose&) { add([this] { OnClose(); }, 0); }});
    client_->Connect();
}

void WebsocketReader::OnOpen() {
    zub::ZubLogger::Log("Websocket connected");
    tries_ = 0;
    ResetNextPing();
}

void WebsocketReader::OnMessage(const std::string& message) {
    zub::ZubLogger::Log("Rcv Websocket " + message.substr(0, 500));
    observer_(message);
}

void WebsocketReader::OnClose() {
    if (tries_ == 0 || isLandmark(tries_)) zub::ZubLogger::Log("Websocket closed");
    StopPing();
    nextConnectTime_ = now() + reconnectTime;
}

void WebsocketReader::ResetNextPing() {
    NextPingTime = now() + pingEvery_;
}

bool WebsocketReader::IsNeedsPing() const {
    return NextPingTime >= 0 && now() >= NextPingTime;
}

} // namespace quelt
