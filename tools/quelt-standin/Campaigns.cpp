#include "Campaigns.h"

#include "Accounts.h"

#include <map>
#include <memory>
#include <nlohmann/json.hpp>

namespace standin {

void RegisterCampaigns(Calls& calls, Ledger& ledger) {
    // As the client has sent it.
    const auto saved = std::make_shared<std::map<std::string, std::string>>();
    ledger.Keep("Campaigns", *saved);
    calls.AddForPlayers("GET /RestoreCampaign", [saved](const Request&, const Account& caller) {
        const auto record = saved->find(caller.Name);
        return Reply{200, record == saved->end() ? "null" : record->second};
    });
    calls.AddForPlayers("POST /Campaign/SaveCampaign",
                        [saved](const Request& request, const Account& caller) {
                            const std::string data = request.FormValue("saveData");
                            // Whoever gets it back must be able to read it.
                            ParseJson(data);
                            (*saved)[caller.Name] = data;
                            return OkReply();
                        });
}

} // namespace standin
