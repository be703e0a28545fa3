#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

class LobbyScreenV2;
class Nav2Screen;

// What developers can type in the lobby. It stands there for everybody, because it also cleans up old saved
// games.
class LobbyConsole : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<LobbyScreenV2> _lobby;

    // "on" or "off"; "off" hides what only developers see, from the next start on.
    void DebugSwitcher(const std::string& state);
    void StartDraft(const std::string& draftId);
    void ShowVersion();
    // Games in which the computer shows what it thinks.
    void StartNewRandom30Debug();
    void StartRandom30Debug(const std::string& movesToTakeBack);
    // A usual game against the computer, always with the same luck.
    void Start2();
    void ResetCampaign();
    // Without an address the server stays.
    void GoToTestLogin(const std::string& address);
    void SetFrameRate(const std::string& rate);
    void SetAvatar(const std::string& name);
    void SetPlaymat(const std::string& name);
    void ToggleDevEnv(bool isDevelopment);
    void ClearBundles();

protected:
    void OnStart() override;

private:
    void UpdateDebugObjectsState();
};

} // namespace quelt
