#pragma once

#include "client/OnlineGameType.h"
#include "platform/core/scene/Component.h"

#include <optional>

namespace quelt {

class InfoPopupV2;
class WwwCall;

// Where a new game against whoever waits as well is begun: at once, or one in which a move may take days.
class PlayOnlineNewGameManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr const char* Screen = "StartWsGame";
    static void Open();

    // Only its path is used.
    platform::Handle<WwwCall> joinAsyncCall;
    // Explains the two speeds.
    platform::Handle<platform::Object> infoPopup;

    void BeginnerGameStart(int deck);
    void ThistleGameStart();
    void ConstructedClick(bool isRealtime);
    void Random30Click(bool isRealtime);
    void GloamDraftClick(bool isRealtime);
    void ToggleInfoPopup();

private:
    void Join(OnlineGameType gameType, bool isRealtime) const;
    // Without a deck the game server deals one.
    static void JoinToQueue(const std::string& endpoint, std::optional<int> deck, OnlineGameType gameType);
};

} // namespace quelt
