/*
 * Shows the rounds of a tournament one page at a time, each with its games or with the winner.
 * Open keeps the pages and turns to the first one to show; TurnTo sets up both neighbour buttons,
 * whose clicks come back to TurnTo, and then Show fills the page. Games go into rows that are
 * reused from page to page, so an entry's Setup has to set everything it shows. Opening again with
 * a page of the same header counts as a renewal and leaves the scroll position alone.
 */
#include "online/tournaments/RoundsInfoPopup.h"

#include "foundation/Errors.h"
#include "online/tournaments/RenewedRows.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using Entry = TournamentGameEntry;
using Popup = RoundsInfoPopup;

constexpr platform::Color openName{0.97f, 0.94f, 0.87f, 1}, lostName{0.55f, 0.61f, 0.78f, 1};

const zub::Member entryMembers[] = {
    Required(Field<&Entry::button>("button")),
    Required(Field<&Entry::player1>("player1")),
    Required(Field<&Entry::player2>("player2")),
    Required(Field<&Entry::gameStatusText>("gameStatusText")),
    Required(Field<&Entry::player1Background>("player1Background")),
    Required(Field<&Entry::player2Background>("player2Background")),
    Required(Field<&Entry::p1wonImage>("p1wonImage")),
    Required(Field<&Entry::p2wonImage>("p2wonImage")),
    Required(Field<&Entry::versusImage>("versusImage")),
};
const zub::Member popupMembers[] = {
    Required(Field<&Popup::header>("header")),
    Required(Field<&Popup::additionalInfo>("additionalInfo")),
    Required(Field<&Popup::nextButton>("nextButton")),
    Required(Field<&Popup::previousButton>("previousButton")),
    Required(Field<&Popup::closeButton>("closeButton")),
    Required(Field<&Popup::gamesScroller>("gamesScroller")),
    Required(Field<&Popup::gameEntry>("gameEntry")),
    Required(Field<&Popup::winnerPageRoot>("winnerPageRoot")),
    Required(Field<&Popup::winnerAvatar>("winnerAvatar")),
    Required(Field<&Popup::winnerText>("winnerText")),
    platform::Operation<&Popup::Close>("Close"),
};

} // namespace

const zub::MemberTable Entry::Members{"TournamentGameEntry", &Component::Members, entryMembers};
const zub::MemberTable Popup::Members{"RoundsInfoPopup", &Component::Members, popupMembers};

void Entry::Setup(const TournamentGameVM& game) {
    // A game has an action only if it is the player's own and runs. Its status then stands on the
    // button, and for all others in the plain text.
    const bool isOwn = static_cast<bool>(game.OnClick);
    button->Owner().SetActive(isOwn);
    button->SetText(game.GameStatus);
    FlexEvents::SetAction(button->OnClick, game.OnClick);
    gameStatusText->SetText(isOwn ? "" : game.GameStatus);
    versusImage->SetActive(game.GameStatus.empty());
    ShowPlayer(game.Player1, isOwn, *player1, *player1Background, *p1wonImage);
    ShowPlayer(game.Player2, isOwn, *player2, *player2Background, *p2wonImage);
}

void Entry::ShowPlayer(const TournamentGameVM::Player& player, bool isOwnGame, platform::TextMesh& name,
                       platform::Panel& ground, platform::Object& wonImage) {
    // Who is alone in a round has an opponent without a name, whose ground is hidden.
    ground.Owner().SetActive(!player.Nickname.empty());
    name.SetText(platform::RichText::Escape(player.Nickname));
    // An empty optional equals neither true nor false, so an undecided player keeps the open
    // colour.
    name.SetColor(player.IsWinner == false ? lostName : openName);
    // The first test asks whether there is a result at all, not who won. No value gives
    // "pairing.own" or "pairing", true gives "pairing.won", and false gives "pairing.lost" even in
    // the player's own game.
    ground.SetLook(!player.IsWinner   ? isOwnGame ? "pairing.own" : "pairing"
                   : *player.IsWinner ? "pairing.won"
                                      : "pairing.lost");
    wonImage.SetActive(player.IsWinner == true);
}

