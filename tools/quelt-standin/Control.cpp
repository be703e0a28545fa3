#include "Control.h"

#include "foundation/Text.h"

#include <nlohmann/json.hpp>

namespace standin {

namespace {

Failure failureOf(const Request& request) {
    Failure failure;
    failure.Address = request.FormValue("address");
    const auto take = [&](const char* name, auto& member, auto parse) {
        const std::string value = request.FormValue(name);
        if (!value.empty()) member = parse(value);
    };
    take("kind", failure.What, &FailureKind);
    take("chance", failure.Chance, &zub::ParseDouble);
    take("times", failure.Times, &zub::ParseInt);
    take("seconds", failure.Seconds, &zub::ParseDouble);
    take("status", failure.Status, &zub::ParseInt);
    take("sentence", failure.Sentence, [](const std::string& text) { return text; });
    if (failure.Status != 200 && (failure.Status < 400 || failure.Status > 599))
        throw Refused(400, "A status is 200 or from 400 to 599.");
    return failure;
}

Json rulesOf(const Failures& failures) {
    Json rules = Json::array();
    for (const Failure& failure : failures.All())
        rules.push_back({{"address", failure.Address},
                         {"kind", FailureName(failure.What)},
                         {"chance", failure.Chance},
                         {"times", failure.Times},
                         {"seconds", failure.Seconds},
                         {"status", failure.Status},
                         {"sentence", failure.Sentence}});
    return rules;
}

} // namespace

void RegisterControl(Calls& calls, Failures& failures, Channels& channels, Matches& matches, Drafts& drafts,
                     std::function<Account&(const std::string&)> player) {
    calls.Add("GET /standin/failures", [&](const Request&) { return JsonReply(rulesOf(failures)); });
    calls.Add("POST /standin/failures", [&](const Request& request) {
        const std::string seed = request.FormValue("seed");
        if (!seed.empty()) failures.Seed(static_cast<unsigned>(zub::ParseInt(seed)));
        const std::string kind = request.FormValue("kind");
        if (kind == "none")
            failures.Clear();
        else if (!kind.empty())
            failures.Add(failureOf(request));
        return JsonReply(rulesOf(failures));
    });
    calls.Add("POST /standin/notify", [&channels, player](const Request& request) {
        const std::string game = request.FormValue("gameid");
        return OkReply(
            {{"websockets", channels.Notify(player(request.FormValue("player")), request.FormValue("message"),
                                            game.empty() ? "" : Json{{"gameid", game}}.dump())}});
    });
    calls.Add("GET /standin/state", [&matches](const Request& request) {
        return Reply{200, matches.StateOf(zub::ParseInt(request.QueryValue("gameid")))};
    });
    calls.Add("POST /standin/time", [&matches](const Request& request) {
        matches.PassTime(zub::ParseInt(request.FormValue("gameid")),
                         zub::ParseDouble(request.FormValue("seconds")));
        return OkReply();
    });
    calls.Add("POST /standin/draft", [&drafts, player](const Request& request) {
        return OkReply({{"draftid", drafts.Start(player(request.FormValue("player")),
                                                 player(request.FormValue("opponent")),
                                                 request.FormValue("timing") == "Async")}});
    });
    calls.Add("POST /standin/radar", [&channels](const Request& request) {
        return OkReply({{"websockets", channels.SendRadar(request.FormValue("message"))}});
    });
}

} // namespace standin
