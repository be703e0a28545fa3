/*
 * Carries out the lobby's developer commands. The operations check what was typed, if anything,
 * and pass the work on: to DebugGames and GameStarter for games, to LoginInfo for the profile and
 * session, and to stored settings for frame rate, servers and debug display. A number that cannot
 * be parsed or a name that is not listed changes nothing; some commands then log a warning and
 * others stay silent. OnStart gives the debug setting a first value and then applies it.
 */
#include "devtools/console/LobbyConsole.h"

#include "campaign/core/CampaignState.h"
#include "cards/CardDatabaseV2.h"
#include "cards/ItemRepository.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "client/QueltPlayerPrefs.h"
#include "client/ZubVersionNumber.h"
#include "devtools/console/DebugGames.h"
#include "devtools/console/DefaultConsoleCommands.h"
#include "devtools/overlay/QueltOverlayView.h"
#include "engine/QueltConfig.h"
#include "foundation/Configuration.h"
#include "foundation/Logging.h"
#include "foundation/Prefs.h"
#include "foundation/Text.h"
#include "gamecontrol/GameStarter.h"
#include "gamecontrol/saves/AiDecks.h"
#include "gamecontrol/saves/SaveGameRepository.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/BundleDownloads.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/SceneManager.h"
#include "screens/lobby/LobbyScreenV2.h"
#include "shell/device/PlatformSpecificObject.h"
#include "shell/nav/Nav2Screen.h"

#include <algorithm>
#include <span>

namespace quelt {

using platform::Operation;
using platform::Required;
using zub::Field;
using zub::ZubLogger;
using This = LobbyConsole;

namespace {

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::_lobby>("_lobby")),
    Operation<&This::DebugSwitcher>("DebugSwitcher"),
    Operation<&This::StartDraft>("StartDraft"),
    Operation<&This::ShowVersion>("ShowVersion"),
    Operation<&This::StartNewRandom30Debug>("StartNewRandom30Debug"),
    Operation<&This::StartRandom30Debug>("StartRandom30Debug"),
    Operation<&This::Start2>("Start2"),
    Operation<&This::ResetCampaign>("ResetCampaign"),
    Operation<&This::GoToTestLogin>("GoToTestLogin"),
    Operation<&This::SetFrameRate>("SetFrameRate"),
    Operation<&This::SetAvatar>("SetAvatar"),
    Operation<&This::SetPlaymat>("SetPlaymat"),
    Operation<&This::ToggleDevEnv>("ToggleDevEnv"),
    Operation<&This::ClearBundles>("ClearBundles"),
};

constexpr const char* campaign = "IntermediateCampaign";

constexpr std::string_view avatars[] = {
    "Murderous Necromancer", "Succubus",    "Angel of Death", "High King",
    "Angel of Mercy",        "Gold Dragon", "Memory Spirit",  "Keeper of Secrets",
    "Blue Dragon",           "Gorm",        "Jungle Queen",   "Bellowing Minotaur",
};
constexpr std::string_view playmats[] = {
    "good1", "good2", "desert1",     "evil1",      "evil2",   "jungle1",    "jungle3",
    "snow2", "snow3", "DesertSands", "PackedSnow", "BedRock", "GreenField",
};

// Made on first use, so it does not depend on the order in which files set up their globals.
zub::PrefString& debugInfo() {
    static zub::PrefString state("DebugInfo");
    return state;
}

// One of these, in the profile on this device. The server does not hear of it.
void choose(std::string_view kind, std::span<const std::string_view> names, const std::string& name,
            std::optional<std::string> UserProfile::*part) {
    // The match is exact, including case: "succubus" is refused and the list of names is logged.
    if (std::ranges::find(names, name) == names.end()) {
        std::string all;
        for (const std::string_view one : names) all.append(all.empty() ? "" : ", ").append(one);
        return ZubLogger::LogWarning("Possible " + std::string(kind) + " names: " + all);
    }
    if (!LoginInfo::IsSignedIn()) return ZubLogger::LogWarning("Not logged in");
    // The whole profile is copied, the one member that part points to is replaced, and the copy is
    // put back; the other members stay as they were.
    UserProfile profile = LoginInfo::Instance()->Profile();
    profile.*part = name;
    LoginInfo::Instance()->SetProfile(std::move(profile));
}

void startWithFixedLuck() {
    using namespace QueltServerCore;
    OrvelXmlLoader loader;
    const DeckCardsRepository cards(std::make_shared<CardDatabaseV2>(loader), "", false);
    ItemRepository foils(ItemRepository::FoilCategory);
    const AiDecks decks =
        AiDecks::Random(cards, 30, [&](const std::string& id) { return foils.ItemQuantity(id) > 0; });
    LocalGame::Players players =
        LocalGame::AgainstAi(GameStarter::LocalPlayer(), decks.Player, decks.Computer);
    // Fixed as well, so that the same side begins each time.
    players.front().IsFirst = true;
    // The fixed seed covers the game from here on. The decks were drawn above without it.
    GameStarter::StartAi(zub::ZubRandom(1234), players, {}, AiGameType::Random30);
}

} // namespace

