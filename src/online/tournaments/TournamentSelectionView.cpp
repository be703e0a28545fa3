/*
 * Shows the list of tournaments as pages of tiles, with a choice of type, a loading page and an
 * update button. The controller calls one of the Setup overloads of the view; the two with a page
 * first run the plain one, which empties both pages, and then fill their own. The tiles page makes
 * a tile object for each TileData and leaves it to the paginator to spread them. A choice in the
 * dropdown goes back to the controller through the action in the page data.
 */
#include "online/tournaments/TournamentSelectionView.h"

#include "foundation/Format.h"
#include "online/tournaments/TournamentTile.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/Label.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/widgets/RectPaginator.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

namespace quelt {

using platform::Handle;
using platform::Required;
using zub::Field;

namespace {

using Page = TournamentSelectionTilesPage;
using View = TournamentSelectionView;

const zub::Member backgroundMembers[] = {Field<&TournamentTileBackground::status>("status"),
                                         Field<&TournamentTileBackground::pictures>("pictures")};
const zub::Member pageMembers[] = {
    Required(Field<&Page::tournamentsList>("tournamentsList")),
    Required(Field<&Page::typeChoice>("typeChoice")),
    Required(Field<&Page::tournamentTilePrefab>("tournamentTilePrefab")),
    Required(Field<&Page::rectPaginator>("rectPaginator")),
    Required(Field<&Page::pageNumber>("pageNumber")),
    Required(Field<&Page::notice>("notice")),
    Field<&Page::tileBackgrounds>("tileBackgrounds"),
    Field<&Page::figures>("figures"),
};
const zub::Member viewMembers[] = {
    Required(Field<&View::tilesScreenPage>("tilesScreenPage")),
    Required(Field<&View::loadingScreenPage>("loadingScreenPage")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::updateButton>("updateButton")),
};

} // namespace

zub::EnumNames NamesOf(TileViewStatus) {
    using enum TileViewStatus;
    static constexpr zub::EnumName names[] = {
        {"NotStarted", int(NotStarted)}, {"Running", int(Running)}, {"Ended", int(Ended)}};
    return names;
}

const zub::MemberTable TournamentTileBackground::Members{"TournamentTileBackground", nullptr,
                                                         backgroundMembers};
const zub::MemberTable Page::Members{"TournamentSelectionTilesPage", &Component::Members, pageMembers};
const zub::MemberTable View::Members{"TournamentSelectionView", &Component::Members, viewMembers};

void Page::OnWake() {
    rectPaginator->PageChanged.Add(*this, [this](int page, int count) {
        // Page 2 of 3 reads "2 / 3"; a single page gets no number.
        pageNumber->SetText(count > 1 ? zub::Format("{0} / {1}", page, count) : "");
    });
    // Tiles before and behind the current page still exist in these two storages. The locks are
    // kept in locks_, as long as this page lives.
    for (const auto& outOfSight : {rectPaginator->prevElementsStorage, rectPaginator->nextElementsStorage})
        locks_.push_back(outOfSight->Need<platform::CanvasGroup>().Lock());
    Clear();
}

void Page::Clear() {
    // Setup adds a listener without removing the one before, so it relies on this call. Otherwise
    // one choice would start a request for each earlier Setup.
    tournamentsList->OnValueChanged.RemoveAll();
    tournamentsList->SetOptions({});
    typeChoice->SetActive(false);
    rectPaginator->ClearPaginator();
    pageNumber->SetText("");
    notice->SetText("");
}

void Page::Setup(const TilesPageData& data) {
    typeChoice->SetActive(data.TournamentTypes.size() > 1);
    tournamentsList->SetOptions(data.TournamentTypes);
    const auto selected = std::ranges::find(data.TournamentTypes, data.SelectedTournamentType);
    // Set quietly and before the listener is added, since showing the current type must not count
    // as a choice and load it again. With Daily and Weekly, a selected Weekly gives index 1.
    tournamentsList->SetValueQuietly(static_cast<int>(selected - data.TournamentTypes.begin()));
    tournamentsList->OnValueChanged.Add(*this, [this, choose = data.OnTournamentSelected](int index) {
        choose(tournamentsList->Options()[static_cast<std::size_t>(index)]);
    });
    std::vector<Handle<platform::Object>> tiles;
    for (const TileData& tile : data.Tiles) tiles.push_back(CreateTournamentTile(tile));
    // Called even without tiles; the notice then says why the page is empty.
    rectPaginator->FillPaginator(tiles);
    notice->SetText(data.Notice);
}

Handle<platform::Object> Page::CreateTournamentTile(const TileData& data) const {
    const Handle<platform::Object> tile =
        platform::Copy(tournamentTilePrefab, rectPaginator->nextElementsStorage);
    tile->SetName(data.Name);
    // The id decides the picture, so a tournament keeps it at each load. With 5 figures, id 17
    // gives 2 and id -7 gives 2 as well, through abs. The numbers run from 0 to figures - 1, and
    // figures must not be 0.
    const int figure = std::abs(data.TournamentId % figures);
    std::string picture;
    // The number is put behind the name for the tile's state: "run" and 2 give "run2". Without a
    // background for that state the name stays empty; of two for the same state the later one
    // counts.
    for (const TournamentTileBackground& background : tileBackgrounds)
        if (background.status == data.Status) picture = background.pictures + std::to_string(figure);
    tile->Need<TournamentTile>().Setup(data, picture);
    return tile;
}

void View::Setup(const TournamentSelectionScreenData& screen, const LoadingScreenPageData& page) {
    // Has to come first, as it clears and hides the loading page that the next lines fill and
    // show.
    Setup(screen);
    loadingScreenPage->Setup(page);
    loadingScreenPage->Owner().SetActive(true);
}

void View::Setup(const TournamentSelectionScreenData& screen, const TilesPageData& page) {
    Setup(screen);
    tilesScreenPage->Setup(page);
}

// The common start of the other two overloads. Used alone, it leaves a screen with no tiles and no
// loading page, on which the update button is set up as the screen data tells.
void View::Setup(const TournamentSelectionScreenData& screen) {
    tilesScreenPage->Clear();
    loadingScreenPage->Clear();
    loadingScreenPage->Owner().SetActive(false);
    updateButton->SetInteractable(screen.IsUpdateButtonInteractable);
    FlexEvents::SetAction(updateButton->OnClick, screen.OnUpdateButtonClick);
}

void View::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

} // namespace quelt
