#pragma once

#include "foundation/DateTime.h"
#include "shell/popups/PopupMessage.h"
#include "shell/widgets/LoadingScreenPage.h"

#include <functional>
#include <string>
#include <vector>

namespace quelt {

struct TournamentSelectionScreenData {
    bool IsUpdateButtonInteractable = false;
    std::function<void()> OnUpdateButtonClick;
};

enum class TileViewStatus : int { NotStarted, Running, Ended };
zub::EnumNames NamesOf(TileViewStatus);

struct TileData {
    // With the day on which it starts.
    std::string Name;
    TileViewStatus Status = TileViewStatus::NotStarted;
    std::function<void()> OnClick;
    // UTC.
    zub::DateTime StartDate;
    // Has an action run at every tick of the screen's timer, as long as these tiles are shown.
    std::function<void(std::function<void()>)> SubscribeOnTimerAction;
    std::string Format;
    // Chooses the figure in its picture.
    int TournamentId = 0;
};

struct TilesPageData {
    std::string SelectedTournamentType;
    std::vector<std::string> TournamentTypes;
    std::function<void(const std::string& type)> OnTournamentSelected;
    std::vector<TileData> Tiles;
    // Stands in the place of tiles.
    std::string Notice;
};

// What the list of tournaments can show: one page at a time, or none.
class ITournamentSelectionView {
public:
    virtual ~ITournamentSelectionView() = default;
    virtual void Setup(const TournamentSelectionScreenData& screen, const LoadingScreenPageData& page) = 0;
    virtual void Setup(const TournamentSelectionScreenData& screen, const TilesPageData& page) = 0;
    virtual void Setup(const TournamentSelectionScreenData& screen) = 0;
    // Rich text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
};

} // namespace quelt
