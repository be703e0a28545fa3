/*
 * Scripts a lesson with a fixed course: the player kills a token in the opponent's turn, clears
 * the board with Apocalypse and wins with Dark Knight. Init lays out the piles and GetSteps
 * returns the actions to run in order on that board. A step that asks the player for a drag or a
 * choice is followed by one that moves the cards to match. Cards are mostly picked by pile and
 * position, so the card order in Init and the order of the steps together decide which card a step
 * touches.
 */
#include "campaign/tutorial/scripts/ScriptWords.h"

namespace quelt {

// The steps treat the last card of a list as the top of its pile. So fiery_demise, last in
// LocalHand, is the first card played, and LocalDeck is drawn from its end: memory_spirit, then
// dark_knight, then apocalypse. Reordering either list would make the texts name other cards than
// the ones that move.
InitBattleboard Tutorial3Script::Init(IBbView& view) {
    // The 5 in the AI entry has to fit the last attack, which takes 5 from the opponent and leaves
    // 0.
    return {
        {"...", "GoldDragon", "Player", 8, 1},
        {"...", "GoldDragon", "AI", 5, 1},
        PlayerIdx::Local,
        {
            {LocalHand,
             {view.CreateChampion("palace_guard", 6, 8), view.CreateChampion("angel_of_mercy", 4, 5),
              view.CreateEvent("wolf_s_call"), view.CreateEvent("inner_peace"),
              view.CreateEvent("fiery_demise")}},
            {LocalDeck,
             {view.CreateEvent("apocalypse"), view.CreateEvent("dark_knight"),
              view.CreateChampion("memory_spirit", 5, 4)}},
            {OppHand,
             {view.CreateEvent("demon_breach"), view.CreateEvent("demon_breach"),
              view.CreateEvent("demon_breach"), view.CreateEvent("word_of_summoning"),
              view.CreateEvent("demon_breach")}},
            {OppInPlay, {view.CreateChampion("zombie_token", 2, 2)}},
            {OppDeck, Events(view, 5, "demon_breach")},
        },
    };
}

// The two numbers after each message text are the tutorial number and a running message number,
// here 1 to 16 without gaps. A message added in the middle shifts the numbers of those after it.
std::vector<TutorialScript::StepAction> Tutorial3Script::GetSteps(IBbView&) {
    // Used as a step of its own twice after Fiery Demise, and once more inside the step that
    // starts the player's turn. Those three draws use up the three cards of LocalDeck, so a fourth
    // would need another card in Init.
    const StepAction draw = [](TutorialStep& step) {
        step.MoveCard(step.Top(LocalDeck), LocalHand);
        step.WaitForAnimation();
    };
    return {
        [](TutorialStep& step) {
            // The lesson opens in the opponent's turn. It stays that way until the step that draws
            // Apocalypse sets the turn to true.
            step.SetTurn(false);
            step.ShowClickableMessage(
                "Welcome to the next Quelt tutorial. This time you will learn advanced effects "
                "you can use to help you win!",
                3, 1, Default);
            step.SetPhase("Main Phase", Phase::Main, false);
        },

        // Fiery Demise at the end of the opponent's turn.
        [](TutorialStep& step) {
            step.SetPhase("Response Phase", Phase::End, false);
            step.ShowIndicator("PhaseIndicator");
            step.ShowClickableMessage(
                "It is currently your opponent’s End Turn phase. When your opponent passes "
                "their turn, you can make extra plays.",
                3, 2, Default);
        },
        [](TutorialStep& step) {
            // Nothing has touched the hand yet, so its top card is still fiery_demise, the card
            // the text names.
            step.InputClick(step.Top(LocalHand), BbCardHighlight::Normal);
            step.ShowIndicator("HandEvent");
            step.ShowMessage("It looks like we have an event we can use. Zoom in on Fiery Demise.", 3, 3,
                             Top);
        },
        [](TutorialStep& step) {
            step.ZoomCard("fiery_demise", true);
            step.ShowMessage(
                "Certain events will allow you to select a target, be it player or champion. Fiery "
                "Demise allows you to deal damage to a target of your choice.",
                3, 4, Default);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.ShowMessage("Drag Fiery Demise into play.", 3, 5, Default);
            // The drag is asked for on the top card of the hand, and the next step moves the top
            // card to LocalCast. Both must mean the same card, so no step that changes the hand
            // may come between them.
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.MoveCard(step.Top(LocalHand), LocalCast);
            // Playing the event uses up the 1 gold the player began with.
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.ShowMessage("Select the Zombie Token.", 3, 6, Center);
            // The minimum and maximum are both 1, and the zombie token is the only card in
            // OppInPlay, so exactly one choice is possible.
            step.InputTargets("Deal 3 damage to target", "Select the card", 1, 1, step.Cards(OppInPlay),
                              InputTargetPosition::Bottom);
        },
        [](TutorialStep& step) {
            // First and Top give the same card here because the zombie token is alone in its zone.
            // The effect plays while it is still there; the next step takes it away.
            step.CardEffect("flames", {step.First(OppInPlay)});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalCast), LocalDiscard);
            // The script itself removes the token, whose 2 defense is less than the 3 damage. This
            // also empties OppInPlay before the demon tokens arrive.
            step.MoveCard(step.Top(OppInPlay), OppDiscard);
            step.WaitForAnimation();
        },
        draw,
        draw,

