#pragma once

#include "online/arena/IArenaRequestNav.h"
#include "online/arena/IArenaRequestNetwork.h"
#include "online/arena/IArenaRequestScreenView.h"
#include "platform/core/scene/Handle.h"

#include <memory>

namespace quelt {

// Offers the one thing that the game server lets the player do next. What is his already, such as a running
// game, opens by itself, but only once: whoever comes back from it is asked, else he would never get away.
// Lives as long as the screen.
class ArenaRequestScreenController {
public:
    // What has been opened last. Outlives the screen.
    using Memory = std::shared_ptr<std::string>;

    // Asks the server, too.
    void SetUp(platform::Handle<IArenaRequestScreenView> view, std::shared_ptr<IArenaRequestNav> nav,
               std::shared_ptr<IArenaRequestNetwork> network, Memory opened);

private:
    using Action = std::function<void()>;

    void RequestArena();
    void OnReceiveArenaModel(const ArenaModel& model);
    void OfferRetry();
    // `key` tells it from everything else that could be opened.
    void Open(const std::string& key, const std::string& question, const std::string& buttonText,
              const Action& open);
    void GetInQueue();
    void Show(const std::string& buttonText, const std::string& deckButtonText, bool hasDeckButton);
    void ShowLoading();
    void ButtonClicked();
    void ChooseDeck();
    void StartRun();
    void RequestDeck(bool isReadOnly);
    void OpenDeck(const ArenaDeckResponse& response, bool isReadOnly);
    // As rich text; the arena is asked again afterwards.
    void Tell(const std::string& words);

    platform::Handle<IArenaRequestScreenView> view_;
    std::shared_ptr<IArenaRequestNav> nav_;
    std::shared_ptr<IArenaRequestNetwork> network_;
    Memory opened_;
    ArenaModel model_;
};

} // namespace quelt
