#pragma once

#include "platform/core/scene/Component.h"
#include "screens/social/LeaderboardsScreenController.h"

namespace quelt {

class LeaderboardsNetController;
class LeaderboardsScreenView;

class LeaderboardsScreenStart : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<LeaderboardsScreenView> view;
    platform::Handle<LeaderboardsNetController> net;

    static void Open(LeaderboardType type);
    // For a scene that nobody has opened with a type.
    void EditorStart() { StartScreen(LeaderboardType::Monthly); }

private:
    void StartScreen(LeaderboardType type);

    LeaderboardsScreenController controller_;
};

} // namespace quelt
