/*
 * Fills one row of the list from a GameViewItem and then keeps its clock running without asking
 * the server again. Init sets the texts, picture, signs and click actions, and stores side and
 * seconds in timeDisplay_. If the row has a clock, TimerTick lowers those seconds and DisplayTime
 * writes them anew, so both work on the same stored pair.
 */
#include "online/hub/GameItemListManager.h"

#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

using platform::Required;
using zub::Field;

namespace quelt {

using This = GameItemListManager;

namespace {

const zub::Member members[] = {
    Required(Field<&This::tileImage>("tileImage")),
    Required(Field<&This::previewSprites>("previewSprites")),
    Field<&This::dimColor>("dimColor"),
    Field<&This::colorWon>("colorWon"),
    Required(Field<&This::oppName>("oppName")),
    Required(Field<&This::gameType>("gameType")),
    Required(Field<&This::yourTurn>("yourTurn")),
    Required(Field<&This::oppTurn>("oppTurn")),
    Required(Field<&This::yourTimerText>("yourTimerText")),
    Required(Field<&This::oppTimerText>("oppTimerText")),
    Required(Field<&This::yourRealtime>("yourRealtime")),
    Required(Field<&This::oppRealtime>("oppRealtime")),
    Required(Field<&This::yourArena>("yourArena")),
    Required(Field<&This::oppArena>("oppArena")),
    Required(Field<&This::yourTurnBorder>("yourTurnBorder")),
    Required(Field<&This::overlayWon>("overlayWon")),
    Required(Field<&This::overlayLost>("overlayLost")),
    Required(Field<&This::waiting>("waiting")),
    Required(Field<&This::button>("button")),
};

// Shows one of two labels, or none.
void showSide(DisplayOption side, platform::Label& mine, platform::Label& theirs, const std::string& text) {
    // Both labels get the text, and only their visibility tells the sides apart. With None both
    // are hidden, whatever the text is.
    mine.Owner().SetActive(side == DisplayOption::Mine);
    theirs.Owner().SetActive(side == DisplayOption::Opp);
    mine.SetText(text);
    theirs.SetText(text);
}

} // namespace

const zub::MemberTable This::Members{"GameItemListManager", &Component::Members, members};

void This::Init(const GameViewItem& row, HelpAction onHelpClick) {
    oppName->SetText(row.OppName);
    gameType->SetText(row.GameTitle);
    ShowPicture(row);
    showSide(row.TurnDisplay.first, *yourTurn, *oppTurn, row.TurnDisplay.second);

    // Every part is listed with its condition and is switched on or off by it, so nothing depends
    // on how the parts were set before. A new sign needs its own entry here.
    const std::pair<const Part&, bool> parts[] = {
        {yourTurnBorder, row.TurnDisplay.first == DisplayOption::Mine},
        {overlayWon, row.MatchResult == MatchResult::Won},
        {overlayLost, row.MatchResult == MatchResult::Lost},
        {waiting, row.IsWaiting},
        {yourArena, row.ArenaDisplay == DisplayOption::Mine},
        {oppArena, row.ArenaDisplay == DisplayOption::Opp},
        {yourRealtime, row.RtDisplay == DisplayOption::Mine},
        {oppRealtime, row.RtDisplay == DisplayOption::Opp},
    };
    for (const auto& [part, isShown] : parts) part->SetActive(isShown);
    for (const Part& sign : {yourArena, oppArena}) ExplainOnClick(sign, "Arena game", onHelpClick);
    for (const Part& sign : {yourRealtime, oppRealtime}) ExplainOnClick(sign, "Realtime game", onHelpClick);

    button->SetInteractable(row.IsInteractable);
    // A row that is not interactable still gets its action; the button's state is what keeps it
    // from being clicked.
    FlexEvents::SetAction(button->OnClick, row.OnClick);

    timeDisplay_ = row.TimeDisplay;
    // This also runs for a row without a clock, because it is what hides both timer labels. Only a
    // row with a clock is then scheduled. TimerTick takes off one second a call, so the interval
    // must stay one second.
    DisplayTime();
    if (timeDisplay_.first != DisplayOption::None) ScheduleEvery<&This::TimerTick>(1, 1);
}

void This::ShowPicture(const GameViewItem& row) {
    // The enum value is the index, so the list needs names in the order of PreviewSprite: R30 has
    // the value 4 and takes the fifth. at() throws if the list is too short.
    const std::string& name = previewSprites.at(static_cast<std::size_t>(row.PreviewSprite));
    tileImage->Texture = platform::Sprite::Need(name)->Texture;
    // At most one of these three applies. Default matches none and leaves the picture's grey and
    // colour as they are.
    if (row.ColorOption == ColorOption::Lost) tileImage->Grey = 1;
    if (row.ColorOption == ColorOption::Won) tileImage->SetColor(colorWon);
    if (row.ColorOption == ColorOption::OppChallenge) tileImage->SetColor(dimColor);
}

void This::ExplainOnClick(const Part& sign, const char* message, const HelpAction& onHelpClick) {
    // The action runs long after Init has returned, so it holds its own copies of the handle and
    // of onHelpClick. Of the message only the pointer is kept, so it has to be a text that lasts,
    // such as the literals Init passes.
    FlexEvents::SetAction(sign->Need<platform::Button>().OnClick,
                          [sign, message, onHelpClick] { onHelpClick(*sign, message); });
}

void This::DisplayTime() {
    // None also ends up as "Opp" here, which is never seen because showSide hides both labels
    // then.
    const char* owner = timeDisplay_.first == DisplayOption::Mine ? "Your" : "Opp";
    showSide(timeDisplay_.first, *yourTimerText, *oppTimerText,
             zub::Format("{0} time out in {1}", owner, GetTimeSpanStringFormatted(timeDisplay_.second)));
}

// At 0 the clock goes on: the server decides when the time is over.
void This::TimerTick() {
    timeDisplay_.second = std::max(0.0, timeDisplay_.second - 1);
    DisplayTime();
}

// Shows hours and minutes above an hour, minutes and seconds above a minute, and bare seconds
// otherwise. 3725 gives 3725 / 3600 = 1 and 62 % 60 = 2, so "1:02"; 75 gives "1:15". The limits
// themselves belong to the shorter form: 3600 gives "60:00" and 60 gives "60". Fractions are cut
// off, and a negative time gives "0".
std::string This::GetTimeSpanStringFormatted(double secondsLeft) {
    const int seconds = static_cast<int>(std::max(0.0, secondsLeft));
    if (secondsLeft > 3600) return zub::Format("{0}:{1:D2}", seconds / 3600, seconds / 60 % 60);
    if (secondsLeft > 60) return zub::Format("{0}:{1:D2}", seconds / 60, seconds % 60);
    return std::to_string(seconds);
}

} // namespace quelt
