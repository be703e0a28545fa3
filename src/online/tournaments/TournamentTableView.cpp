/*
 * Shows the tournament table from the models it is given, along with its popups and the fade while
 * loading. Setup takes each model: a loading one merely starts FadeOut, which locks the controls
 * and keeps the old content, and the next finished one ends the fade, frees the controls and fills
 * everything anew. What the buttons do comes from the model. Standings and rounds share one place,
 * so Setup and OpenRoundsInfoPopup hide the standings while the rounds are open.
 */
#include "online/tournaments/TournamentTableView.h"

#include "online/tournaments/RenewedRows.h"
#include "online/tournaments/RoundsInfoPopup.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Input.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/anim/ZubSound.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

using Row = TournamentTableEntryView;
using View = TournamentTableView;

const zub::Member colorMembers[] = {Field<&TournamentEntryColor::entry>("entry"),
                                    Field<&TournamentEntryColor::color>("color")};
const zub::Member rowMembers[] = {
    Required(Field<&Row::nameTxt>("nameTxt")),
    Required(Field<&Row::currentRankTxt>("currentRankTxt")),
    Required(Field<&Row::pointsTxt>("pointsTxt")),
    Required(Field<&Row::gameWonTxt>("gameWonTxt")),
    Required(Field<&Row::byesNumberTxt>("byesNumberTxt")),
    Required(Field<&Row::opponentPointsTxt>("opponentPointsTxt")),
    Required(Field<&Row::secondsLeftTxt>("secondsLeftTxt")),
    Required(Field<&Row::copyDeckButton>("copyDeckButton")),
    Required(Field<&Row::background>("background")),
    Field<&Row::colors>("colors"),
    Field<&Row::ownColor>("ownColor"),
    Field<&Row::otherColor>("otherColor"),
};
const zub::Member infoMembers[] = {Required(Field<&TournamentInfoPopup::infoText>("infoText")),
                                   platform::Operation<&TournamentInfoPopup::Close>("Close")};
// The sound is the one field that is not required, so it has to be tested before use.
const zub::Member members[] = {
    Required(Field<&View::controls>("controls")),
    Required(Field<&View::content>("content")),
    Required(Field<&View::loadingSpinner>("loadingSpinner")),
    Required(Field<&View::pageContentRoot>("pageContentRoot")),
    Required(Field<&View::copyDeckHeader>("copyDeckHeader")),
    Required(Field<&View::entriesScroller>("entriesScroller")),
    Required(Field<&View::entryPrefab>("entryPrefab")),
    Required(Field<&View::tournamentName>("tournamentName")),
    Required(Field<&View::tournamentStartDate>("tournamentStartDate")),
    Required(Field<&View::userMessageTxt>("userMessageTxt")),
    Required(Field<&View::registerButton>("registerButton")),
    Required(Field<&View::rankInfoButton>("rankInfoButton")),
    Required(Field<&View::refreshButton>("refreshButton")),
    Required(Field<&View::tournamentInfoButton>("tournamentInfoButton")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::tournamentInfoPopup>("tournamentInfoPopup")),
    Field<&View::actionNeededSound>("actionNeededSound"),
    Required(Field<&View::roundsInfoPopup>("roundsInfoPopup")),
};

// A hidden button gets its action too. The rounds button relies on this: closing the rounds shows
// it again without setting an action.
void show(platform::Button& button, bool isShown, const TournamentTableVM::Action& onClick) {
    button.Owner().SetActive(isShown);
    FlexEvents::SetAction(button.OnClick, onClick);
}

platform::Motion fade(platform::CanvasGroup& group, float alpha) {
    return platform::Change(group, &platform::CanvasGroup::Alpha, &platform::CanvasGroup::SetAlpha, alpha);
}

} // namespace

const zub::MemberTable TournamentEntryColor::Members{"TournamentEntryColor", nullptr, colorMembers};
const zub::MemberTable Row::Members{"TournamentTableEntryView", &Component::Members, rowMembers};
const zub::MemberTable TournamentInfoPopup::Members{"TournamentInfoPopup", &Component::Members, infoMembers};
const zub::MemberTable View::Members{"TournamentTableView", &Component::Members, members};

// Gives the colors the names by which a TournamentEntryColor can refer to them; a new color needs
// its line here. The array is static so that it outlives the call.
zub::EnumNames NamesOf(TournamentTableEntryColor) {
    using enum TournamentTableEntryColor;
    static constexpr zub::EnumName names[] = {
        {"Golden", int(Golden)}, {"Bluish", int(Bluish)}, {"Transparent", int(Transparent)}};
    return names;
}

void Row::Setup(const TournamentTableEntryVM& row, bool isCopyDeckAvailable) {
    // The name goes into a text that understands markup, so it is escaped to appear just as it is
    // written.
    nameTxt->SetText(platform::RichText::Escape(row.Name));
    currentRankTxt->SetText(row.CurrentRank);
    pointsTxt->SetText(row.Points);
    gameWonTxt->SetText(row.GameWonAsFirstPlayer);
    byesNumberTxt->SetText(row.ByesNumber);
    opponentPointsTxt->SetText(row.OpponentPoints);
    secondsLeftTxt->SetText(row.SecondsLeft);
    show(*copyDeckButton, isCopyDeckAvailable, row.OnCopyDeckClick);
    // The search does not stop at a match: if a color is listed twice, the last one wins. Without
    // a match the background keeps the color it has.
    for (const TournamentEntryColor& one : colors)
        if (one.entry == row.Color) background->SetColor(one.color);
    nameTxt->SetColor(row.IsMine ? ownColor : otherColor);
}

