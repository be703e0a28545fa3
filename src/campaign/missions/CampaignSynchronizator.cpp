/*
 * Compares the highest level of each campaign on the game server with the one stored here and
 * carries the higher one across. A run sends the restore request, saves here what the server knows
 * better, and uploads only where the server is behind. No member holds the object: the callbacks
 * of the pending request share it, and it goes when the last of them is dropped. Success, failure
 * and a missing login are all reported through Tell.
 */
#include "campaign/missions/CampaignSynchronizator.h"

#include "campaign/core/CampaignScript.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/ZubNetworkExtensions.h"
#include "platform/core/scene/Component.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quelt {

using namespace QueltCampaignCore;
using Json = nlohmann::ordered_json;

namespace {

constexpr const char* NotLoggedInMessage = "Please log in to sync progress.";
constexpr const char* SyncCompleteMessage = "Sync complete";
constexpr const char* SyncFailedMessage = "Sync failed. Will retry next time";
constexpr const char* RestoreCampaignEndpoint = "/RestoreCampaign";
constexpr const char* SaveCampaignEndpoint = "/Campaign/SaveCampaign";

// Who has not begun a campaign stands at its first level.
int maxLevelOf(const CampaignStorage& storage, const std::string& campaignId) {
    // A campaign that can't be loaded counts as level 1, so a server record of 1 leads to neither
    // a save nor an upload.
    const zub::Exceptional<CampaignState> state = storage.Load(campaignId);
    return state.IsException() ? 1 : state.Value().MaxLevel;
}

CampaignState newCampaign(const std::string& campaignId) {
    QueltServerCore::OrvelXmlLoader loader;
    return CampaignScript::Of(campaignId, loader).InitCampaign();
}

// An answer that can't be read counts as one of a player who has just begun.
std::optional<std::vector<CampaignSaveData>> readRecords(const std::string& reply) {
    try {
        const Json json = zub::ObjectExtensions::ParseJson(reply);
        // A reply of null becomes an empty optional, which OnRestoredCampaign takes as a reason to
        // upload.
        if (json.is_null()) return std::nullopt;
        std::vector<CampaignSaveData> records;
        // A missing key or a wrong type in one record throws, and the catch below then drops the
        // records already read as well.
        for (const Json& record : json)
            records.push_back(
                {record.at("Id").get<std::string>(), {record.at("Data").at("MaxLevel").get<int>()}});
        return records;
    } catch (const std::exception& error) {
        zub::ZubLogger::LogWarning(error.what());
        // With level 1 for both, a device at level 4 finds 1 < 4 and uploads its own progress.
        return std::vector<CampaignSaveData>{{CampaignSynchronizator::IntermediateCampaign, {1}},
                                             {CampaignSynchronizator::HardCampaign, {1}}};
    }
}

} // namespace

CampaignSynchronizator::Callback CampaignSynchronizator::TellIn(QueltNotificationsManager& manager) {
    // The answer may come after the manager is gone, so the callback holds a handle and tests it.
    // The success flag is ignored: both outcomes appear as the same kind of note.
    return [manager = platform::Handle(manager)](bool, const std::string& message) {
        ZubNotification note;
        note.message = message;
        if (manager) manager->OnNotification(note);
    };
}

void CampaignSynchronizator::Synchronize(platform::Component& owner, CurrentMission currentMission,
                                         Callback callback) {
    // The object must be owned by a shared_ptr, because the requests call shared_from_this. This
    // pointer ends with the statement; from then on the request's callbacks keep the object.
    std::make_shared<CampaignSynchronizator>(owner, currentMission, std::move(callback))
        ->SendRestoreCampaignRequest();
}

CampaignSynchronizator::CampaignSynchronizator(platform::Component& owner, CurrentMission currentMission,
                                               Callback callback)
    : owner_(owner), currentMission_(currentMission), callback_(std::move(callback)) {}

void CampaignSynchronizator::SendRestoreCampaignRequest() {
    const platform::Handle<LoginInfo> session = LoginInfo::Instance();
    // Here the callback runs before Synchronize returns, so a caller must be ready for it by then.
    if (!session || !session->IsLoggedIn()) return Tell(false, NotLoggedInMessage);
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::Get(QueltClientConfig::GameServerUrl() + RestoreCampaignEndpoint,
                               session->GetAuthHeaders()),
        *owner_,
        [self = shared_from_this()](const std::string& reply) {
            self->OnRestoredCampaign(readRecords(reply));
        },
        [self = shared_from_this()](const HttpStatusException&) { self->Tell(false, SyncFailedMessage); });
}

void CampaignSynchronizator::OnRestoredCampaign(const Records& records) {
    bool upload = !records;
    for (const CampaignSaveData& record : records.value_or(std::vector<CampaignSaveData>())) {
        // An id that is not in Campaigns is skipped: it is neither stored nor a reason to upload.
        if (std::ranges::find(Campaigns, record.Id) == std::end(Campaigns)) continue;
        const int local = maxLevelOf(storage_, record.Id);
        // The server's level is capped at 15: a record of 20 counts as 15, and a device at 15 is
        // then level with it.
        const int theirs = std::min(record.Data.MaxLevel, BaseCampaignSaveData::COUNT_LEVELS_TOTAL);
        // With 3 here and 7 there, 7 is saved here; with 7 here and 3 there, an upload follows;
        // equal levels do nothing. One run can do both, for different campaigns.
        if (theirs > local) SaveLocally(record.Id, theirs);
        if (theirs < local) upload = true;
    }
    // The upload waits for the whole loop because GetForm sends all campaigns. Sent earlier, it
    // could carry a local level that the server's record was still about to raise.
    if (upload) return SendSaveRequest();
    Tell(true, SyncCompleteMessage);
}

void CampaignSynchronizator::SaveLocally(const std::string& campaignId, int level) {
    const zub::Exceptional<CampaignState> stored = storage_.Load(campaignId);
    const CampaignState before = stored.IsException() ? newCampaign(campaignId) : stored.Value();
    // Only CurrentLevel may be put back below; whatever else SetCurrentLevel changed is kept.
    CampaignState after = before.SetCurrentLevel(level);
    // A victory that the player has not seen yet belongs to its mission.
    if (before.IsMissionWon() || currentMission_ == CurrentMission::Stays)
        after.CurrentLevel = before.CurrentLevel;
    storage_.Save(campaignId, after);
}

void CampaignSynchronizator::SendSaveRequest() {
    // What the server answers is not read: an answer is enough for success. After a failure the
    // levels saved here stay, and the next run compares afresh.
    ZubNetworkExtensions::SubmitOnce(
        ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + SaveCampaignEndpoint,
                                    LoginInfo::Instance()->GetAuthHeaders(), GetForm()),
        *owner_, [self = shared_from_this()](const std::string&) { self->Tell(true, SyncCompleteMessage); },
        [self = shared_from_this()](const HttpStatusException&) { self->Tell(false, SyncFailedMessage); });
}

platform::WebPairs CampaignSynchronizator::GetForm() const {
    // The records have the shape that readRecords expects, such as {"Id": "HardCampaign", "Data":
    // {"MaxLevel": 7}}, and travel as JSON text in a single form field.
    Json records = Json::array();
    for (const char* id : Campaigns)
        records.push_back({{"Id", id}, {"Data", {{"MaxLevel", maxLevelOf(storage_, id)}}}});
    return {{"saveData", records.dump()}};
}

void CampaignSynchronizator::Tell(bool isSuccess, const char* message) const {
    // An empty callback is allowed; the outcome is then dropped.
    if (callback_) callback_(isSuccess, message);
}

} // namespace quelt
