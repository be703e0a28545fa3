#pragma once

#include "client/OnlineGameType.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

// All that the arena's screen shows at one time.
struct ArenaRequestScreenViewModel {
    // Something is on its way: all stays as it is, and no button does anything.
    bool IsLoading = false;
    // Plain text.
    std::string Message;
    std::string ButtonText;
    // Chooses the picture on the main button. None while the arena is not known.
    OnlineGameType ArenaFormat = OnlineGameType::none;
    // Missing when it cannot be clicked.
    std::function<void()> ButtonClickHandler;
    std::function<void()> DeckClickHandler;
    std::string DeckButtonText;
    bool ShowDeckButton = false;
    // "gold" and "randomFoil".
    std::vector<std::string> Prizes;
    // As players read them.
    std::vector<std::string> Expansions;
    int PlayerTotalWins = 0, PlayerCurrentRun = 0, PlayerLongestStreak = 0;
};

// What the arena's screen can show.
class IArenaRequestScreenView {
public:
    using Action = std::function<void()>;

    virtual ~IArenaRequestScreenView() = default;
    virtual void Setup(const ArenaRequestScreenViewModel& model) = 0;
    // Rich text. Its button leads so many screens back; 0 opens the arena anew.
    virtual void ShowInfoBox(const std::string& text, int screensToPop) = 0;
    // Rich text. Without an action there is no button to cancel.
    virtual void ShowNavigatePopup(const std::string& description, const std::string& buttonText,
                                   Action navigate, Action cancel) = 0;
};

} // namespace quelt
