/*
 * Scripts a lesson on removing champions in three exchanges: Angel of Death breaks the opponent's
 * board, Gorm breaks the angel, and Inheritance of the Meek banishes Gorm. Init supplies piles
 * chosen for exactly this course, and GetSteps returns the actions that play it in order. The
 * script moves every broken or banished card itself, so each exchange must leave the zones as the
 * next one expects them. Cards are found by name where they lie inside a pile and by position
 * where they lie at its end.
 */
#include "campaign/tutorial/scripts/ScriptWords.h"

namespace quelt {

// The order of LocalHand matters. The two cards to reveal for Loyalty come first, at index 0 and
// 1, and inheritance_of_the_meek comes last so that it is on top when its turn comes. The
// opponent's hand and deck hold nothing but gorm, so whichever card is drawn or played fits the
// text. LocalDeck is never drawn from in this lesson.
InitBattleboard Tutorial4Script::Init(IBbView& view) {
    return {
        {"...", "GoldDragon", "Player", 22, 1},
        {"...", "GoldDragon", "AI", 16, 1},
        PlayerIdx::Local,
        {
            {LocalHand,
             {view.CreateEvent("ulvokh_s_curse"), view.CreateChampion("drinker_of_blood", 5, 4),
              view.CreateChampion("angel_of_death", 6, 5), view.CreateEvent("banishment"),
              view.CreateEvent("inheritance_of_the_meek")}},
            {LocalDeck, Events(view, 5, "flame_strike")},
            {OppHand, Champions(view, 5, "gorm", 13, 14)},
            {OppInPlay, {view.CreateChampion("lurking_giant", 11, 11), view.CreateChampion("gorm", 13, 14)}},
            {OppDeck, Champions(view, 5, "gorm", 13, 14)},
        },
    };
}

// Messages carry the tutorial number 4 and a running number from 1 to 17. Keep the sequence
// unbroken when adding or removing one.
std::vector<TutorialScript::StepAction> Tutorial4Script::GetSteps(IBbView&) {
    return {
        [](TutorialStep& step) {
            step.SetPhase("Main phase", Phase::Main, true);
            step.ShowIndicator("PhaseIndicator");
            step.SetTurn(true);
            step.ShowClickableMessage(
                "Welcome to part IV of the Quelt tutorial, where you will learn about Loyalty "
                "and removing champions!",
                4, 1, Top);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "The next effect we will learn about is Loyalty. Loyalty is an ability that is "
                "similar to Tribute.",
                4, 2, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "When a card with Loyalty enters play, you may reveal two cards of the same "
                "faction to your opponent. This activates the Loyalty effect.",
                4, 3, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Loyalty abilities are powerful, but require you to have cards of the same "
                "faction in your hand.",
                4, 4, Default);
        },

        // Angel of Death breaks the opponent's champions.
        [](TutorialStep& step) {
            // Found by name because the angel is the third of five cards and not on top of the
            // hand.
            const BbCardRef angel = step.Card(LocalHand, "angel_of_death");
            step.InputClick(angel, BbCardHighlight::Normal);
            step.ShowIndicator(angel, CardHighlight);
            step.ShowMessage("Tap on Angel of Death to look at its card details.", 4, 5, Top);
        },
        [](TutorialStep& step) {
            step.ZoomCard("angel_of_death", true);
            step.ShowMessage(
                "Angel of Death breaks all other champions when played, but only if you reveal two "
                "other Evil cards.",
                4, 6, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Cards that break or banish all champions are a good way to catch up when the "
                "opponent has played many champions.",
                4, 7, Default);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.Light(step.Cards(OppInPlay));
            step.ShowMessage("Let’s play this card to deal with our opponent's champions.", 4, 8, Default);
            // Only the drag is requested here. The card itself is moved at the start of the next
            // step's work, before the Loyalty targets are offered.
            step.InputDragIntoPlay(step.Card(LocalHand, "angel_of_death"));
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(OppInPlay));
            step.ShowMessage("Select the two Evil cards in your hand.", 4, 9, Center);
            // The angel leaves the hand first, as Loyalty asks for two other cards and the angel
            // must not be among them.
            step.MoveCard(step.Card(LocalHand, "angel_of_death"), LocalInPlay);
            const BbCards hand = step.Cards(LocalHand);
            // Minimum and maximum are both 2 and just two cards are offered, so the player has to
            // pick both: ulvokh_s_curse at index 0 and drinker_of_blood at index 1. The angel
            // stood behind them at index 2, so its leaving does not shift them.
            step.InputTargets("Loyalty 2: Break all other champions", "Select 2 cards", 2, 2,
                              {hand.at(0), hand.at(1)}, InputTargetPosition::Top);
        },
        [](TutorialStep& step) {
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            // Both opposing champions, lurking_giant and gorm, are broken together. They go to the
            // discard pile, unlike the banished Gorm later on, which goes to OppDeck.
            step.MoveCards(step.Cards(OppInPlay), OppDiscard);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.ShowIndicator("OppDeck");
            step.ShowClickableMessage("When a Champion is broken, it enters the owner's discard pile.", 4, 10,
                                      Default);
        },
        [](TutorialStep& step) {
            step.ShowMessage("We can't do anything else, so let’s tap the Pass button.", 4, 11, Default);
            step.InputSideButton("Pass", "to opponent");
        },

