#pragma once

#include "online/tournaments/ITournamentSelectionNet.h"
#include "online/tournaments/ITournamentSelectionView.h"
#include "platform/core/scene/Handle.h"

#include <utility>

namespace quelt {

class Timer;

// The list of tournaments, type by type. Only the answer to the last request counts.
class TournamentSelectionController {
public:
    TournamentSelectionController(platform::Handle<ITournamentSelectionView> view,
                                  platform::Handle<ITournamentSelectionNet> net,
                                  platform::Handle<Timer> timer)
        : view(std::move(view)), net(std::move(net)), timer(std::move(timer)) {}

    void UpdateScreen();

private:
    using Lobby = Screens::TournamentSelection::Net::JsonTournamentsSelection_Root;
    using Tournament = Screens::TournamentSelection::Net::TournamentJson;

    void FetchLobby();
    void ShowLobby(const Lobby& document);
    void ShowType(const std::string& type);
    void ShowTournaments(const std::vector<Tournament>& tournaments);
    TileData TileOf(const Tournament& tournament, TileViewStatus status);
    TournamentSelectionScreenData ReadyScreen();
    // A page without tiles, on which another type can be chosen.
    TilesPageData PageOfTypes();
    void OnRequestError(const std::string& error, std::function<void()> tryAgain);
    // Begins a request. The action tells whether it is still the last one.
    std::function<bool()> NextRequest();

    platform::Handle<ITournamentSelectionView> view;
    platform::Handle<ITournamentSelectionNet> net;
    platform::Handle<Timer> timer;

    std::string baseUrl_;
    // The types, and where their lists are.
    std::vector<std::pair<std::string, std::string>> types_;
    std::string type_;
    std::vector<std::function<void()>> onTick_;
    int requests_ = 0;
};

} // namespace quelt