void TournamentInfoPopup::Show(const std::string& info) {
    infoText->SetText(info);
    Owner().SetActive(true);
}

void TournamentInfoPopup::Close() {
    Owner().SetActive(false);
}

void View::Setup(const TournamentTableVM& model) {
    // Nothing else in a loading model is read, so its other fields may be empty without wiping
    // what is on the screen.
    if (model.IsLoading) return FadeOut();
    // The fade has to end before the alphas are set, or it would go on changing them. A table that
    // arrives halfway through thus appears in full at once.
    fading_.Kill();
    lock_.reset();
    content->SetAlpha(1);
    loadingSpinner->SetAlpha(0);

    // Open rounds get their new pages in a moment.
    const bool showsRounds = model.IsRoundsButtonEnable && roundsInfoPopup->Owner().IsActiveSelf();
    // Whether the rounds are open is read before this call, which would change the answer. Closing
    // also comes before the standings and the rounds button are set, so that the model has the
    // last word on both.
    if (!showsRounds) roundsInfoPopup->Close();
    tournamentInfoPopup->Close();
    pageContentRoot->SetActive(model.IsScreenContentVisible && !showsRounds);
    copyDeckHeader->SetActive(model.IsCopyDeckAvailable);
    ShowEntries(model);
    tournamentName->SetText(model.TournamentName);
    userMessageTxt->SetText(model.UserMessage);
    registerButton->SetText(model.RegisterButtonText);
    registerButton->SetKind(model.IsRegistered ? "secondary" : "primary");
    // Enter may register the player but not withdraw him: once he is registered, the key no longer
    // works this button.
    registerButton->TakesEnter = !model.IsRegistered;
    show(*registerButton, model.IsRegisterButtonActive, model.OnRegisterClick);
    show(*rankInfoButton, model.IsRoundsButtonEnable && !showsRounds, model.OnRoundsInfoClick);
    show(*tournamentInfoButton, model.IsScreenContentVisible, model.OnTournamentInfoClick);
    // This button is not shown or hidden here; just its action changes with the model.
    FlexEvents::SetAction(refreshButton->OnClick, model.OnRefreshClick);
    UpdateTournamentDate(model.TournamentDate);
}

void View::FadeOut() {
    constexpr double length = 0.5;
    // Locked before the test below, so the controls are shut even if a fade is already running.
    // Setup frees them by resetting the lock.
    lock_ = controls->Lock();
    // A second loading model must not start the fade over.
    if (fading_.IsPlaying()) return;
    platform::Sequence sequence;
    // Join lets the wheel appear while the content goes, so both together take half a second, not
    // one after the other.
    sequence.Append(fade(*content, 0), length).Join(fade(*loadingSpinner, 1), length);
    fading_ = sequence.Start({.Ease = platform::Ease::Linear});
}

void View::ShowEntries(const TournamentTableVM& model) {
    // One row is asked for per entry, and the same index pairs them in the loop.
    const auto rows = RenewedRows(entriesScroller->Content, entryPrefab, model.Entries.size());
    Handle<platform::Object> ownRow;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const TournamentTableEntryVM& entry = model.Entries[i];
        rows[i]->SetName(entry.Name);
        rows[i]->Need<TournamentTableEntryView>().Setup(entry, model.IsCopyDeckAvailable);
        if (entry.IsMine) ownRow = rows[i];
    }
    // The order matters: the flag is set only once there is a row of the player's own. If the
    // first model has no such row and the second has, the second still scrolls to it; the third
    // leaves the list alone.
    if (!ownRow || std::exchange(hasShownOwnRow_, true)) return;
    // The rows have just been renewed, so their places must be worked out before the list can
    // scroll to one.
    platform::Layout::Update(entriesScroller->Owner());
    entriesScroller->Show(*ownRow);
}

void View::ShowInfoPopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

void View::OpenRoundsInfoPopup(const RoundsPopupData& data) {
    // Standings and rounds button make way together, and the action given to the popup brings both
    // back. It holds this view by pointer, so the view must still exist when it runs.
    pageContentRoot->SetActive(false);
    rankInfoButton->Owner().SetActive(false);
    roundsInfoPopup->Open(data, [this] {
        pageContentRoot->SetActive(true);
        rankInfoButton->Owner().SetActive(true);
    });
}

void View::OpenTournamentInfoPopup(const std::string& info) {
    tournamentInfoPopup->Show(info);
}

// Setup ends with this, but it can also be called alone to change the date line without building
// the rows again.
void View::UpdateTournamentDate(const std::string& text) {
    tournamentStartDate->SetText(text);
}

void View::PlayactionNeededSound() {
    if (actionNeededSound && !platform::UserInterface::Current().Keys().HasFocus()) actionNeededSound->Play();
}

} // namespace quelt
