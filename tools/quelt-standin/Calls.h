#pragma once

#include "foundation/ObjectExtensions.h"
#include "Request.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <stdexcept>

namespace standin {

struct Account;

using Json = nlohmann::ordered_json;
// For all that somebody has sent.
using zub::ObjectExtensions::ParseJson;

// Thrown by a call: the answer is this status, with a sentence for the player as its body.
struct Refused : std::runtime_error {
    Refused(int status, const std::string& sentence) : std::runtime_error(sentence), Status(status) {}
    int Status;
};

// Thrown by a call: the answer is a good one that says {"result": "err", "message": the sentence}.
struct Failed : std::runtime_error {
    using std::runtime_error::runtime_error;
};

Reply JsonReply(const Json& json);
// {"result": "ok"} and the members.
Reply OkReply(const Json& members);
Reply OkReply();

// What clients can call. Every family of calls adds its own.
class Calls {
public:
    using Handler = std::function<Reply(const Request&)>;
    using PlayerHandler = std::function<Reply(const Request&, Account&)>;

    explicit Calls(std::function<Account*(const Request&)> callerOf) : callerOf_(std::move(callerOf)) {}

    // `call` is such as "GET /Deck/ListDecks"; letter case does not matter. One that ends with "/" is for all
    // that lies there.
    void Add(const std::string& call, Handler handler);
    // Needs the "Auth" of a player.
    void AddForPlayers(const std::string& call, PlayerHandler handler);
    // All those below this path.
    void Remove(const std::string& path);

    // Never throws.
    Reply Serve(const Request& request) const;
    // The reply of some work, or what its exception stands for.
    static Reply Guard(const std::function<Reply()>& work);

private:
    std::function<Account*(const Request&)> callerOf_;
    std::map<std::string, Handler> handlers_;
};

} // namespace standin
