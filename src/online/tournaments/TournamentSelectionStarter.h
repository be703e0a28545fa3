/*
 * Declares the component that owns the controller of the tournament list and has the scene objects
 * that it works with.
 */
#pragma once

#include "online/tournaments/TournamentSelectionController.h"
#include "platform/core/scene/Component.h"

#include <optional>

namespace quelt {

class TournamentSelectionNet;
class TournamentSelectionView;

// The way to the list of tournaments.
class TournamentSelectionStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<TournamentSelectionView> view;
    platform::Handle<TournamentSelectionNet> net;
    // For the countdowns.
    platform::Handle<Timer> timer;

    static void Open();
    void StartScreen();

private:
    // Empty until StartScreen, because the handles above are not filled yet when the component is
    // constructed. Callbacks hold the controller's address, so it must stay in this place.
    std::optional<TournamentSelectionController> controller_;
};

} // namespace quelt
