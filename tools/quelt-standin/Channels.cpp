#include "Channels.h"

#include <nlohmann/json.hpp>

namespace standin {

namespace {

// Names begin with "quelt" or "queltdev", for the two environments of the client.
bool isOfMatch(const std::string& channel) {
    return channel.find("-game-") != channel.npos || channel.find("-gloamdraft-") != channel.npos;
}

bool isRadar(const std::string& channel) {
    return channel.ends_with("radar");
}

} // namespace

Reply Channels::Admit(const Request& request, const Account* player) const {
    const std::string channel = request.QueryValue("channel");
    if (channel.empty()) throw Refused(400, "Websockets need a channel.");
    // Anybody may know a player's id: it brings notifications, but no cards.
    const bool hasOnlyId = !request.QueryValue("userid").empty();
    if (!player || (hasOnlyId && isOfMatch(channel))) throw Refused(401, "Please sign in again.");
    return {Reply::SocketOpens};
}

void Channels::Open(ChannelId id, const Request& request, const Account& player) {
    listeners_[id] = {request.Target, request.QueryValue("channel"), player.Id};
}

void Channels::Send(ChannelId id, Listener& listener, const std::string& text) {
    const std::optional<std::string> held = std::exchange(listener.Held, std::nullopt);
    const std::optional<Failure> failure = failures_.ForMessage(listener.Address);
    const auto send = [this, id, text] { net_.Send(id, text); };
    switch (failure ? failure->What : Failure::Silent) {
    case Failure::MessageDropped:
        break;
    case Failure::MessageLate:
        net_.After(failure->Seconds, send);
        break;
    case Failure::MessageTwice:
        send();
        send();
        break;
    case Failure::MessageSwapped:
        listener.Held = text;
        break;
    case Failure::MessageRubbish:
        net_.Send(id, "~~ \x01 {");
        break;
    case Failure::MessageCut:
        net_.Cut(id);
        break;
    default:
        send();
    }
    if (held) net_.Send(id, *held);
}

template <class Test>
int Channels::SendWhere(Test test, const std::string& text) {
    int count = 0;
    for (auto& [id, listener] : listeners_)
        if (test(listener)) {
            Send(id, listener, text);
            ++count;
        }
    return count;
}

int Channels::SendMove(int match, const Account& player, const std::string& text) {
    return SendWhere(
        [&, number = '-' + std::to_string(match)](const Listener& listener) {
            return listener.PlayerId == player.Id && isOfMatch(listener.Channel) &&
                   listener.Channel.ends_with(number);
        },
        text);
}

int Channels::Notify(const Account& player, const std::string& message, const std::string& extra) {
    Json notification = {{"message", message}};
    if (!extra.empty()) notification["extra"] = extra;
    return SendWhere(
        [&](const Listener& listener) {
            return listener.PlayerId == player.Id && !isRadar(listener.Channel) &&
                   !isOfMatch(listener.Channel);
        },
        notification.dump());
}

int Channels::NotifyOfMatch(const Account& player, const std::string& message, int match) {
    return Notify(player, message, Json{{"gameid", std::to_string(match)}}.dump());
}

void Channels::Register(Calls& calls) {
    // Phones ask to be sent notifications. They never are.
    calls.AddForPlayers("POST /Notifications/RegisterDevice",
                        [](const Request&, const Account&) { return OkReply(); });
}

int Channels::SendRadar(const std::string& message) {
    return SendWhere([](const Listener& listener) { return isRadar(listener.Channel); },
                     Json{{"Message", message}}.dump());
}

} // namespace standin
