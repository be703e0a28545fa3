/*
 * Declares the screen that shows tournaments to the player. TournamentSelectionView takes the
 * calls of the controller and passes the data on to its pages; TournamentSelectionTilesPage turns
 * its share into tiles and a choice of type. The handles, pictures and counts are public because
 * the member tables fill them.
 */
#pragma once

#include "online/tournaments/ITournamentSelectionView.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"

namespace platform {
class Button;
class Dropdown;
class Label;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class RectPaginator;

// The pictures of tournaments in one state.
struct TournamentTileBackground : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TileViewStatus status = TileViewStatus::NotStarted;
    // Their name without the number that ends it.
    std::string pictures;
};

// Has no state of its own between two fillings apart from the locks: what it shows comes from the
// last Setup, and Clear takes it away.
class TournamentSelectionTilesPage : public platform::Component, public IScreenPage<TilesPageData> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Dropdown> tournamentsList;
    // Seen when there is something to choose.
    platform::Handle<platform::Object> typeChoice;
    // A TournamentTile.
    platform::Handle<platform::Object> tournamentTilePrefab;
    platform::Handle<RectPaginator> rectPaginator;
    platform::Handle<platform::Label> pageNumber, notice;
    // One for each state that has pictures. A state without one gives its tiles an empty picture
    // name.
    std::vector<TournamentTileBackground> tileBackgrounds;
    // How many pictures there are for each state.
    int figures = 1;

    // Expects a cleared page, as it adds a listener to the dropdown each time.
    void Setup(const TilesPageData& data) override;
    void Clear() override;

protected:
    // Connects the page number to the paginator before the first filling and ends with an empty
    // page.
    void OnWake() override;

private:
    // Gives a tile that already stands in the paginator's storage, but is not on a page yet.
    platform::Handle<platform::Object> CreateTournamentTile(const TileData& data) const;

    // Keys find no tiles of other pages.
    std::vector<platform::ControlLock> locks_;
};

// The tiles page is emptied rather than hidden while loading; only the loading page is switched on
// and off.
class TournamentSelectionView : public platform::Component, public ITournamentSelectionView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<TournamentSelectionTilesPage> tilesScreenPage;
    platform::Handle<LoadingScreenPage> loadingScreenPage;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<platform::Button> updateButton;

    void Setup(const TournamentSelectionScreenData& screen, const LoadingScreenPageData& page) override;
    void Setup(const TournamentSelectionScreenData& screen, const TilesPageData& page) override;
    // Also the answer to a failure when no types are known, so that the update button still works.
    void Setup(const TournamentSelectionScreenData& screen) override;
    void ShowInfoPopup(PopupMessage message) override;
};

} // namespace quelt
