/*
 * Listens on a websocket for messages to all signed-in players and shows each in a sliding banner.
 * Session changes open and close the connection. A received text passes the scene's restriction,
 * is parsed into a RadarMessage and then joins queue_, whose entries run PlayMessage. TestMessage
 * enters at the queue, so it skips both the restriction and the parsing.
 */
#include "net/notifications/RadarMan.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/notifications/RadarRestriction.h"
#include "net/rtnet/WebsocketReader.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Tween.h"
#include "platform/core/WebForm.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/TextGraphic.h"

#include <nlohmann/json.hpp>

using platform::Handle;
using platform::Object;

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {
    Field<&RadarMan::text>("text"),           Field<&RadarMan::playEvent>("playEvent"),
    Field<&RadarMan::messageRt>("messageRt"), Field<&RadarMan::openedPos>("openedPos"),
    Field<&RadarMan::closedPos>("closedPos"), platform::Operation<&RadarMan::TestMessage>("TestMessage")};

// The shape of one message from the server; the name in its member table is the JSON key, so it
// must match what is sent.
struct RadarMessage : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string Message;
};

const zub::Member messageMembers[] = {Field<&RadarMessage::Message>("Message")};
const zub::MemberTable RadarMessage::Members{"RadarMessage", nullptr, messageMembers};

// Only the mark's local x is used, so a difference in height between the marks and the banner has
// no effect.
platform::Motion slide(Object& banner, const Object& mark) {
    return platform::MoveLocalAxis(banner, platform::Axis::X, mark.Place().LocalPosition().x);
}

} // namespace

const zub::MemberTable RadarMan::Members{"RadarMan", &Component::Members, members};

void RadarMan::OnStart() {
    session_.Follow(
        *this, [this] { Connect(); }, [this] { Disconnect(); });
    // Covers a player who is already signed in; for anyone else Connect returns without opening a
    // connection.
    Connect();
}

void RadarMan::Connect() {
    // Dropping the earlier connection first keeps at most one open, so a repeated call does not
    // show messages twice. It also comes before the checks below, so a failed check leaves no old
    // connection behind.
    Disconnect();
    const Handle<LoginInfo> session = LoginInfo::Instance();
    const std::string server = QueltClientConfig::NotificationServerUrl();
    if (!LoginInfo::IsSignedIn() || server.empty()) return;
    const std::string channel =
        QueltClientConfig::IsDevEnvironment.Value() ? "public-queltdevradar" : "public-queltradar";
    connection_ = RtWebSocket::Connect(
        *this,
        server + "/listen?channel=" + channel + "&token=" + platform::EscapeUriData(session->UserToken()),
        [this](const std::string& text) { ReceiveMessage(text); }, 15);
}

void RadarMan::Disconnect() {
    // The member is emptied before Dispose runs, so anything that comes back here during the
    // disposal finds no connection to dispose of again.
    if (connection_) std::exchange(connection_, {})->Dispose();
}

void RadarMan::ReceiveMessage(const std::string& text) {
    const Handle<RadarRestriction> restriction = platform::Find<RadarRestriction>();
    // Asked before parsing, so a blocked message is neither read nor reported as an error, and it
    // is dropped, not kept for later.
    if (restriction && !restriction->AllowRadarMessage()) return;
    RadarMessage message;
    try {
        zub::ReadMembers(message, zub::ObjectExtensions::ParseJson(text));
        // An empty text, as in {"Message": ""}, is thrown so that it takes the same path as
        // malformed input: logged with the raw text and never queued.
        if (message.Message.empty()) throw zub::FormatError("A radar message has no text");
    } catch (const std::exception&) {
        zub::ZubLogger::LogError("Error ReceiveMessage() " + text + ".");
        return zub::ZubLogger::LogException(std::current_exception());
    }
    QueueMessage(message.Message);
}

void RadarMan::QueueMessage(std::string message) {
    // The lambda keeps its own copy of the text, since it may run long after this call has
    // returned.
    queue_.Add([this, message] { return PlayMessage(message); });
}

void RadarMan::TestMessage() {
    QueueMessage("Hello world " + zub::Clock::Current().Now().ToText());
}

zub::Routine RadarMan::PlayMessage(std::string message) {
    // Escaping makes markup in a message appear as plain characters instead of styling the banner.
    text->SetText(platform::RichText::Escape(message));
    playEvent.Raise();
    platform::Sequence pass;
    // One pass lasts 0.3 + 1.7 + 0.3 = 2.3: slide in, stand still, slide out. The routine ends
    // with the tween, which is what lets the queue hold the next message back until the banner is
    // away.
    pass.Append(slide(*messageRt, *openedPos), 0.3).Wait(1.7).Append(slide(*messageRt, *closedPos), 0.3);
    const platform::Tween run = pass.Start();
    co_await run;
}

} // namespace quelt
