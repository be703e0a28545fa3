#pragma once

#include "client/OnlineGameType.h"
#include "platform/core/scene/Component.h"

#include <nlohmann/json_fwd.hpp>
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

    // Only the paths of these two are used, the second one by nobody today: RtQueueMan waits for games that
    // begin at once.
    platform::Handle<WwwCall> joinAsyncCall, joinRealtimeCall;
    // Explains the two speeds.
    platform::Handle<platform::Object> infoPopup;

    void BeginnerGameStart(int deck);
    void ThistleGameStart();
    void ConstructedClick(bool isRealtime);
    void Random30Click(bool isRealtime);
    void GloamDraftClick(bool isRealtime);
    void ToggleInfoPopup();

    // Asks for a place in a queue, and leaves. Without a deck the game server deals one.
    void JoinToQueue(std::optional<int> deck, OnlineGameType gameType, bool isRealtime) const;
    // Notes such an answer, and leaves. Nothing uses it today.
    void JoinedToQueue(const nlohmann::ordered_json& reply) const;

private:
    void Join(OnlineGameType gameType, bool isRealtime) const;
};

} // namespace quelt
