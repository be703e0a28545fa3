#include "online/MatchOnItsWay.h"

#include "gamecontrol/IOnlineBoard.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

bool OnlineMatch::MayBe(const OnlineMatch& other) const {
    return (GameId && GameId == other.GameId) || (DraftId && DraftId == other.DraftId);
}

bool OnlineMatch::IsOnBoard() const {
    const platform::Handle<IOnlineBoard> game = platform::Find<IOnlineBoard>();
    if (game && GameId && game->GetGameId() == std::to_string(*GameId)) return true;
    const platform::Handle<DraftStartPoint> draft = platform::Find<DraftStartPoint>();
    return draft && DraftId && draft->DraftId() == *DraftId;
}

bool MatchOnItsWay::Is(const OnlineMatch& match) {
    return IsAny() && match_.MayBe(match);
}

bool MatchOnItsWay::IsAny() {
    const Nav2Manager& screens = *Nav2Manager::Instance();
    const Nav2Manager::NavItem& top = screens.TopItem();
    const bool hasArrived = top.ScreenType == Nav2ScreenType::Level && top.Scene;
    return push_ == screens.Pushes() && !hasArrived;
}

void MatchOnItsWay::Lead(const OnlineMatch& match, const std::function<void()>& push) {
    push();
    match_ = match;
    push_ = Nav2Manager::Instance()->Pushes();
}

} // namespace quelt
