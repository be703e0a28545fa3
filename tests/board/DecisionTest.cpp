#include "PlayingFixture.h"

#include "board/cards/BattleboardListCardsManager.h"
#include "board/cards/CardLook.h"
#include "board/cards/CardMotion.h"
#include "board/input/damage/DamageAssignmentManagers.h"
#include "board/input/HandDisplay.h"
#include "board/input/InputModesManager.h"
#include "board/input/SelectTargetForEffectInput.h"
#include "board/input/StandardInput.h"
#include "board/presentation/TipsGenerator.h"
#include "board/ui/BattleboardPanelsManager.h"
#include "board/ui/GameEndPanel.h"
#include "board/ui/RevealWait.h"
#include "board/ui/SettingsPopup.h"
#include "board/ViewPlayer.h"
#include "client/QueltPlayerPrefs.h"
#include "engine/IGameController.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/Selectable.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/WorldRenderer.h"
#include "shell/audio/CardSoundManager.h"
#include "support/Wav.h"
#include "uikit/cards/GridScroller.h"
#include "uikit/cards/ZubCardSystem.h"
#include "uikit/cards/ZubInputAssignment.h"

#include <gmock/gmock.h>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;
using testing::IsEmpty;

namespace {

// Every kind of question, answered by hand: right, wrong, twice, or not at all.
class DecisionTest : public PlayingFixture {
protected:
    ~DecisionTest() override { EXPECT_THAT(Errors, IsEmpty()); }

