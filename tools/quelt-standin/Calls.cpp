#include "Calls.h"

#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace standin {

Reply JsonReply(const Json& json) {
    return {200, json.dump()};
}

Reply OkReply(const Json& members) {
    Json reply = {{"result", "ok"}};
    reply.update(members);
    return JsonReply(reply);
}

Reply OkReply() {
    return OkReply(Json::object());
}

void Calls::Add(const std::string& call, Handler handler) {
    handlers_[zub::ToLower(call)] = std::move(handler);
}

void Calls::AddForPlayers(const std::string& call, PlayerHandler handler) {
    Add(call, [this, handler = std::move(handler)](const Request& request) {
        Account* caller = callerOf_(request);
        if (!caller) throw Refused(401, "Please sign in again.");
        return handler(request, *caller);
    });
}

void Calls::Remove(const std::string& path) {
    std::erase_if(handlers_, [&](const auto& known) {
        return known.first.substr(known.first.find(' ') + 1).starts_with(zub::ToLower(path));
    });
}

Reply Calls::Serve(const Request& request) const {
    return Guard([&] {
        const std::string call = zub::ToLower(request.Method + ' ' + request.Path());
        auto handler = handlers_.find(call);
        if (handler == handlers_.end()) handler = handlers_.find(call.substr(0, call.rfind('/') + 1));
        if (handler == handlers_.end()) throw Refused(404, "The server does not know this call.");
        return handler->second(request);
    });
}

Reply Calls::Guard(const std::function<Reply()>& work) {
    try {
        return work();
    } catch (const Refused& refusal) {
        return {refusal.Status, refusal.what(), "text/plain"};
    } catch (const Failed& failure) {
        return JsonReply({{"result", "err"}, {"message", failure.what()}});
    } catch (const std::exception&) {
        // Numbers that are none, JSON that is none.
        return {400, "The server does not understand this request.", "text/plain"};
    }
}

} // namespace standin
