#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/FriendsListController.h"

namespace quelt {

class FriendsListNet;
class FriendsListView;

class FriendsListStart : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<FriendsListView> view;
    platform::Handle<FriendsListNet> net;

    // A friend who is to be challenged stands in QueltPlayerPrefs::ChallengeOppName afterwards.
    static void Open();
    void StartScreen();

private:
    FriendsListController controller_;
};

} // namespace quelt