void Popup::Open(const RoundsPopupData& data, std::function<void()> onClose) {
    // The copy shares ownership of the pages, so the buttons can still turn to them when the
    // caller's data is gone.
    pages = data.Pages;
    onClose_ = std::move(onClose);
    Owner().SetActive(true);
    closeButton->Owner().SetActive(true);
    // Without pages the index is -1, on which TurnTo throws, so Open needs at least one page.
    TurnTo(data.StartPageIdx);
}

void Popup::Close() {
    Owner().SetActive(false);
    closeButton->Owner().SetActive(false);
    // The action is taken out before it runs. A second Close then does nothing, and an action that
    // opens the popup again doesn't lose the new onClose_.
    if (const auto act = std::exchange(onClose_, {})) act();
}

void Popup::TurnTo(int pageIdx) {
    if (pageIdx < 0 || pageIdx >= static_cast<int>(pages.size()))
        throw zub::ArgumentError("There is no page " + std::to_string(pageIdx));
    // Neighbours may lie outside the range, and OfferPage hides their buttons. With three pages
    // and index 0, the previous button would lead to -1 and goes, while the next one reads "Round
    // 2".
    OfferPage(*previousButton, pageIdx - 1);
    OfferPage(*nextButton, pageIdx + 1);
    Show(*pages[static_cast<std::size_t>(pageIdx)]);
}

void Popup::OfferPage(platform::Button& button, int pageIdx) {
    const bool isThere = pageIdx >= 0 && pageIdx < static_cast<int>(pages.size());
    button.Owner().SetActive(isThere);
    if (!isThere) return;
    const auto& page = pages[static_cast<std::size_t>(pageIdx)];
    const bool isWinner = dynamic_cast<const WinnerRoundPopupPage*>(page.get()) != nullptr;
    // The number comes from the place in the list and not from the page, so the rounds have to be
    // in order from the first.
    button.SetText(isWinner ? "Winner" : "Round " + std::to_string(pageIdx + 1));
    FlexEvents::SetAction(button.OnClick, [this, pageIdx] { TurnTo(pageIdx); });
}

void Popup::Show(const RoundInfoPopupPage& page) {
    // Has to be read before the header is overwritten. Pages are told apart by their headers
    // alone, so two with the same one would count as one page.
    const bool isSeenAlready = header->Text() == page.Header;
    header->SetText(page.Header);
    additionalInfo->SetText(page.AdditionalHeader);
    const auto* winner = dynamic_cast<const WinnerRoundPopupPage*>(&page);
    winnerPageRoot->SetActive(winner != nullptr);
    gamesScroller->Owner().SetActive(winner == nullptr);
    if (winner) {
        winnerText->SetText(platform::RichText::Escape(winner->WinnerUsername));
        ImageCacheExtensions::SetPicture(
            *winnerAvatar,
            platform::Textures::Find(std::string(BundleHelper::AVATARS_BUNDLE) + "/" + winner->WinnerAvatar));
    } else {
        // A page that is neither a winner's nor a round's makes this cast throw std::bad_cast.
        ShowGames(dynamic_cast<const RoundInfoPage&>(page), isSeenAlready);
    }
}

// The player's own game comes into sight. After that the games stay where he leaves them.
void Popup::ShowGames(const RoundInfoPage& page, bool isSeenAlready) {
    // Gives exactly as many rows as there are games, so one index serves both below.
    const auto entries = RenewedRows(gamesScroller->Content, gameEntry, page.Games.size());
    platform::Handle<platform::Object> ownGame;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const TournamentGameVM& game = page.Games[i];
        entries[i]->SetName(game.Player1.Nickname);
        entries[i]->Need<TournamentGameEntry>().Setup(game);
        // If several games can be clicked, the last one is brought into sight.
        if (game.OnClick) ownGame = entries[i];
    }
    if (isSeenAlready) return;
    gamesScroller->SetVerticalPosition(1);
    if (!ownGame) return;
    // Rows that have just been copied must be laid out first, or Show would go by places that are
    // out of date.
    platform::Layout::Update(gamesScroller->Owner());
    gamesScroller->Show(*ownGame);
}

} // namespace quelt
