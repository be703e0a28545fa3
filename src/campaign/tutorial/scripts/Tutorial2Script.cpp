#include "campaign/tutorial/scripts/ScriptWords.h"

namespace quelt {

InitBattleboard Tutorial2Script::Init(IBbView& view) {
    return {
        {"...", "GoldDragon", "Player", 30, 1},
        {"...", "GoldDragon", "AI", 30, 1},
        PlayerIdx::Local,
        {
            {LocalHand,
             {view.CreateChampion("pyrosaur", 6, 3), view.CreateEvent("psionic_assault"),
              view.CreateChampion("palace_guard", 6, 8), view.CreateEvent("ancient_chant"),
              view.CreateEvent("the_risen")}},
            {LocalDeck, {view.CreateChampion("pyromancer", 5, 7), view.CreateEvent("inner_peace")}},
            {OppHand, Events(view, 5, "fiery_demise")},
            {OppInPlay, {view.CreateChampion("wolf_token", 2, 2)}},
            {OppDeck, Events(view, 5, "flame_strike")},
        },
    };
}

std::vector<TutorialScript::StepAction> Tutorial2Script::GetSteps(IBbView&) {
    return {
        [](TutorialStep& step) {
            step.SetTurn(false);
            step.SetPhase("Main Phase", Phase::Main, false);
            step.ShowClickableMessage(
                "Welcome to the Quelt Tutorial. This time we will cover playing Events.", 2, 1, Default);
        },
        [](TutorialStep& step) {
            const BbCardRef wolf = step.Top(OppInPlay);
            step.MoveCard(wolf, OppAttack, Reason::Attack);
            step.RotateCards(BbCardRotation::Expended, {wolf});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(OppAttack));
            step.ShowClickableMessage("Your opponent has decided to attack you with their Wolf Token!", 2, 2,
                                      Bottom);
        },

        // The Risen brings three zombies.
        [](TutorialStep& step) {
            step.SetPhase("Pre-Block events", Phase::AttackEvent, false);
            step.ShowIndicator("PhaseIndicator");
            step.ShowClickableMessage(
                "During an attack, you can play Event cards before selecting a blocker, "
                "during the “Pre-Block Events” phase.",
                2, 3, Default);
        },
        [](TutorialStep& step) {
            step.InputClick(step.Top(LocalHand), BbCardHighlight::Normal);
            step.ShowIndicator(step.Top(LocalHand), CardHighlight);
            step.ShowMessage("Tap on The Risen to zoom in.", 2, 4, Top);
        },
        [](TutorialStep& step) {
            step.ZoomCard("the_risen", true);
            step.ShowMessage("This event will let you put new tokens into play!", 2, 5, Default);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.ShowMessage("Drag The Risen into play.", 2, 6, Default);
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.ShowIndicator("InPlayZone");
            step.MoveCard(step.Top(LocalHand), LocalCast);
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            step.SpawnToken(3, "zombie_token", LocalInPlay, 2, 2);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            for (const BbCardRef& zombie : step.Cards(LocalInPlay, "zombie_token")) {
                step.BuffCardOffense(zombie, 3);
                step.BuffCardDefense(zombie, 3);
            }
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalCast), LocalDiscard);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light({step.Top(LocalDiscard)});
            step.ShowClickableMessage("Notice that Events go into the discard pile when played.", 2, 7, Top);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("MyDisc");
            step.ShowMessage("Tap on your discard pile to view it.", 2, 8, Top);
            step.InputPileClick(LocalDiscard);
        },
        [](TutorialStep& step) {
            step.ZoomPile("Discarded cards", LocalDiscard, true);
            step.ShowMessage("Tap anywhere to exit the zoom view.", 2, 9, Bottom);
        },

        // One of them blocks.
        [](TutorialStep& step) {
            step.ShowMessage(
                "Now that you have spent your gold, there is nothing else for you to do in this phase. "
                "Tap the “Pass” button.",
                2, 10, Default);
            step.ShowIndicator("Pass");
            step.InputSideButton("Pass", "to Your Declare Blockers");
        },
        [](TutorialStep& step) {
            step.SetPhase("Declare Blockers", Phase::BlockEvent, false);
            step.ShowIndicator("AttackZone");
            step.ShowMessage(
                "You can use one of your tokens to block the attacker. This prevents it from attacking "
                "you. Drag the token into the combat zone!",
                2, 11, Top);
            step.InputDragIntoAttack(step.Top(LocalInPlay));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalInPlay), LocalAttack, Reason::Block);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(LocalAttack));
            step.ShowMessage("Select “Block”", 2, 12, Left);
            step.ShowIndicator("BlockButton");
            step.InputSideButton("Block");
            step.ShowSideButton("Cancel", "", false, false);
        },
        [](TutorialStep& step) {
            step.RotateCards(BbCardRotation::Flipped, {step.First(LocalAttack)});
            step.WaitForAnimation();
        },

        // The opponent answers with an event.
        [](TutorialStep& step) {
            step.SetPhase("Post-Block events", Phase::BlockEvent, false);
            step.ShowIndicator("PhaseIndicator");
            step.ShowClickableMessage(
                "Now that you have declared a blocker, both players have another opportunity "
                "to play events. This is known as the “Post-Block Events” phase.",
                2, 13, Default);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(OppHand), OppCast);
            step.SetPlayerVar(PlayerIdx::Opp, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(OppCast), LoyaltyCast);
            step.ShowClickableMessage(
                "Your opponent played Fiery Demise. This will damage one of your champions in "
                "play.",
                2, 14, Bottom);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Tap to dismiss your opponent's card when you are done reading its effects.", 2, 15, Bottom);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LoyaltyCast), OppDiscard);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.CardEffect("flames", {step.Top(LocalAttack)});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalAttack), DestroyToken);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(OppAttack));
            step.ShowClickableMessage(
                "Your opponent was able to destroy your champion! However, because a blocker "
                "was declared, you will take no damage.",
                2, 16, Default);
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(OppAttack));
            step.ShowClickableMessage(
                "Since the Zombie was killed before the champions fought, it dealt no damage "
                "to the Wolf.",
                2, 17, Default);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "In the next tutorial, you will learn more about events, and how to win "
                "the game.",
                2, 18, Default);
        },
    };
}

} // namespace quelt
