#pragma once

#include "client/OnlineGameType.h"
#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class InputField;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class WwwCall;

// Where another player is challenged by his name, to a game in which a move may take days.
class ChallengeManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static void Open();

    platform::Handle<platform::InputField> oppNameInput;
    // Seen while there is no name.
    platform::Handle<platform::Object> inputHighlight;
    // Only its path is used.
    platform::Handle<WwwCall> startChallengeCall;
    platform::Handle<InfoPopupV2> infoPopup;

    void StartBeginner() { Start(OnlineGameType::Thistle); }
    void StartConstructed() { Start(OnlineGameType::Constructed); }
    void StartRandom30() { Start(OnlineGameType::Random30); }
    void StartDraft() { Start(OnlineGameType::GloamDraft); }
    void AddFriend();
    // Whoever is chosen there has his name filled in here.
    void OpenFriendList();
    // Tells so, and leaves. Nothing uses it today: who has sent a challenge is back at once.
    void ChallengeRequestSent();

protected:
    void OnStart() override;

private:
    std::string OppName() const;
    // Tells the player when it is missing.
    bool IsOppNameValid();
    void Start(OnlineGameType gameType);
};

} // namespace quelt