        // Gorm breaks the angel.
        [](TutorialStep& step) {
            // The player's gold returns to 1 as the turn passes to the opponent.
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 1, 0);
            // The opponent draws before playing, and the card played is then taken from the top of
            // the hand. Five gorms become six and then five again.
            step.MoveCard(step.Top(OppDeck), OppHand);
            step.SetPhase("Main phase", Phase::Main, false);
            step.ShowIndicator("PhaseIndicator");
            step.SetTurn(false);
            step.MoveCard(step.Top(OppHand), OppCast);
            step.SetPlayerVar(PlayerIdx::Opp, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // Gorm goes from OppCast to LoyaltyCast and only then into play. It stays in that
            // middle zone while the message is up, and the next step picks it up from there.
            step.MoveCard(step.Top(OppCast), LoyaltyCast, Reason::PlayChampion);
            step.ShowClickableMessage("Your opponent has played Gorm.", 4, 12, Bottom);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LoyaltyCast), OppInPlay);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // Gorm's offense is 13 and the angel has 5 defense, so the hit is more than enough.
            // The angel is the player's only champion in play, which is why First finds it.
            step.DealDamage(step.First(LocalInPlay), 13);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // A step of its own, so that the damage is seen before the angel goes to the discard
            // pile.
            step.MoveCards(step.Cards(LocalInPlay), LocalDiscard);
            step.WaitForAnimation();
        },

        // Inheritance of the Meek banishes Gorm.
        [](TutorialStep& step) {
            step.SetPhase("Response Phase", Phase::End, false);
            step.ShowIndicator("InPlayZone");
            step.ShowMessage(
                "The opponent is at the end of their turn, so let’s play Inheritance of the Meek before "
                "our turn starts.",
                4, 13, Default);
            // The angel was taken from the middle of the hand, so the last card listed in Init,
            // inheritance_of_the_meek, is still on top.
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalHand), LocalCast);
            step.ShowMessage(
                "This is the choice selection screen. Select “Banish all non-token champions” by "
                "tapping on it.",
                4, 14, Left);
            // Index 1 is the second entry, the banish effect. Its text also promises the opponent
            // a card, which the next step carries out.
            step.InputChoice(
                {"Draw two cards.",
                 "Banish all non-token champions. If it's an opponent's turn, they draw a card."},
                1, "inheritance_of_the_meek");
            step.SetNextStepDelay(2);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalCast), LocalDiscard);
            // The draw comes before the banishing. In the other order the banished Gorm would
            // already be in OppDeck when a card is taken from it.
            step.MoveCard(step.Top(OppDeck), OppHand);
            // Banished cards are kept in OppDeck. The deck goes from 5 cards to 4 at the start of
            // the opponent's turn, to 3 with the draw above, and back to 4 with Gorm.
            step.MoveCards(step.Cards(OppInPlay), OppDeck);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.InputPileClick(OppDeck);
            step.ShowMessage("Tap on your opponent's deck to view their banished cards.", 4, 15, Default);
        },
        [](TutorialStep& step) {
            // Every card in OppDeck is a gorm, so the first one suits the text wherever the
            // banished card was put.
            step.OpenBanishPile({step.First(OppDeck)}, true);
            step.ShowMessage("Close the banished view by tapping anywhere but Gorm.", 4, 16, Bottom);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Congratulations on completing this tutorial which covered more advanced "
                "effects and concepts!",
                4, 17, Default);
        },
    };
}

} // namespace quelt
