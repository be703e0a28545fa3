/*
 * Scripts a lesson on group blocking, in which three 4/4 demon tokens stop an 11/11 giant and one
 * of them survives. Small helpers supply the repeated steps, some used directly as list entries
 * and others building a step from numbers. The fight is shown twice, first as counters that run
 * down on the cards and then as real damage and card moves. No result is computed: the numbers are
 * written out and must agree with the stats in Init and with each other.
 */
#include "campaign/tutorial/scripts/ScriptWords.h"

namespace quelt {

namespace {

using StepAction = TutorialScript::StepAction;

// Works only while the giant is in OppAttack, that is, after the attack step and before the step
// that deals the damage and sends it back.
BbCardRef giant(TutorialStep& step) {
    return step.Card(OppAttack, "lurking_giant");
}

// Numbers start at 1, so blocker 3 is at index 2. All three tokens must have been moved to
// LocalAttack first.
BbCardRef blocker(TutorialStep& step, int number) {
    return step.Cards(LocalAttack).at(number - 1);
}

void oneMoreBlocks(TutorialStep& step) {
    // Takes the same card that askForAnotherBlocker has just asked the player to drag, the first
    // one left in play. The two must keep the same choice, or another token than the dragged one
    // would move.
    step.MoveCard(step.First(LocalInPlay), LocalAttack, Reason::Block);
    step.WaitForAnimation();
}

void askForAnotherBlocker(TutorialStep& step) {
    step.ShowIndicator("AttackZone");
    step.InputDragIntoAttack(step.First(LocalInPlay));
}

void oneMoreReturns(TutorialStep& step) {
    // Takes the last blocker first, which turns the order around: blockers 1, 2, 3 come back into
    // play as 3, 2, 1. The step that removes the broken tokens depends on this.
    const BbCardRef token = step.Top(LocalAttack);
    step.MoveCard(token, LocalInPlay);
    // Undoes the Flipped rotation the blockers got before the slow-motion part.
    step.RotateCards(BbCardRotation::Normal, {token});
    step.WaitForAnimation();
}

// What the blockers have left to deal goes down, and so does what the giant can take.
StepAction blockerDeals(int number, int itsOffense, int giantsDefense) {
    // The numbers are captured by value because the step runs long after this call has returned.
    // Each pair is what is left and the full value, 4 for a token and 11 for the giant.
    return [=](TutorialStep& step) {
        step.DisplayCombatTutorialOnCard(blocker(step, number), itsOffense, 4);
        step.DisplayDamageTutorialOnCard(giant(step), giantsDefense, 11);
        step.WaitForAnimation();
    };
}

StepAction blockerTakes(int number, int itsDefense, int giantsOffense) {
    // The mirror image of blockerDeals: here the token's defense and the giant's offense go down.
    return [=](TutorialStep& step) {
        step.DisplayDamageTutorialOnCard(blocker(step, number), itsDefense, 4);
        step.DisplayCombatTutorialOnCard(giant(step), giantsOffense, 11);
        step.WaitForAnimation();
    };
}

// Clears the first count before the second begins, since both use the same cards. It looks the
// giant up in OppAttack, so it has to run before the giant leaves that zone.
void removeCounters(TutorialStep& step) {
    step.RemoveAllTutorialsOnCard(giant(step));
    for (const BbCardRef& token : step.Cards(LocalAttack)) step.RemoveAllTutorialsOnCard(token);
    step.WaitForAnimation();
}

} // namespace

// The lesson's sums rest on these stats: three tokens with 4 offense give 12 against 11 defense,
// and 11 offense falls short of 12 defense by 1. The hands and decks are never used by the steps.
InitBattleboard Tutorial5Script::Init(IBbView& view) {
    return {
        {"...", "GoldDragon", "Player", 22, 1},
        {"...", "GoldDragon", "AI", 16, 1},
        PlayerIdx::Local,
        {
            {LocalHand,
             {view.CreateChampion("angel_of_light", 5, 6), view.CreateEvent("flash_fire"),
              view.CreateChampion("silver_dragon", 9, 8), view.CreateEvent("demon_breach")}},
            {LocalDeck, Events(view, 5, "flame_strike")},
            {LocalInPlay, Champions(view, 3, "demon_token", 4, 4)},
            {OppHand, Events(view, 5, "demon_breach")},
            {OppInPlay, {view.CreateChampion("lurking_giant", 11, 11)}},
            {OppDeck, Events(view, 5, "demon_breach")},
        },
    };
}

// Messages carry the tutorial number 5 and run from 1 to 11. Three rounds of asking and moving
// bring in the blockers, one for each token from Init.
std::vector<StepAction> Tutorial5Script::GetSteps(IBbView&) {
    return {
        [](TutorialStep& step) {
            step.SetTurn(false);
            step.ShowClickableMessage(
                "Welcome back to the Quelt tutorial. It's time to learn about group attacks "
                "and blocks.",
                5, 1, Default);
        },
        [](TutorialStep& step) {
            // Kept in a variable so that the card can be rotated and moved without a second lookup
            // in the zone it is leaving.
            const BbCardRef attacker = step.Card(OppInPlay, "lurking_giant");
            step.SetPhase("Main Phase", Phase::Main, true);
            step.RotateCards(BbCardRotation::Expended, {attacker});
            step.MoveCard(attacker, OppAttack, Reason::Attack);
            step.WaitForAnimation();
        },

        // A closer look at the giant.
        [](TutorialStep& step) {
            step.ShowIndicator(giant(step), CardHighlight);
            step.InputClick(giant(step), BbCardHighlight::None);
            step.ShowMessage("Let’s look at the attacking champion’s stats. Tap on the Lurking Giant.", 5, 2,
                             Default);
        },
        [](TutorialStep& step) {
            step.ZoomCard("lurking_giant", true);
            step.ShowIndicator("CardOffenseAndDefense");
            step.ShowClickableMessage(
                "Lurking Giant has 11 defense. If we block with at least 11 offense worth of "
                "champions, we will break it.",
                5, 3, Default);
        },
        [](TutorialStep& step) {
            step.ZoomCard("lurking_giant", true);
            step.ShowIndicator("CardOffenseAndDefense");
            step.ShowMessage(
                "Lurking Giant also has 11 offense. If our blockers have more than 11 defense together, "
                "some of our blockers will survive.",
                5, 4, Default);
        },

        // All three tokens block.
        [](TutorialStep& step) {
            step.SetPhase("Declare Blockers", Phase::Block, false);
            // Marks the offense of each of the three tokens, so the player can add up 4 + 4 + 4 =
            // 12.
            for (const BbCardRef& token : step.Cards(LocalInPlay, "demon_token"))
                step.ShowIndicator(token, Offense);
            step.ShowClickableMessage(
                "We can see that if we use three tokens together, we have enough offense to "
                "break our opponent's champion (11 defense).",
                5, 5, Top);
        },
        [](TutorialStep& step) {
            step.ShowMessage("Declare all your demon tokens as blockers (starting with the leftmost one)!", 5,
                             6, Top);
            // Only this first request comes with a message. The two later ones use the helper
            // alone as a step.
            askForAnotherBlocker(step);
        },
        oneMoreBlocks,
        askForAnotherBlocker,
        oneMoreBlocks,
        askForAnotherBlocker,
        oneMoreBlocks,
        [](TutorialStep& step) {
            step.Light(step.Cards(LocalAttack));
            step.ShowMessage("Tap “Block”.", 5, 7, Left);
            step.ShowIndicator("BlockButton");
            step.InputSideButton("Block");
        },

        // How the damage is dealt, in slow motion.
        [](TutorialStep& step) {
            step.RotateCards(BbCardRotation::Flipped, step.Cards(LocalAttack));
            // The close view lasts through both counts and is ended by ResetCamera after the
            // second.
            step.ZoomAttackZone();
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // Starting values for the first count, all full. The giant's defense then falls from
            // 11 to 7, to 3 and to 0, and the third token needs only 3 of its 4 offense, which
            // leaves 1.
            step.DisplayDamageTutorialOnCard(giant(step), 11, 11);
            for (const int number : {1, 2, 3}) step.DisplayCombatTutorialOnCard(blocker(step, number), 4, 4);
            step.WaitForAnimation();
        },
        blockerDeals(1, 0, 7),
        blockerDeals(2, 0, 3),
        blockerDeals(3, 1, 0),
        removeCounters,
        [](TutorialStep& step) {
            // The second count runs the other way. The giant's offense goes 11, 7, 3, 0; the first
            // two tokens lose all 4 defense and the third keeps 1.
            step.DisplayCombatTutorialOnCard(giant(step), 11, 11);
            for (const int number : {1, 2, 3}) step.DisplayDamageTutorialOnCard(blocker(step, number), 4, 4);
            step.WaitForAnimation();
        },
        blockerTakes(1, 0, 7),
        blockerTakes(2, 0, 3),
        blockerTakes(3, 1, 0),
        [](TutorialStep& step) {
            removeCounters(step);
            step.ResetCamera();
        },

        // What comes of it.
        [](TutorialStep& step) {
            // The reference is taken before the move, because giant() would no longer find the
            // card in OppAttack when it is rotated.
            const BbCardRef attacker = step.First(OppAttack);
            step.DealDamage(blocker(step, 1), 4);
            step.DealDamage(blocker(step, 2), 4);
            // The third blocker gets the rest, 11 - 4 - 4 = 3, and so survives with 1 defense.
            step.DealDamage(blocker(step, 3), 3);
            // The full 3 x 4 = 12 is dealt here, although the count above stopped at the giant's
            // 11.
            step.DealDamage(attacker, 12);
            step.MoveCard(attacker, OppInPlay);
            step.RotateCards(BbCardRotation::Normal, {attacker});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            // The giant was the opponent's only champion, so it is the top card once it is back in
            // play.
            step.MoveCard(step.Top(OppInPlay), OppDiscard);
            step.WaitForAnimation();
        },
        oneMoreReturns,
        oneMoreReturns,
        oneMoreReturns,
        [](TutorialStep& step) {
            BbCards broken = step.Cards(LocalInPlay);
            // The blockers came back in reverse, so the first card is blocker 3, the survivor, and
            // the other two are the broken ones. The erase works on a local copy of the list and
            // leaves the board alone.
            broken.erase(broken.begin());
            step.MoveCards(broken, DestroyToken);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light({step.Top(OppDiscard)});
            step.ShowClickableMessage(
                "The combined offense of the demon tokens (4 x 3 = 12) was enough to break the "
                "Lurking Giant.",
                5, 8, Default);
        },
        [](TutorialStep& step) {
            // Just the surviving token is left in this zone, so the light falls on the proof of
            // what the text says.
            step.Light(step.Cards(LocalInPlay));
            step.ShowClickableMessage(
                "However, the Lurking Giant's offense of 11 was not enough to break all our "
                "Demon Tokens.",
                5, 9, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Declaring multiple blockers (and even attackers) can sometimes be useful!", 5, 10, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage("This concludes the tutorial on group attacking in Quelt.", 5, 11,
                                      Default);
        },
    };
}

} // namespace quelt
