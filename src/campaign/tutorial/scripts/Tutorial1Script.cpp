#include "campaign/tutorial/scripts/ScriptWords.h"

namespace quelt {

InitBattleboard Tutorial1Script::Init(IBbView& view) {
    return {
        {"...", "GoldDragon", "Player", 30, 1},
        {"...", "GoldDragon", "AI", 30, 0},
        PlayerIdx::Local,
        {
            {LocalHand,
             {view.CreateChampion("angel_of_light", 5, 6), view.CreateEvent("flash_fire"),
              view.CreateChampion("sea_titan", 11, 14), view.CreateEvent("ancient_chant"),
              view.CreateChampion("gorm", 13, 14)}},
            {LocalDeck, Champions(view, 20, "palace_guard", 6, 8)},
            {OppHand, Events(view, 5, "inner_peace")},
            {OppInPlay, {view.CreateChampion("medusa", 6, 8), view.CreateChampion("demon_token", 4, 4)}},
            {OppDeck, Events(view, 5, "inner_peace")},
        },
    };
}

std::vector<TutorialScript::StepAction> Tutorial1Script::GetSteps(IBbView&) {
    return {
        [](TutorialStep& step) {
            step.SetTurn(true);
            step.SetPhase("Main phase", Phase::Main, true);
            step.ShowIndicator("OpponentHealth");
            step.ShowClickableMessage(
                "Welcome to the Quelt Tutorial! The objective of the game is to defeat your "
                "opponent by reducing their health to zero.",
                1, 1, Center);
        },
        [](TutorialStep& step) {
            for (const BbCardRef& card : step.Cards(LocalHand)) step.ShowIndicator(card, CardHighlight);
            step.ShowClickableMessage("To win, you have to play cards from your hand.", 1, 2, Default);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("YourGold");
            step.ShowClickableMessage("You will need gold to play certain cards.", 1, 3, Default);
        },

        // A closer look at Gorm.
        [](TutorialStep& step) {
            step.ShowIndicator(step.Top(LocalHand), CardHighlight);
            step.ShowMessage(
                "You can view card details by tapping or holding on a card. Tap on Gorm to view its "
                "details.",
                1, 4, Default);
            step.InputClick(step.Top(LocalHand), BbCardHighlight::Normal);
        },
        [](TutorialStep& step) {
            step.ZoomCard("gorm", false);
            step.ShowClickableMessage(
                "This is the zoom screen. You can see the cost of a card in the top left corner.", 1, 5,
                TopRight);
            step.ShowIndicator("CardCost");
        },
        [](TutorialStep& step) {
            step.ShowIndicator("CardOffenseAndDefense");
            step.ShowClickableMessage(
                "Every champion has an Offense value (sword icon). Gorm deals 13 damage in combat.", 1, 6,
                TopRight);
        },
        [](TutorialStep& step) {
            step.ShowIndicator("CardOffenseAndDefense");
            step.ShowClickableMessage(
                "Gorm has 14 Defense (shield icon). If it takes 14 damage in one turn, it is "
                "broken and put into the discard pile.",
                1, 7, TopRight);
        },
        [](TutorialStep& step) {
            step.ShowClickableMessage(
                "Some champions have a Tribute ability. When this champion is played, you’ll "
                "get the effect.",
                1, 8, TopRight);
        },
        [](TutorialStep& step) {
            step.ZoomCard("gorm", true);
            step.ShowMessage("Tap outside the Gorm card to exit the zoom view.", 1, 9, TopRight);
        },

        // Gorm comes, and his tribute breaks Medusa.
        [](TutorialStep& step) {
            step.ShowIndicator(step.Top(LocalHand), CardHighlight);
            step.ShowMessage("Drag your Gorm into play.", 1, 10, Default);
            step.ShowIndicator("InPlayZone");
            step.InputDragIntoPlay(step.Top(LocalHand));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalHand), LocalInPlay);
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 0, 0);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.ShowMessage("Let's use your Gorm's tribute ability on one of your opponent's champions.", 1,
                             11, Center);
            step.InputTargets("Deal 13 damage to target", "Select the card", 1, 1, {step.First(OppInPlay)},
                              InputTargetPosition::Bottom);
        },
        [](TutorialStep& step) {
            step.DealDamage(step.First(OppInPlay), 13);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.MoveCard(step.First(OppInPlay), OppDiscard);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light({step.Top(OppDiscard)});
            step.ShowClickableMessage(
                "When a champion takes enough damage in one turn, it is broken and placed in "
                "the discard pile.",
                1, 12, TopRight);
        },
        [](TutorialStep& step) {
            step.SetCardProperty(step.Top(LocalInPlay), CardPropertyType::Deploy);
            step.ShowIndicator(step.Top(LocalInPlay), Sleep);
            step.ShowClickableMessage(
                "Your Gorm is <b>Deploying</b> - notice the “Sleep” indicator on the card. "
                "Deploying cards cannot attack, but can still block.",
                1, 13, MessageLocation::Top);
        },
        [](TutorialStep& step) {
            step.ShowMessage(
                "You have no other choices to make this turn. Tap the “Pass” button to begin your "
                "opponent's turn.",
                1, 14, Default);
            step.ShowIndicator("EndTurnButton");
            step.InputSideButton("Pass", "to opponent");
        },

        // The demon attacks, and Gorm blocks.
        [](TutorialStep& step) {
            step.SetTurn(false);
            step.SetPhase("Main phase", Phase::Main, false);
            step.ResetCardProperties(step.Top(LocalInPlay));
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 1, 0);
            step.ShowIndicator("YourGold");
            step.ShowClickableMessage(
                "In Quelt, at the start of every new turn, each player’s Gold will return to 1.", 1, 15,
                Default);
        },
        [](TutorialStep& step) {
            const BbCardRef demon = step.Top(OppInPlay);
            step.RotateCards(BbCardRotation::Expended, {demon});
            step.MoveCard(demon, OppAttack, Reason::Attack);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.SetPhase("Attack phase", Phase::Attack, false);
            step.ShowIndicator("EnemyDeploy");
            step.ShowClickableMessage(
                "It appears your opponent is attacking with its demon token! Note that the "
                "token expended (turned sideways) to attack. Expended cards cannot attack "
                "again or block. Right now it is attacking your health.",
                1, 16, Left);
        },
        [](TutorialStep& step) {
            step.SetPhase("Declare blockers", Phase::Block, false);
            step.ShowIndicator("AttackZone");
            step.ShowMessage("Block the attack by dragging your Gorm to the combat zone.", 1, 17, Bottom);
            step.InputDragIntoAttack(step.Top(LocalInPlay));
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Top(LocalInPlay), LocalAttack, Reason::Block);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light(step.Cards(LocalAttack));
            step.ShowMessage("Tap “Pass” to block with this card.", 1, 18, Bottom);
            step.ShowIndicator("BlockButton");
            step.InputSideButton("Pass", "to Your Post-Block Events");
        },
        [](TutorialStep& step) {
            step.RotateCards(BbCardRotation::Flipped, {step.First(LocalAttack)});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light({step.First(LocalAttack), step.First(OppAttack)});
            step.ShowClickableMessage(
                "Gorm flipped to block the Demon token attack. It can't block again this "
                "turn. Now the Demon will attack Gorm instead of you.",
                1, 19, Bottom);
        },
        [](TutorialStep& step) {
            const BbCardRef demon = step.First(OppAttack);
            step.DealDamage(step.First(LocalAttack), 4);
            step.DealDamage(demon, 13);
            step.MoveCard(step.Top(LocalAttack), LocalInPlay);
            step.MoveCard(step.Top(OppAttack), OppInPlay);
            step.RotateCards(BbCardRotation::Normal, {demon});
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.SetPhase("Response Phase", Phase::End, false);
            step.Light({step.Card(OppInPlay, "demon_token")});
            step.ShowClickableMessage(
                "Notice that the Demon Token took 13 damage from Gorm’s Offense value. The "
                "Demon Token breaks because it has only 4 Defense.",
                1, 20, Left);
        },
        [](TutorialStep& step) {
            step.Light({step.Card(OppInPlay, "demon_token")});
            step.ShowClickableMessage(
                "When tokens are broken, they are removed from play instead of being placed "
                "in the discard pile.",
                1, 21, Left);
        },
        [](TutorialStep& step) {
            step.MoveCard(step.Card(OppInPlay, "demon_token"), DestroyToken);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.Light({step.First(LocalInPlay)});
            step.ShowClickableMessage(
                "Gorm also took 4 damage from the Demon Token’s Offense, but it is not broken "
                "because it has 14 Defense.",
                1, 22, Left);
        },

        // The next turn.
        [](TutorialStep& step) {
            step.ShowMessage("Tap the “Start your turn” button to end your opponent's turn and start yours.",
                             1, 23, Default);
            step.ShowIndicator("EndTurnButton");
            step.InputSideButton("Start your turn");
        },
        [](TutorialStep& step) {
            step.SetTurn(true);
            step.ClearDamageCounter(step.First(LocalInPlay));
            step.SetPhase("Main phase", Phase::Main, true);
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 1, 0);
            step.ShowClickableMessage("At the start of your turn, you will:\n-Draw a new card\n-Prepare your "
                                      "champions\n-Refresh your gold",
                                      1, 24, Default);
        },
        [](TutorialStep& step) {
            step.RotateCards(BbCardRotation::Normal, {step.First(LocalInPlay)});
            step.MoveCard(step.Top(LocalDeck), LocalHand);
            step.WaitForAnimation();
        },
        [](TutorialStep& step) {
            step.SetPlayerVar(PlayerIdx::Local, PlayerUiVar::Gold, 1, 0);
            step.ShowClickableMessage(
                "Congratulations on completing the first Quelt tutorial! In the next tutorial "
                "we will learn about Events!",
                1, 25, Default);
        },
    };
}

} // namespace quelt