const zub::MemberTable This::Members{"LobbyConsole", &Component::Members, members};

void This::OnStart() {
    // Must come before the update below, which takes a missing value for "on".
    if (!debugInfo().HasKey()) debugInfo().SetStringValue("off");
    UpdateDebugObjectsState();
    SaveGameRepository::ValidateStates();
}

void This::UpdateDebugObjectsState() {
    // Only a development environment with the setting away from "on" gets past this; otherwise the
    // objects are left as they are.
    if (debugInfo().StringValue().value_or("on") == "on" || !QueltClientConfig::IsDevEnvironment.Value())
        return;
    for (const auto& object : platform::FindAll<PlatformSpecificObject>())
        if (object->Owner().Name() == "FpsCounter(Clone)") object->Owner().SetActive(false);
}

void This::DebugSwitcher(const std::string& state) {
    if (state.empty())
        return ZubLogger::Log("Correct command for debug switching is [debug on] or [debug off]");
    // " ON " is stored as "on". Any other word is stored too and works like "off".
    debugInfo().SetStringValue(zub::ToLower(zub::Trim(state)));
    UpdateDebugObjectsState();
}

void This::StartDraft(const std::string& draftId) {
    // A draft id that is no number is dropped without a message.
    if (const auto id = zub::TryParseInt(draftId)) DraftStartPoint::PushStartDraftScreen(*id);
}

void This::ShowVersion() {
    // As an error, so that it stands out.
    ZubLogger::LogError(zub::Format("App version: {0}, Core version: {1}",
                                    ZubVersionNumber::Instance().ToString(),
                                    QueltServerCore::QueltConfig::coreVersion));
}

void This::StartNewRandom30Debug() {
    DebugGames::StartNew(*screen);
}

void This::StartRandom30Debug(const std::string& movesToTakeBack) {
    const auto count = movesToTakeBack.empty() ? 0 : zub::TryParseInt(movesToTakeBack);
    // Tests whether there is a number, not its value: no argument counts as 0 and resumes the game
    // with all its moves, while "x" does nothing.
    if (count) DebugGames::Resume(*screen, *count);
}

void This::Start2() {
    // startWithFixedLuck is handed over as the action that goes with "No, start new"; it is not
    // called here.
    GameStarter::ResumeGameIfNeeded(_lobby->infoPopup, "No, start new", startWithFixedLuck);
}

void This::ResetCampaign() {
    QueltCampaignCore::CampaignStorage().DeleteSave(campaign);
}

void This::GoToTestLogin(const std::string& address) {
    // A temporary component will do, since SetServerUrl uses only shared objects. It also signs
    // out; without an address, server and session stay as they are before the sign-in page opens.
    if (!address.empty()) DefaultConsoleCommands().SetServerUrl(address);
    PlayOnlineScreenStarter::OpenSso(0);
}

void This::SetFrameRate(const std::string& rate) {
    const auto number = zub::TryParseInt(rate);
    if (!number) return ZubLogger::LogWarning("cannot parse '" + rate + "' to int");
    QueltPlayerPrefs::SaveFrameRate(*number);
    QueltPlayerPrefs::SetFrameRate(*number);
}

void This::SetAvatar(const std::string& name) {
    choose("avatar", avatars, name, &UserProfile::UserAvatar);
}

void This::SetPlaymat(const std::string& name) {
    choose("playmat", playmats, name, &UserProfile::UserPlaymat);
}

void This::ToggleDevEnv(bool isDevelopment) {
    // Checked before anything changes. Switching back to the normal servers needs no such address.
    if (isDevelopment && zub::Configuration::Value("game-server-dev").empty())
        return ZubLogger::LogWarning("No development server is set up (game-server-dev)");
    QueltClientConfig::IsDevEnvironment.SetValue(isDevelopment);
    // The overlay may be absent; the switch above and the sign-out below happen regardless.
    if (const auto overlay = platform::Find<QueltOverlayView>()) {
        overlay->UpdateConsoleSever(isDevelopment);
        isDevelopment ? overlay->ShowFPS() : overlay->HideFPS();
    }
    // The session belongs to the servers used until now, so it ends with them.
    LoginInfo::Instance()->RecordLogout();
}

void This::ClearBundles() {
    // Those in use stay readable until their screens go.
    platform::BundleDownloads::Shared().Clear();
    ZubLogger::Log("Bundle cache was cleared");
}

} // namespace quelt
