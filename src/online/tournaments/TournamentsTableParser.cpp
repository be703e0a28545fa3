/*
 * Converts the parsed document of a tournament into view models: rows for the table, and pages for
 * the popup about its rounds. ParseRoundPopupData gathers the round pages, whose games come from
 * ParseGames, and puts the winner's page last. Click actions are closures that hold copied ids, so
 * they do not depend on the document staying alive. The logged-in user's name decides which row is
 * marked as their own and which games they can open.
 */
#include "online/tournaments/TournamentsTableParser.h"

#include "client/LoginInfo.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/PlayOnlineScreenStarter.h"

namespace quelt {

namespace {

using TournamentsTableParser::Game;

constexpr int nothing = -1;

// Missing while nobody has won.
std::optional<bool> hasWon(int player, int winner) {
    // With winner 1, player 1 gets true and player 2 false; with -1 both stay without a value.
    return winner == nothing ? std::nullopt : std::optional(winner == player);
}

// Only the two players of a game in progress may enter it; for others the entry gets no action.
bool mayBeOpened(const Game& game) {
    const std::string me = LoginInfo::Instance()->Username();
    return game.Status == Game::InProgress && (me == game.Player1 || me == game.Player2);
}

// A draft leads on to its game, also when it is over already.
void open(int draftId, int gameId) {
    if (draftId != nothing) return DraftStartPoint::PushStartDraftScreen(draftId);
    // When both ids are -1, a click does nothing.
    if (gameId != nothing) PlayOnlineScreenStarter::OpenOnlineGame(gameId, 0);
}

} // namespace

std::vector<TournamentTableEntryVM>
TournamentsTableParser::ParseTableEntries(const Root& document,
                                          const std::function<void(int)>& copyDeckAction) {
    std::vector<TournamentTableEntryVM> entries;
    for (const auto& player : document.PlayersData) {
        // The rank follows from the order in the document, as nothing is sorted here: the first
        // player has index 0 and rank "1".
        const int idx = static_cast<int>(entries.size());
        TournamentTableEntryVM entry;
        entry.Name = player.Name;
        entry.CurrentRank = std::to_string(idx + 1);
        entry.Points = std::to_string(player.Points);
        entry.GameWonAsFirstPlayer = std::to_string(player.GamesWonAsFirstPlayer);
        entry.ByesNumber = std::to_string(player.ByesNumber);
        entry.OpponentPoints = std::to_string(player.OpponentPoints);
        entry.SecondsLeft = std::to_string(player.SecondsLeftForGame);
        entry.Color = GetEntryColor(player.Name == document.WinnerUsername.value_or(""), idx);
        entry.IsMine = player.Name == LoginInfo::Instance()->Username();
        entry.OnCopyDeckClick = [copyDeckAction, id = player.ID] { copyDeckAction(id); };
        entries.push_back(std::move(entry));
    }
    return entries;
}

// The winner's colour goes before the striping. Otherwise rows alternate: index 0 is transparent,
// 1 bluish, 2 transparent again.
TournamentTableEntryColor TournamentsTableParser::GetEntryColor(bool isWinner, int idx) {
    if (isWinner) return TournamentTableEntryColor::Golden;
    return idx % 2 == 0 ? TournamentTableEntryColor::Transparent : TournamentTableEntryColor::Bluish;
}

RoundsPopupData TournamentsTableParser::ParseRoundPopupData(const Root& document) {
    RoundsPopupData data;
    data.Pages = ParseRoundInfoPages(document.RoundsData);
    // A missing name and an empty one both mean that there is no winner yet.
    if (!document.WinnerUsername.value_or("").empty()) data.Pages.push_back(ParseWinnerPage(document));
    // Must come after the winner's page is added: three rounds and a winner give 4 pages and start
    // at index 3. Without pages the index is -1.
    data.StartPageIdx = static_cast<int>(data.Pages.size()) - 1;
    return data;
}

std::vector<std::shared_ptr<const RoundInfoPopupPage>>
TournamentsTableParser::ParseRoundInfoPages(const std::vector<Round>& rounds) {
    std::vector<std::shared_ptr<const RoundInfoPopupPage>> pages;
    for (std::size_t i = 0; i < rounds.size(); ++i) {
        // Skipped rounds still count for the number in the header: if the second of three has no
        // games, the pages are "Round 1" and "Round 3".
        if (rounds[i].Games.empty()) continue;
        auto page = std::make_shared<RoundInfoPage>();
        page->Header = "Round " + std::to_string(i + 1);
        page->AdditionalHeader = rounds[i].RoundType;
        page->IsEnded = rounds[i].IsEnded;
        page->Games = ParseGames(rounds[i].Games);
        pages.push_back(std::move(page));
    }
    return pages;
}

std::shared_ptr<const RoundInfoPopupPage> TournamentsTableParser::ParseWinnerPage(const Root& document) {
    auto page = std::make_shared<WinnerRoundPopupPage>();
    page->Header = "Winner";
    page->WinnerUsername = document.WinnerUsername.value_or("");
    // The default stands in only for an absent avatar; an empty string would be passed on as it
    // is.
    page->WinnerAvatar = document.WinnerAvatar.value_or(DefaultAvatar);
    return page;
}

std::vector<TournamentGameVM> TournamentsTableParser::ParseGames(const std::vector<Game>& games) {
    std::vector<TournamentGameVM> all;
    for (const Game& game : games) {
        TournamentGameVM model;
        model.Player1 = {game.Player1, hasWon(1, game.Winner)};
        model.Player2 = {game.Player2, hasWon(2, game.Winner)};
        // Games that are neither open to this user nor a bye keep the default status and have no
        // click action.
        if (mayBeOpened(game)) {
            model.GameStatus = "Play";
            model.OnClick = [draft = game.DraftId, id = game.GameId] { open(draft, id); };
        } else if (game.Status == Game::Bye) {
            model.GameStatus = Game::Bye;
        }
        all.push_back(std::move(model));
    }
    return all;
}

} // namespace quelt
