#pragma once

#include "Accounts.h"
#include "Failures.h"
#include "Wire.h"

namespace standin {

// The open websockets, and what goes out to them.
class Channels {
public:
    Channels(Wire& net, Failures& failures) : net_(net), failures_(failures) {}

    void Register(Calls& calls);
    // Whether a websocket may open. The player is the one that its query tells, if there is one.
    Reply Admit(const Request& request, const Account* player) const;
    void Open(ChannelId id, const Request& request, const Account& player);
    void Close(ChannelId id) { listeners_.erase(id); }

    // All of these tell how many websockets got it.
    // To those who listen to a game or draft.
    int SendMove(int match, const Account& player, const std::string& text);
    // `extra` is a JSON object as text, or empty.
    int Notify(const Account& player, const std::string& message, const std::string& extra);
    // It leads to this game or draft.
    int NotifyOfMatch(const Account& player, const std::string& message, int match);
    int SendRadar(const std::string& message);

private:
    struct Listener {
        std::string Address;
        std::string Channel;
        int PlayerId = 0;
        // A message that waits for the next one to overtake it.
        std::optional<std::string> Held = {};
    };

    template <class Test>
    int SendWhere(Test test, const std::string& text);
    void Send(ChannelId id, Listener& listener, const std::string& text);

    Wire& net_;
    Failures& failures_;
    std::map<ChannelId, Listener> listeners_;
};

} // namespace standin