    void SitWith(const Names& hand) {
        Sit({.Hand = hand,
             .InPlay = {"hunting_raptors", "muse", "forest_troll"},
             .Discard = {"restless_knight", "keeper_of_secrets"},
             .TheirInPlay = {"gorm", "shadow_imp", "standard_bearer"}});
    }
    void BeginWithTheFirstHand() {
        const Scenario start = TwoPlayers();
        Begin(start.Prepared(*Library()).State, [&](GameContext& game) { start.BeginIn(game, *Library()); });
    }
    int Health(int player) const { return Board->State().GetPlayer(player).Health; }
    // Cards of that name there.
    int Count(const std::string& name, CardLocation location) const {
        return static_cast<int>(
            Board->State()
                .GetCards(location, [&](const GameCard& card) { return card.StringId() == name; })
                .size());
    }
    bool CanUse(std::string_view button) { return Get<Selectable>(button).IsInteractable(); }
    void Press(Key key) {
        PressKey(key);
        Rest();
    }
};

TEST_F(DecisionTest, TheFirstHandIsExchangedAsOftenAsWanted) {
    BeginWithTheFirstHand();
    EXPECT_FALSE(Board->CanPass());
    const std::vector<Card> hand = Board->table->Zone("Player.Hand")->elements();
    const float small = Find("Player.Discard/At").Place().Position().z;
    EXPECT_LT(hand[0]->Place().Position().z, small) << "it lies before the table";
    for (const int card : {0, 2, 0}) {
        Click(PixelOf(hand[static_cast<std::size_t>(card)]));
        Rest();
    }
    const int health = Health(0);
    ClickOn("MulliganDone");
    EXPECT_EQ(Notes(), "ResolveTargetedEffectMove");
    EXPECT_EQ(Health(0), health - 1);
    UntilAsked();
    EXPECT_TRUE(Board->Answers.IsPhase());
    EXPECT_EQ(Board->GetGameLog().find("MoveCards"), std::string::npos) << "that is no word for players";
}

TEST_F(DecisionTest, WhoAimsAtACardThatStandsTheEffectIsWarned) {
    Sit({.Hand = {"forced_exile"}, .TheirInPlay = {"warrior_golem", "gorm"}});
    Play("forced_exile");
    const auto warning = [&] {
        return IsShown("Targets/Warning/Text") ? Get<TextMesh>("Targets/Warning/Text").Text() : "";
    };
    EXPECT_EQ(warning(), "");
    ClickCard("warrior_golem");
    Picture("warning");
    EXPECT_EQ(warning(), "This champion is unbanishable");
    ClickCard("gorm");
    EXPECT_EQ(warning(), "");
}

TEST_F(DecisionTest, AFilterLeavesTheChoiceAmongSomeCards) {
    BeginWithTheFirstHand();
    const std::vector<Card> hand = Board->table->Zone("Player.Hand")->elements();
    const CardData& allowed = *hand[1]->Need<ViewCard>().Card();
    SelectTargetForEffectInput& mode = *platform::Find<SelectTargetForEffectInput>();
    std::vector<std::size_t> refused;
    mode.inputFilter = {
        {zub::Format("{0} ({1})", allowed.StringId, allowed.Id)}, "", [&](const auto& answer) {
            refused.push_back(std::get<std::vector<EffectTarget>>(answer).size());
            return false;
        }};
    for (const std::size_t card : {1, 0, 2}) {
        Click(PixelOf(hand[card]));
        Rest();
    }
    ClickOn("MulliganDone");
    EXPECT_THAT(refused, testing::ElementsAre(1));
    EXPECT_EQ(Notes(), "");
    mode.inputFilter.reset();
    ClickOn("MulliganDone");
    EXPECT_EQ(Notes(), "ResolveTargetedEffectMove");
}

TEST_F(DecisionTest, AModeCanGetItsStatesFromElsewhere) {
    SitWith({"standard_bearer"});
    StandardInput& mode = *platform::Find<StandardInput>();
    const Card player = Board->myPlayer->Owner();
    EXPECT_EQ(mode.EvaluateStatePlayer(player), "Default");
    EXPECT_EQ(mode.EvaluateStatePlayer(Of("standard_bearer")), "NotViewable");
    mode.inputFilter = {{"standard_bearer"}, "", {}};
    EXPECT_EQ(mode.EvaluateStatePlayer(player), "NotViewable");

    mode.customEvaluator = [](const Card&) { return "NotViewable"; };
    mode.Initialize(*Board->cardSystem);
    Play("standard_bearer");
    EXPECT_EQ(Notes(), "") << "no card can be used";
}

TEST_F(DecisionTest, CardsOfTheFirstHandTellWhatTheyCostWhileTheyAreChosen) {
    BeginWithTheFirstHand();
    const std::vector<Card> hand = Board->table->Zone("Player.Hand")->elements();
    const auto prices = [&] {
        std::string all;
        for (const Card& on : {hand[1], hand[4], Board->myPlayer->playerInfoCanvas}) {
            const auto price = on->InChildren<TargetDamageAssignmentManager>();
            all += (price ? price->currentDamageValue->PlainText() : "none") + " ";
        }
        return all;
    };
    const auto click = [&](std::size_t card) {
        Click(PixelOf(hand[card]));
        Rest();
    };
    EXPECT_EQ(prices(), "none none none ");
    click(1);
    click(4);
    EXPECT_EQ(prices(), "−1 −1 −2 ");
    Picture("mulligan");
    click(1);
    EXPECT_EQ(prices(), "none −1 −1 ");
    ClickOn("MulliganDone");
    EXPECT_EQ(prices(), "none none none ");
}

TEST_F(DecisionTest, AWindowThatChangesItsShapeMisplacesNoHand) {
    SitWith({"gorm", "muse"});
    const auto places = [this] {
        std::vector<Vector3> places;
        for (const char* mark : {"Player.Hand/From", "Player.Hand/To"})
            places.push_back(Find(mark).Place().Position());
        return places;
    };
    const auto change = [this](int height) {
        Window.SetSize(1280, height);
        Rest();
    };
    const std::vector<Vector3> usual = places();
    HandDisplay& display = Get<HandDisplay>("HandDisplay");
    display.Show();
    Rest();
    const std::vector<Vector3> large = places();
    change(800);
    EXPECT_TRUE(places() == large);
    display.Hide();
    change(720);
    EXPECT_TRUE(places() == usual);
}

TEST_F(DecisionTest, AnyCardOfTwoPilesCanBeChosen) {
    Sit({.Hand = {"corpse_taker"},
         .Discard = {"restless_knight", "keeper_of_secrets", "gorm"},
         .TheirDiscard = {"muse", "shadow_imp"}});
    Play("corpse_taker");
    ClickCard("gorm"); // the top of its pile
    Picture("pile");
    ClickCard("restless_knight");
    ClickOn("List/Frame/Shut");
    ClickCard("shadow_imp");
    ClickCard("muse"); // in place of the other
    Press(Key::Return);
    EXPECT_EQ(Notes(), "PlayCardMove");
    EXPECT_EQ(Board->State().GetPlayer(1).Banished().size(), 1u);
    EXPECT_FALSE(IsShown("List"));
}

TEST_F(DecisionTest, ACardThatAsksCanBeTakenBack) {
    const Names cards{"lightning_storm", "rain_of_fire", "plague", "forced_exile", "angel_of_death"};
    SitWith(cards);
    for (const std::string& card : cards) {
        Play(card);
        Picture("ask_" + card);
        EXPECT_FALSE(Board->CanPass()) << card;
        Frames(10, 0.05); // boxes take no hasty keys
        Press(Key::Escape);
        UntilAsked();
        EXPECT_TRUE(Board->CanPass()) << card;
        EXPECT_EQ(Of(card)->Parent()->Name(), "Player.Hand");
    }
    EXPECT_EQ(Notes(), "");
}

TEST_F(DecisionTest, WhoHasNobodyLeftToAttackMayPass) {
    Sit({.InPlay = {"lamplighter"}, .TheirInPlay = {"sootwing_tempter"}, .Gold = 0});
    EXPECT_FALSE(Board->CanPass());
    EXPECT_EQ(Get<Label>("Warning").Text(), "You must attack (Sootwing Tempter)");
    EXPECT_TRUE(IsShown("Me/Warned"));
    Picture("must_attack");
    ClickOn("WhyNoPass");
    EXPECT_TRUE(IsShown("Menus/Message"));
    Press(Key::Escape);
    ClickCard("lamplighter");
    ClickOn("Power1"); // expends it
    UntilAsked();
    EXPECT_FALSE(IsShown("Warning"));
    EXPECT_FALSE(IsShown("Me/Warned"));
    Picture("may_pass");
    Notes();
    ClickOn("WhyNoPass"); // the corner of "Pass", now
    EXPECT_EQ(Notes(), "PassMove");
}

TEST_F(DecisionTest, WhoRevealsCardsReadsWhatTheirNumberIsFor) {
    Sit({.Hand = {"moonwell_oracle", "muse", "amnesia"}, .TheirInPlay = {"gorm", "shadow_imp"}});
    const auto question = [this] { return Get<TextMesh>("Targets/Description").Text(); };
    Play("moonwell_oracle");
    EXPECT_EQ(question(), "Select any number of cards to reveal. X is how many you choose.");
    ClickCard("muse");
    ClickCard("amnesia");
    ClickOn("Targets/Buttons/Done");
    EXPECT_EQ(question(), "Return up to 2 target opposing champions to their owners' hands.");
}

TEST_F(DecisionTest, OnlyAWholeSelectionIsSentAndOnlyOnce) {
    SitWith({"forced_exile"});
    Play("forced_exile");
    EXPECT_FALSE(CanUse("Targets/Buttons/Done"));
    ClickCard("shadow_imp"); // too weak: it is only shown
    EXPECT_TRUE(Find("Sheet").IsActive());
    Press(Key::Escape);
    Press(Key::Return);
    EXPECT_EQ(Notes(), "");
    ClickCard("hunting_raptors");
    ClickCard("gorm"); // takes its place
    Picture("targets");
    const Vector2 done = MiddleOf(Find("Targets/Buttons/Done"));
    Click(done);
    Click(done);
    Rest();
    EXPECT_EQ(Notes(), "PlayCardMove");
    EXPECT_EQ(Count("gorm", CardLocation::InPlay), 0);
    EXPECT_EQ(Count("hunting_raptors", CardLocation::InPlay), 1);
}

TEST_F(DecisionTest, DamageOfAnEventIsSharedOut) {
    SitWith({"lightning_storm", "rain_of_fire"});
    Play("lightning_storm");
    Drag(PixelOf(Of("lightning_storm")), PixelOf(Of("shadow_imp"))); // it can stand 2
    Rest();
    EXPECT_FALSE(CanUse("Apply"));
    ClickCard("gorm");
    for (int i = 0; i < 6; ++i) ClickOn("Plus"); // only 4 are left
    Picture("damage");
    ClickOn("Pair/Done");
    ClickOn("Apply");
    EXPECT_EQ(Notes(), "PlayCardMove");
    EXPECT_EQ(Count("shadow_imp", CardLocation::InPlay), 0);
    EXPECT_EQ(Of("gorm")->Need<ViewCard>().Card()->Damage, 4);

    UntilAsked();
    const int health = Health(1);
    Play("rain_of_fire");
    ClickCard("gorm");
    ClickCard("gorm"); // has its share, so that it is only shown
    EXPECT_EQ(Of("gorm")->InChildren<TargetDamageAssignmentManager>()->currentDamageValue->PlainText(),
              "4+6 / 14")
        << "with its wounds";
    Press(Key::Escape);
    Drag(PixelOf(Of("rain_of_fire")), PixelOf(Board->oppPlayer->Owner()) + Vector2{-48, 0});
    Rest();
    EXPECT_FALSE(CanUse("Apply"));
    ClickCard("standard_bearer");
    Picture("amounts");
    ClickOn("Apply");
    EXPECT_EQ(Notes(), "PlayCardMove");
    EXPECT_EQ(Health(1), health - 4);
    EXPECT_EQ(Of("gorm")->Need<ViewCard>().Card()->Damage, 10);
}

TEST_F(DecisionTest, ALineLightsUpWhatItWouldHit) {
    SitWith({"rain_of_fire"});
    Play("rain_of_fire");
    ClickCard("shadow_imp"); // takes nothing more
    const auto isLit = [this](const char* name) {
        auto& face = Of(name)->Need<ViewCard>().look->face->Need<WorldRenderer>();
        return face.Material()->GetColor("_EmissionColor").r > 0;
    };
    PointAt(PixelOf(Of("rain_of_fire")));
    PressDown();
    for (const char* name : {"gorm", "shadow_imp", "standard_bearer"}) {
        PointAt(PixelOf(Of(name)));
        EXPECT_EQ(isLit(name), name != std::string("shadow_imp")) << name;
    }
    LetGo();
    Rest();
    for (const char* name : {"gorm", "standard_bearer"}) EXPECT_FALSE(isLit(name)) << name;
}

TEST_F(DecisionTest, TheLastBlowMayBeHarderThanNeeded) {
    Sit({.Hand = {"lightning_storm"}, .TheirInPlay = {"shadow_imp"}, .TheirHealth = 2});
    Play("lightning_storm");
    const Vector2 opponent = PixelOf(Board->oppPlayer->Owner()) + Vector2{-48, 0};
    for (const Vector2 target : {PixelOf(Of("shadow_imp")), opponent, opponent}) {
        EXPECT_FALSE(CanUse("Apply"));
        Drag(PixelOf(Of("lightning_storm")), target);
        Rest();
    }
    ClickOn("Apply");
    EXPECT_EQ(Notes(), "PlayCardMove");
    EXPECT_EQ(Health(1), -2);
}

TEST_F(DecisionTest, AlternativesAreCardsAndTriggersAreALine) {
    SitWith({"plague", "angel_of_death", "soul_hunter"});
    Play("plague");
    Frames(10, 0.05);
    Picture("choice");
    const std::size_t cards = Board->table->Zone("Player.Hand")->elements().size();
    ClickOn("A1");
    EXPECT_EQ(Notes(), "PlayCardMove");
    UntilAsked();
    EXPECT_EQ(Board->table->Zone("Player.Hand")->elements().size(), cards + 2);
}

TEST_F(DecisionTest, ChampionsAreGatheredForAnAttack) {
    SitWith({});
    Drag(PixelOf(Of("forest_troll")), {640, 450});
    Rest();
    ClickCard("forest_troll");
    EXPECT_EQ(Of("forest_troll")->Parent()->Name(), "Player.InPlay") << "the last one was taken back";
    Drag(PixelOf(Of("forest_troll")), {640, 450});
    Rest();
    ClickCard("hunting_raptors");
    Picture("attack");
    Press(Key::Escape);
    EXPECT_EQ(Notes(), "");
    ClickCard("hunting_raptors");
    ClickOn("Use1");
    Picture("attack_one");
    Press(Key::Return);
    Press(Key::Return);
    EXPECT_EQ(Notes(), "DeclareAttackersMove");
    EXPECT_EQ(Board->State().GetCombatants(0).size(), 1u);
}

TEST_F(DecisionTest, TheLogTellsAnAttackOnceHoweverItWasGathered) {
    SitWith({});
    std::vector<int> attackers;
    for (const char* name : {"forest_troll", "hunting_raptors"})
        attackers.push_back(Of(name)->Need<ViewCard>().Card()->Id);
    Board->ExecuteMove(std::make_shared<DeclareAttackersMove>(attackers, false));
    Rest();
    const std::string log = zub::ToLower(Board->GetGameLog());
    const std::size_t first = log.find("declares attackers");
    EXPECT_NE(first, std::string::npos);
    EXPECT_EQ(log.find("declares attackers", first + 1), std::string::npos) << log;
}

TEST_F(DecisionTest, GatheredChampionsFightOnlyOnceTheyAreSent) {
    QueltPlayerPrefs::BattlePassEnabled.SetValue(true);
    SitWith({"lightning_storm"});
    const auto gather = [this] {
        Drag(PixelOf(Of("forest_troll")), {640, 450});
        Rest();
        EXPECT_EQ(Of("forest_troll")->Parent()->Name(), "Player.Combat");
    };
    gather();
    Frames(30, 0.05);
    for (const char* button : {"Pass", "SkipFight", "EndTurn"}) EXPECT_FALSE(CanUse(button)) << button;
    for (const char key : {'p', 'f', 'e'}) Press(Key(key));
    EXPECT_EQ(Notes(), "");
    // Whatever else ends the phase.
    Board->ExecuteMove(std::make_shared<PassMove>());
    Rest();
    EXPECT_EQ(Of("forest_troll")->Parent()->Name(), "Player.InPlay");
    UntilAsked();
    Notes();

    // What the rules refuse has not been played.
    Play("lightning_storm");
    EXPECT_EQ(Of("lightning_storm")->Parent()->Name(), "Player.SpellCast");
    EXPECT_THROW(Board->ExecuteMove(std::make_shared<ResolveEffectMove>(77)), zub::Error);
    Rest();
    EXPECT_EQ(Of("lightning_storm")->Parent()->Name(), "Player.Hand");
}

TEST_F(DecisionTest, TheEndFromOutsideClosesWhateverIsOpen) {
    SitWith({"forest_troll"});
    ClickOn("MenuButton");
    ClickCard("muse");
    Board->GameController()->ExecuteMove(std::make_shared<ConcedeMove>(1), true);
    EXPECT_FALSE(Board->CanPass());
    for (int i = 0; i < 100; ++i) Frame(0.05);
    Picture("over");
    EXPECT_FALSE(Board->Answers.IsOpen());
    EXPECT_FALSE(Board->uiController->settingsPopup->Owner().IsActive());
    EXPECT_FALSE(Find("Words/Card").IsActive());
}

// The list waits until they have arrived, and there is always a way back to the table.
TEST_F(DecisionTest, APileCanBeClickedWhileChampionsAreGathered) {
    Sit({.InPlay = {"hunting_raptors", "muse", "forest_troll"},
         .Discard = {"restless_knight", "keeper_of_secrets"},
         .TheirInPlay = {"gorm"},
         .TheirDiscard = {"shadow_imp"}});
    const Vector2 mine = PixelOf(Of("keeper_of_secrets")), theirs = PixelOf(Of("shadow_imp"));
    Drag(PixelOf(Of("forest_troll")), {640, 450});
    Click(theirs);
    Click(mine);
    Drag(PixelOf(Of("muse")), {640, 450});
    Rest();
    EXPECT_EQ(Get<TextMesh>("List/Frame/Name").Text(), "Your Discard Pile");
    EXPECT_EQ(Board->uiController->listCardsManager->gridScroller->Count(), 2);
    Picture("pile_while_gathering");
    ClickOn("List/Frame/Shut");
    EXPECT_FALSE(IsShown("List"));
    Press(Key::Return);
    EXPECT_EQ(Notes(), "DeclareAttackersMove");
}

// In the other player's turn the pile stays as it is, and the list shows copies.
TEST_F(DecisionTest, AListOfCopiesHasTheCardsThatWereOnTheirWay) {
    Sit({.Hand = {"muse"}, .Discard = {"keeper_of_secrets"}});
    Board->GameController()->Discard(1, false);
    ASSERT_TRUE(Board->uiController->ZoomCardsList(Of("keeper_of_secrets"), true));
    Rest();
    ASSERT_TRUE(IsShown("List"));
    EXPECT_EQ(Board->uiController->listCardsManager->gridScroller->Count(), 2);
}

TEST_F(DecisionTest, EscapeOpensTheMenuWhereNothingCanBeCancelled) {
    const auto expectMenu = [this](const char* when) {
        Press(Key::Escape);
        EXPECT_TRUE(IsShown("Menu")) << when;
        Press(Key::Escape);
        EXPECT_FALSE(IsShown("Menu")) << when;
    };
    BeginWithTheFirstHand();
    expectMenu("while the first hand is exchanged");
    ClickOn("MulliganDone");
    UntilAsked();
    expectMenu("in the own turn");
    Board->SetInputMode(Board->inputModes->nullInputOppMode);
    expectMenu("in the opponent's turn");
    Board->choiceEffectsPopup->Reset(false, nullptr);
    Board->choiceEffectsPopup->ShowInstantly();
    Rest();
    expectMenu("while triggers wait to be ordered");
}

TEST_F(DecisionTest, AConcessionWaitsForNothing) {
    SitWith({"lightning_storm"});
    Board->Queue().Add(Board->uiController->WaitUiClick());
    Frames(10, 0.05);
    const Object& notice = *Board->uiController->clickWait->okButton;
    ASSERT_TRUE(notice.IsActive());
    Board->uiController->ConcedeClick();
    Frames(80, 0.05);
    EXPECT_FALSE(notice.IsActive());
    EXPECT_TRUE(Board->uiController->panels->gameEndPanel->Owner().IsActive());
}

TEST_F(DecisionTest, ADoubleClickChoosesATarget) {
    SitWith({"forced_exile"});
    Play("forced_exile");
    const Vector2 target = PixelOf(Of("gorm"));
    Click(target);
    Click(target);
    Press(Key::Return);
    EXPECT_EQ(Notes(), "PlayCardMove");
}

TEST_F(DecisionTest, WhatBreaksUnderThePointerLiesBelowTheCountOfItsPile) {
    SitWith({"no_escape"});
    Play("no_escape");
    ClickCard("shadow_imp");
    Press(Key::Return);
    ASSERT_EQ(Of("shadow_imp")->Parent()->Name(), "Opp.Discard");
    EXPECT_EQ(Of("shadow_imp")->Need<CardMotion>().body->Need<DrawGroup>().Order, 0);
}

TEST_F(DecisionTest, ChampionsStayWhereTheyAreWhileOthersStepIn) {
    SitWith({});
    const Vector2 muse = PixelOf(Of("muse")), raptors = PixelOf(Of("hunting_raptors"));
    ClickCard("muse"); // its powers open
    Press(Key::Escape);
    Drag(muse, {640, 450});
    Rest();
    EXPECT_EQ(Of("muse")->Parent()->Name(), "Player.Combat");
    EXPECT_EQ(PixelOf(Of("hunting_raptors")), raptors);
    Press(Key::Escape);
    EXPECT_EQ(PixelOf(Of("muse")), muse);
    // Two of them.
    Drag(muse, {640, 450});
    Rest();
    Drag(raptors, {640, 450});
    Rest();
    Press(Key::Escape);
    EXPECT_EQ(PixelOf(Of("muse")), muse);
    EXPECT_EQ(PixelOf(Of("hunting_raptors")), raptors);
    // In haste.
    Drag(muse, {640, 450});
    Drag(raptors, {640, 450});
    Rest();
    Press(Key::Return);
    EXPECT_EQ(Board->State().GetCombatants(0).size(), 2u);
}

// The other side attacks with all it has.
class DefenceTest : public DecisionTest {
protected:
    GameMovePtr Answer(const GameContext& game) override {
        std::vector<int> attackers;
        for (const ActionCard& card : PhaseInfo(game, false).ActionCards)
            if (card.CanAttack) attackers.push_back(card.Id);
        if (attackers.empty() || game.State.ResolvingTriggers()) return DecisionTest::Answer(game);
        return std::make_shared<DeclareAttackersMove>(attackers, false);
    }
};

TEST_F(DefenceTest, AdviceCountsEveryChosenBlocker) {
    QueltPlayerPrefs::Tips.SetValue(true);
    Sit({.InPlay = {"hunting_raptors", "gorm", "gorm"}, .TheirInPlay = {"forest_troll"}});
    for (int i = 0; i < 8 && Board->State().Phase().Name() != GamePhaseEnum::Block; ++i) {
        Board->ExecuteMove(std::make_shared<PassMove>());
        UntilAsked();
    }
    ASSERT_EQ(Board->State().Phase().Name(), GamePhaseEnum::Block);
    const auto advice = [this] { return Get<TextMesh>("Hints/Sheet/Words").Text(); };
    std::vector<int> blockers;
    for (const int which : {0, 1}) {
        const Card gorm = Of("gorm", which);
        blockers.push_back(gorm->Need<ViewCard>().Card()->Id);
        ClickCard("gorm", which);
        if (which == 0) ClickOn("Use1");
        Picture("block_advice" + std::to_string(which));
        EXPECT_EQ(advice(), zub::Join(TipsGenerator::Block(Board->State(), blockers), "\n"));
    }
}

TEST_F(DefenceTest, AFightIsSkippedOnlyWhileThereIsOne) {
    QueltPlayerPrefs::BattlePassEnabled.SetValue(true);
    Sit({.Hand = {"lightning_storm"}, .InPlay = {"gorm"}, .TheirInPlay = {"forest_troll"}});
    PointAt("Pass");
    PressDown(PointerButton::Right);
    LetGo(PointerButton::Right);
    Rest();
    EXPECT_TRUE(CanUse("EndTurnToo"));
    for (const char* button : {"SkipFight", "SkipFightToo"}) EXPECT_FALSE(CanUse(button)) << button;
    ClickOn("SkipFightToo");
    Press(Key('f'));
    EXPECT_EQ(Notes(), "");
    for (int i = 0; i < 8 && Board->State().Phase().Name() != GamePhaseEnum::Block; ++i) {
        Board->ExecuteMove(std::make_shared<PassMove>());
        UntilAsked();
    }
    Notes();
    EXPECT_TRUE(CanUse("SkipFight"));
    Press(Key('f'));
    EXPECT_THAT(Notes(), testing::StartsWith("PassMove"));
}

TEST_F(DefenceTest, TheSecondHalfOfADoubleClickPassesNoBlocks) {
    Sit({.Hand = {"lightning_storm"}, .InPlay = {"gorm"}, .TheirInPlay = {"forest_troll"}});
    const auto phase = [this] { return Board->State().Phase().Name(); };
    for (const bool byKey : {false, true}) {
        SCOPED_TRACE(byKey ? "key" : "button");
        for (int i = 0; i < 12 && phase() != GamePhaseEnum::Attack_Opp_Events; ++i) {
            Board->ExecuteMove(std::make_shared<PassMove>());
            UntilAsked();
        }
        Notes();
        const auto pass = [&] {
            byKey ? PressKey(Key('p')) : Click("Pass");
            Frames(3, 0.05);
        };
        pass();
        ASSERT_TRUE(Board->CanPass());
        pass();
        EXPECT_EQ(phase(), GamePhaseEnum::Block);
        EXPECT_EQ(Notes(), "PassMove");
        Frames(2, 0.05);
        pass(); // and the next click counts again
        EXPECT_EQ(Notes(), "PassMove");
        UntilAsked();
    }
}

// The other side spends its gold.
class SpenderTest : public DecisionTest {
protected:
    GameMovePtr Answer(const GameContext& game) override {
        for (const ActionCard& card : PhaseInfo(game, false).ActionCards)
            if (card.CanPlay && !game.State.ResolvingTriggers())
                return std::make_shared<PlayCardMove>(card.Id, std::vector<EffectInputPtr>{}, false);
        return DecisionTest::Answer(game);
    }
};

TEST_F(SpenderTest, TheWarningBeforeAWasteOfGoldEndsWithTheGame) {
    Sit({.Hand = {"lightning_storm"}, .TheirHand = {"restless_knight"}});
    ClickOn("EndTurn");
    UntilAsked();
    Notes();
    for (const bool isOver : {false, true}) {
        ClickOn("Pass");
        Picture("warning");
        EXPECT_TRUE(IsShown("Menus/Message"));
        if (isOver)
            Board->GameController()->ExecuteMove(std::make_shared<ConcedeMove>(1), true);
        else
            PressKey(Key::Escape);
        Rest();
        EXPECT_FALSE(IsShown("Menus/Message"));
    }
    EXPECT_EQ(Notes(), "");
}

// The other side blocks with all it has.
class FightTest : public DecisionTest {
protected:
    GameMovePtr Answer(const GameContext& game) override {
        std::vector<int> blockers;
        for (const ActionCard& card : PhaseInfo(game, false).ActionCards)
            if (card.CanBlock) blockers.push_back(card.Id);
        if (blockers.empty() || game.State.ResolvingTriggers()) return DecisionTest::Answer(game);
        return std::make_shared<DeclareBlockersMove>(blockers);
    }
    // Until his damage is to be shared out.
    void AttackWith(const char* champion) {
        ClickCard(champion);
        ClickOn("Use1");
        Press(Key::Return);
        for (int i = 0; i < 4; ++i) {
            UntilAsked();
            if (!Board->Answers.IsPhase()) break;
            ClickOn("Pass");
        }
        Notes();
    }
};

TEST_F(FightTest, TheAttackerSharesOutHisDamage) {
    SitWith({});
    AttackWith("hunting_raptors");
    ASSERT_FALSE(Board->Answers.IsPhase());
    Picture("fight");
    EXPECT_TRUE(CanUse("Apply")) << "as the rules propose";
    ClickOn("Reset");
    EXPECT_FALSE(CanUse("Apply"));
    ClickCard("shadow_imp");
    Picture("fight_pair");
    ClickOn("Pair/Done");
    ClickCard("gorm");
    ClickOn("Pair/Done");
    Picture("fight_done");
    ClickOn("Apply");
    EXPECT_EQ(Notes(), "ResolveAssignDamageEffectMove");
    EXPECT_EQ(Count("shadow_imp", CardLocation::InPlay), 0);
}

TEST_F(FightTest, AQuestionCanBeAnsweredThatFollowsOneForTheOpponent) {
    Sit({.InPlay = {"tireless_lancer", "bellowing_minotaur"}, .TheirInPlay = {"angel_of_death"}});
    std::vector<int> attackers;
    for (const char* name : {"tireless_lancer", "bellowing_minotaur"})
        attackers.push_back(Of(name)->Need<ViewCard>().Card()->Id);
    Board->ExecuteMove(std::make_shared<DeclareAttackersMove>(attackers, false));
    Rest(); // his blocker's damage is shared out, too
    Notes();
    Picture("question_after_theirs");
    ClickOn("Button-Do nothing.");
    EXPECT_EQ(Notes(), "ResolveChoiceEffectMove");
}

TEST_F(FightTest, DeathTouchIsSeenOnWhoeverItBreaks) {
    Sit({.InPlay = {"medusa"}, .TheirInPlay = {"gorm", "shadow_imp"}});
    AttackWith("medusa");
    Picture("fight_death_touch");
    const auto mark = Of("gorm")->InChildren<TargetDamageAssignmentManager>();
    ASSERT_TRUE(mark);
    EXPECT_EQ(mark->currentDamageValue->PlainText(), "4 / 14");
    EXPECT_TRUE(mark->breaks->IsActive());
    EXPECT_TRUE(Of("medusa")->InChildren<SourceDamageAssignmentManager>()->deathTouchIcon->IsActive());
}

TEST_F(FightTest, BreakthroughIsSeenOnWhoeverHasIt) {
    Sit({.InPlay = {"juggernaut"}, .TheirInPlay = {"gorm", "shadow_imp"}});
    AttackWith("juggernaut");
    Picture("fight_breakthrough");
    const auto mark = Of("juggernaut")->InChildren<SourceDamageAssignmentManager>();
    ASSERT_TRUE(mark && mark->breakthroughDamageIcon);
    EXPECT_TRUE(mark->breakthroughDamageIcon->IsActive());
    EXPECT_FALSE(mark->deathTouchIcon->IsActive());
}

TEST_F(DecisionTest, ThePlayerSaysWhichEffectComesFirst) {
    Sit({.Hand = {"angel_of_death", "plague", "wither"},
         .Discard = {"soul_hunter"},
         .TheirInPlay = {"gorm"}});
    Play("angel_of_death");
    Frames(10, 0.05);
    Picture("order");
    const int health = Health(1);
    ClickOn("Button-Your opponent loses 2 health. Gain 2 health.");
    UntilAsked();
    EXPECT_EQ(Health(1), health - 2);
    Picture("order_next");
}

TEST_F(DecisionTest, PowersAreUsedOnTheTableAndFromThePile) {
    SitWith({});
    ClickCard("muse");
    Picture("powers");
    ClickCard("muse");
    EXPECT_TRUE(Find("Sheet").IsActive()) << "a second click shows the card";
    Press(Key::Escape);
    ClickCard("muse");
    ClickOn("Power1");
    EXPECT_EQ(Notes(), "PlayPowerMove");
    UntilAsked();
    ClickCard("restless_knight");
    ClickCard("restless_knight");
    ClickOn("Use1");
    UntilAsked();
    EXPECT_EQ(Notes(), "PlayPowerMove");
    EXPECT_EQ(Count("restless_knight", CardLocation::Hand), 1);
}

TEST_F(DecisionTest, PlayersAmongTheTargetsGetTheirOwnInput) {
    SitWith({});
    const Handle<ZubInputAssignment> assignment = Object::Make("Aim")->Add<ZubInputAssignment>();
    std::vector<const Object*> assigned;
    assignment->OnAssignTarget.Add([&](const Card& target) { assigned.push_back(target.Get()); });
    TargetedEffectInfo effect;
    effect.Targets = {{0, TargetType::Card}, {1, TargetType::Player}};
    Board->UpdatePlayersEffectMode(effect, assignment);
    EXPECT_THAT(assigned, testing::ElementsAre(&Board->oppPlayer->Owner()));
}

TEST_F(DecisionTest, WhatComesIntoPlayIsHeard) {
    SitWith({"standard_bearer"});
    const Handle<CardSoundManager> voices = Object::Make("Voices")->Add<CardSoundManager>();
    voices->audioSource = voices->Owner().Add<SoundSource>();
    // No sounds of single cards are loaded for it.
    voices->defaultClip = SoundClip::Decode("voice", WavOf(1000));
    Board->cardSoundManager = voices;
    const long before = voices->defaultClip->Samples().use_count();
    Play("standard_bearer");
    EXPECT_GT(voices->defaultClip->Samples().use_count(), before);
}

TEST_F(DecisionTest, NobodyPassesByAccident) {
    SitWith({"forest_troll"});
    const Vector2 pass = MiddleOf(Find("Pass"));
    // Held, and let go beside the further buttons.
    PointAt(pass);
    PressDown();
    Frames(20, 0.05);
    Picture("pass_options");
    PointAt(Vector2{300, 300});
    LetGo();
    Rest();
    EXPECT_EQ(Notes(), "");
    Click(pass);
    Click(pass);
    Press(Key('p'));
    EXPECT_EQ(Notes(), "PassMove");
    UntilAsked();
    PointAt(MiddleOf(Find("Pass")));
    PressDown();
    Frames(20, 0.05);
    PointAt("EndTurnToo");
    LetGo();
    Rest();
    EXPECT_EQ(Notes(), "PassMove");
}

TEST_F(DecisionTest, TooManyCardsAreDiscardedAtTheEndOfTheTurn) {
    SitWith(Names(13, "forest_troll"));
    ClickOn("EndTurn");
    Notes();
    UntilAsked();
    ASSERT_FALSE(Board->Answers.IsPhase());
    Picture("discard");
    const auto* prompt = dynamic_cast<const TargetedEffectInfo*>(Board->State().EffectsQueue().front().get());
    ASSERT_TRUE(prompt);
    // Its neighbour leaves the mark of a chosen card uncovered.
    const std::vector<Card>& hand = Board->table->Zone("Player.Hand")->elements();
    Click(PixelOf(hand[0]) - Vector2{40, 0});
    Rest();
    const Vector2 neighbour = PixelOf(hand[1]);
    EXPECT_LT(MiddleOf(Find("ChosenMark(Clone)/Check")).x + 15, neighbour.x - 55);
    Click(PixelOf(hand[0]) - Vector2{40, 0});
    Rest();
    for (int i = 0; i < prompt->MinTargets; ++i) {
        Drag(PixelOf(Board->table->Zone("Player.Hand")->elements()[0]), PixelOf(Find("Player.Discard")));
        Rest();
    }
    EXPECT_EQ(Notes(), "ResolveTargetedEffectMove");
    EXPECT_EQ(Count("forest_troll", CardLocation::Discard), prompt->MinTargets);
}

} // namespace
