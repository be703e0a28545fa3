/*
 * Puts the queue screen in the place of others, lets its view load pictures, and only then has the
 * controller join the queue. The kind of game and the deck are captured by value, as the callbacks
 * may run after Open has returned.
 */
#include "online/queue/RealtimeQueueScreenStarter.h"

#include "online/queue/RealtimeQueueScreenView.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using This = RealtimeQueueScreenStarter;

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&This::_view>("_view"))};

}

const zub::MemberTable This::Members{"RealtimeQueueScreenStarter", &Component::Members, members};

void This::Open(OnlineGameType gameType, std::optional<int> deckId, int screensToPop) {
    Nav2Manager::Instance()->PopAndPushScreen("RealtimeQueueScreen", screensToPop,
                                              [gameType, deckId](Nav2Screen&) {
                                                  // Open is static, so the component is looked up, and
                                                  // only once the new screen has been pushed.
                                                  This& starter = *platform::Find<This>();
                                                  starter._view->PrepareAssets([&starter, gameType, deckId] {
                                                      starter.StartupController(gameType, deckId);
                                                  });
                                              });
}

void This::StartupController(OnlineGameType gameType, std::optional<int> deckId) {
    // A found game just closes this screen; both arguments go unused.
    controller_.SetUp(_view, gameType, deckId, [view = _view](int, bool) { view->Back(); });
}

} // namespace quelt