        // The opponent goes on with his turn.
        [](TutorialStep& step) {
            // The label remains "Response Phase" while the phase value goes from End back to Main,
            // which is the change the message explains.
            step.SetPhase("Response Phase", Phase::Main, false);
            step.ShowIndicator("PhaseIndicator");
            step.ShowClickableMessage(
                "If you play a card during your opponent's Response Phase, it returns to their "
                "Main Turn phase.",
                3, 7, Default);
        },
        [](TutorialStep& step) {
            // The top of OppHand is a demon_breach, the last card listed for it in Init. It waits
            // in OppCast while its tokens appear and is discarded two steps later.
            step.MoveCard(step.Top(OppHand), OppCast);
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // These three 4/4 tokens are what Apocalypse later clears, so they must be in play
            // before the player's turn begins.
            step.SpawnToken(3, "demon_token", OppInPlay, 4, 4);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.SetPlayerVar(PlayerIdx::Opp, PlayerUiVar::Gold, 0, 0);
            step.MoveCard(step.Top(OppCast), OppDiscard);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.ShowMessage(
                "Your opponent has chosen to pass their turn again. Tap the button to start your turn.", 3, 8,
                Bottom);
            step.ShowIndicator("EndTurnButton");
            step.InputSideButton("Start your turn");
        },

        // Apocalypse.
        [draw](TutorialStep& step) {
            // The turn changes hands before the draw, so that Apocalypse arrives as the card of
            // the new turn. The lambda holds its own copy of draw, because the local variable is
            // gone once GetSteps has returned.
            step.SetTurn(true);
            draw(step);
        },
        [](TutorialStep& step) {
            // Both players go from 0 back to 1 gold. The player needs it for Apocalypse, which
            // brings the value to 0 again in the next step.
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 1, 0);
            step.SetPlayerVar(PlayerIdx::Opp, PlayerUiVar::Gold, 1, 0);
            step.SetPhase("Main phase", Phase::Main, true);
            step.ShowIndicator("InPlayZone");
            step.ShowMessage(
                "The card you drew this turn is Apocalypse. Play it to gain a tactical advantage.", 3, 9,
                Default);
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.MoveCard(step.Top(LocalHand), LocalCast);
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.ShowMessage(
                "This is the choice selection screen. Select “Break all champions” by tapping on it.", 3, 10,
                Left);
            // The 1 counts from zero and so means the second entry, the break effect that the
            // message tells the player to select.
            step.InputChoice({"Draw two cards.", "If it is your turn, break all champions."}, 1,
                             "apocalypse");
            // Holds back the following step, which discards Apocalypse and removes the tokens.
            step.SetNextStepDelay(2);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalCast), LocalDiscard);
            // The zombie has already left, so this takes exactly the three demon tokens. As tokens
            // they go to DestroyToken and not to a discard pile.
            step.MoveCards(step.Cards(OppInPlay), DestroyToken);
            step.WaitForAnimation();
        },

        // Dark Knight wins the game.
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.ShowMessage(
                "Your opponent's tokens were wiped out by Apocalypse. Now drag Dark Knight from your "
                "hand into play.",
                3, 11, Top);
            // With Apocalypse gone, the top of the hand is dark_knight, the second card drawn in
            // the opponent's turn.
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalHand), LocalInPlay);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // Looked up by name for the highlight and the buff. Later steps use Top(LocalInPlay)
            // instead, which works because no other card is on the player's side.
            const BbCardRef knight = step.Card(LocalInPlay, "dark_knight");
            step.ShowIndicator(knight, CardHighlight);
            step.BuffCardOffense(knight, 5);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(LocalInPlay));
            step.ShowClickableMessage("We have an opportunity to attack our opponent. Declare your attacker.",
                                      3, 12, Default);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("AttackZone");
            step.ShowMessage("Drag Dark Knight into the attack zone.", 3, 13, Top);
            step.InputDragIntoAttack(step.Top(LocalInPlay));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalInPlay), LocalAttack, Reason::Attack);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(LocalAttack));
            step.ShowMessage("Tap “Attack”.", 3, 14, Left);
            step.ShowIndicator("BlockButton");
            // Only "Attack" is set up as input; "Cancel" is merely shown beside it.
            step.InputSideButton("Attack");
            step.ShowSideButton("Cancel", "", false, false);
        },
        [](TutorialStep& step) {
            step.SetPhase("Attack Phase", Phase::Attack, false);
            step.Light(step.Cards(LocalAttack));
            step.ShowClickableMessage(
                "Since your opponent has no champions in play, or cards that are playable from "
                "their hand, your attack will go through successfully.",
                3, 15, Default);
            step.RotateCards(BbCardRotation::Expended, step.Cards(LocalAttack));
        },
        [](TutorialStep& step) {
            // The new value is 0 and the change is 5, matching the 5 the opponent starts with and
            // the 5 added to the knight's offense.
            step.SetPlayerVar(PlayerIdx::Opp, PlayerUiVar::HealthDamage, 0, 5);
            step.ShowClickableMessage(
                "You defeated your opponent! The next tutorial will cover some more advanced "
                "concepts in Quelt!",
                3, 16, Default);
        },
        [](TutorialStep& step) {
            // The list is taken while the knight is still in LocalAttack and is then used to bring
            // it back after the win is shown.
            const BbCards attackers = step.Cards(LocalAttack);
            step.ShowWin();
            step.MoveCards(attackers, LocalInPlay);
        },
    };
}

} // namespace quelt
