// The tutorials as their scripts have them, on a board that nobody sees.
#include "campaign/tutorial/scripts/TutorialScripts.h"
#include "campaign/tutorial/TutorialController.h"
#include "campaign/tutorial/TutorialStep.h"
#include "campaign/tutorial/view/BbCardMap.h"
#include "campaign/tutorial/view/InputTargetsController.h"
#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "RecordingView.h"

#include <gmock/gmock.h>

using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;
using enum quelt::BbScroller;

namespace {

using Texts = std::vector<std::string>;

// What a player would touch next. None when the screen gives no way to go on.
std::function<void()> wayOn(const BbUiAllScreen& screen) {
    if (const auto* box = screen.Screen ? std::get_if<InputTargetScreen>(&*screen.Screen) : nullptr)
        if (box->OnDone) return box->OnDone;
    for (const auto& [card, inputs] : screen.CardInputs)
        if (inputs && inputs->Highlight != BbCardHighlight::Selected)
            return inputs->OnDrop ? inputs->OnDrop : inputs->OnLeftClick;
    for (const BbButton& button : screen.Buttons)
        if (button.OnClick) return button.OnClick;
    if (screen.PopupButton) return screen.PopupButton->OnClick;
    if (!screen.Screen) return {};
    if (const auto* zoom = std::get_if<ZoomCardScreen>(&*screen.Screen)) return zoom->OnExit;
    if (const auto* pile = std::get_if<ZoomScrollerScreen>(&*screen.Screen)) return pile->OnExit;
    if (const auto* banished = std::get_if<BanishScreen>(&*screen.Screen)) return banished->OnExit;
    if (const auto* victory = std::get_if<VictoryUiScreen>(&*screen.Screen)) return victory->OnVictoryClick;
    if (const auto* choice = std::get_if<TutorialInputChoice>(&*screen.Screen))
        for (const InputChoice& one : choice->Choices)
            if (one.IsActive) return one.OnAbilitySelect;
    return {};
}

class ScriptsTest : public testing::Test {
protected:
    void Start(TutorialScript& script) {
        const auto tutorial = std::make_shared<TutorialController>();
        tutorial->Start(View, script, [this] { ++Finished; });
        Tutorial = tutorial;
    }
    void Play(int number) {
        Start(*TutorialUtils::GetTutorialScriptByNumber(number));
        for (int touches = 0; !Finished; ++touches) {
            const auto next = wayOn(View.Screen);
            ASSERT_TRUE(next && touches < 200) << "No way on after: " << View.Messages.back().Message;
            next();
        }
    }
    // A single step, which is shown at once.
    void Run(const TutorialScript::StepAction& action) {
        TutorialStep([this] { ++Finished; }, View).Run(action);
    }

    RecordingView View;
    std::weak_ptr<TutorialController> Tutorial;
    int Finished = 0;
};

struct Ending {
    int Tutorial;
    int Clips;
    Texts Hand, InPlay, Discard, OppInPlay, OppDiscard, Destroyed;
};

class WholeTutorial : public ScriptsTest, public testing::WithParamInterface<Ending> {};

TEST_P(WholeTutorial, LeadsToItsEndWithAllThatIsSpoken) {
    const Ending& end = GetParam();
    Play(end.Tutorial);
    int clip = 0;
    for (const BbMessage& message : View.Messages) {
        EXPECT_EQ(message.TutorialNumber, end.Tutorial);
        EXPECT_EQ(message.AudioNumber, ++clip) << message.Message;
    }
    EXPECT_EQ(clip, end.Clips);
    EXPECT_EQ(View.Ids(LocalHand), end.Hand);
    EXPECT_EQ(View.Ids(LocalInPlay), end.InPlay);
    EXPECT_EQ(View.Ids(LocalDiscard), end.Discard);
    EXPECT_EQ(View.Ids(OppInPlay), end.OppInPlay);
    EXPECT_EQ(View.Ids(OppDiscard), end.OppDiscard);
    EXPECT_EQ(View.Ids(DestroyToken), end.Destroyed);
}

INSTANTIATE_TEST_SUITE_P(
    Tutorials, WholeTutorial,
    testing::Values(Ending{1,
                           25,
                           {"angel_of_light", "flash_fire", "sea_titan", "ancient_chant", "palace_guard"},
                           {"gorm"},
                           {},
                           {},
                           {"medusa"},
                           {"demon_token"}},
                    Ending{2,
                           18,
                           {"pyrosaur", "psionic_assault", "palace_guard", "ancient_chant"},
                           {"zombie_token", "zombie_token"},
                           {"the_risen"},
                           {},
                           {"fiery_demise"},
                           {"zombie_token"}},
                    Ending{3,
                           16,
                           {"palace_guard", "angel_of_mercy", "wolf_s_call", "inner_peace", "memory_spirit"},
                           {"dark_knight"},
                           {"fiery_demise", "apocalypse"},
                           {},
                           {"zombie_token", "demon_breach"},
                           {"demon_token", "demon_token", "demon_token"}},
                    Ending{4,
                           17,
                           {"ulvokh_s_curse", "drinker_of_blood", "banishment"},
                           {},
                           {"angel_of_death", "inheritance_of_the_meek"},
                           {},
                           {"lurking_giant", "gorm"},
                           {}},
                    Ending{5,
                           11,
                           {"angel_of_light", "flash_fire", "silver_dragon", "demon_breach"},
                           {"demon_token"},
                           {},
                           {},
                           {"lurking_giant"},
                           {"demon_token", "demon_token"}}),
    [](const auto& info) { return std::to_string(info.param.Tutorial); });

// What the tutorials tell of cards must be true in the game.
TEST_P(WholeTutorial, ShowsTheCardsOfTheGame) {
    Play(GetParam().Tutorial);
    QueltServerCore::OrvelXmlLoader loader;
    const QueltServerCore::CardDatabaseV2 game(loader);
    for (const BbCardRef& shown : View.AllCards()) {
        const auto& card = QueltServerCore::ListCardsExtensions::ById(game.Cards(), shown->StringId());
        const RecordingView::Card& ours = View.CardOf(shown);
        if (!ours.Offense) continue;
        EXPECT_EQ(ours.Offense, card.offense) << card.stringId;
        EXPECT_EQ(ours.Defense, card.defense) << card.stringId;
    }
}

// Every step leads to the next one, so a single step that stays in memory keeps the whole tutorial.
TEST_P(WholeTutorial, LeavesMemoryWithItsLastScreen) {
    Play(GetParam().Tutorial);
    View.SetScreen({});
    EXPECT_TRUE(Tutorial.expired());
}

TEST_F(ScriptsTest, ThereAreFive) {
    for (const int number : {0, 6})
        EXPECT_THROW(TutorialUtils::GetTutorialScriptByNumber(number), zub::OutOfRangeError);
}

TEST_F(ScriptsTest, AScriptWithoutStepsIsOverAtOnce) {
    struct : TutorialScript {
        std::vector<StepAction> GetSteps(IBbView&) override { return {}; }
        InitBattleboard Init(IBbView&) override { return {}; }
    } script;
    Start(script);
    EXPECT_EQ(Finished, 1);
}

TEST_F(ScriptsTest, AStepEndsOnceHoweverOftenThePlayerClicks) {
    Run([](TutorialStep& step) {
        step.InputSideButton("Pass");
        step.ShowSideButton("Cancel", "", false, false);
        step.ShowClickableMessage("Go on", {}, {}, MessageLocation::Default);
        step.SetNextStepDelay(2);
    });
    ASSERT_EQ(View.Screen.Buttons.size(), 2u);
    EXPECT_FALSE(View.Screen.Buttons[1].OnClick);
    for (int i = 0; i < 3; ++i) View.Screen.Buttons[0].OnClick();
    View.Screen.PopupButton->OnClick();
    EXPECT_EQ(Finished, 1);
    EXPECT_THAT(View.Waits, ElementsAre(2));
}

TEST_F(ScriptsTest, AMoveTakesBackWhatCardsDid) {
    const BbCardRef first = View.CreateEvent("gorm"), second = View.CreateEvent("medusa");
    View.Init({.InitScrollers = {{LocalHand, {first, second}}}});
    Run([=](TutorialStep& step) {
        step.InputClick(first, BbCardHighlight::Normal);
        step.MoveCard(second, LocalInPlay);
        step.InputClick(second, BbCardHighlight::Normal);
    });
    EXPECT_FALSE(View.Screen.CardInputs.at(first));
    EXPECT_TRUE(View.Screen.CardInputs.at(second));
}

TEST_F(ScriptsTest, TokensStayWhenTheSameStepMovesAnotherCard) {
    const BbCardRef card = View.CreateEvent("gorm");
    View.Animate({.Refresh = {{LocalInPlay, {card}}}});
    Run([=](TutorialStep& step) {
        step.SpawnToken(2, "zombie_token", LocalInPlay, 2, 2);
        step.MoveCard(card, LocalDiscard);
    });
    EXPECT_THAT(View.Ids(LocalInPlay), ElementsAre("zombie_token", "zombie_token"));
}

struct Way {
    BbScroller From, To;
    MoveCardsReason Reason;
    std::optional<CardMoveTransition> Transition;
};

TEST_F(ScriptsTest, CardsMoveInTheWayThatFitsTheirReason) {
    using Reason = MoveCardsReason;
    using Move = CardMoveTransition;
    const Way ways[] = {
        {LocalDeck, LocalHand, Reason::Other, Move::DrawTransition},
        {LocalInPlay, LocalDeck, Reason::Other, Move::LocalBanishTransition},
        {OppInPlay, OppDeck, Reason::Other, Move::OppBanishTransition},
        {OppInPlay, DestroyToken, Reason::Other, Move::DieTokenTransition},
        {OppCast, LoyaltyCast, Reason::PlayChampion, Move::PlayChampionTransition},
        {OppCast, LoyaltyCast, Reason::Other, Move::CastTransition},
        {LocalInPlay, LocalDiscard, Reason::Other, Move::BreakChampionTransition},
        {LocalCast, LocalDiscard, Reason::Other, Move::CastTransition},
        {LocalHand, LocalDiscard, Reason::Other, {}},
        {LocalHand, LocalInPlay, Reason::Other, Move::PlayChampionTransition},
        {LoyaltyCast, OppInPlay, Reason::Other, {}},
        {LocalInPlay, LocalAttack, Reason::Attack, Move::AttackTransition},
        {LocalInPlay, LocalAttack, Reason::Block, Move::BlockTransition},
        {LocalInPlay, LocalAttack, Reason::Other, {}},
        {LocalHand, LocalCast, Reason::CastSpell, {}},
    };
    for (const Way& way : ways) {
        const BbCardRef card = View.CreateEvent("gorm"), there = View.CreateEvent("medusa");
        View.Init({.InitScrollers = {{way.From, {card}}, {way.To, {there}}}});
        Run([&](TutorialStep& step) { step.MoveCard(card, way.To, way.Reason); });
        EXPECT_EQ(View.Animations.back().Refresh.at(1).Transition, way.Transition)
            << static_cast<int>(way.From) << " to " << static_cast<int>(way.To);
        EXPECT_THAT(View.GetCards(way.To), ElementsAre(there, card));
        EXPECT_THAT(View.GetCards(way.From), IsEmpty());
    }
}

TEST_F(ScriptsTest, OneTooManyTakesThePlaceOfTheOldest) {
    const BbCards cards{View.CreateEvent("gorm"), View.CreateEvent("angel_of_light"),
                        View.CreateEvent("medusa")};
    BbCards taken;
    InputTargetsController{.Title = "Title",
                           .Description = "Select",
                           .MinSelected = 1,
                           .MaxSelected = 2,
                           .Selectables = cards,
                           .Selected = {},
                           .OnDone = [&taken](const BbCards& selected) { taken = selected; }}
        .Show(View);
    const auto box = [this] { return std::get<InputTargetScreen>(*View.Screen.Screen); };
    const auto click = [&](int card) { View.Screen.CardInputs.at(cards[card])->OnLeftClick(); };
    EXPECT_EQ(box().Description, "Select");
    EXPECT_EQ(box().PositiveButtonText, "");
    click(1);
    EXPECT_EQ(box().Description, "<b><#f3d85a>Angel of Light</color></b> has been selected");
    EXPECT_EQ(box().PositiveButtonText, "Done");
    click(1);
    EXPECT_FALSE(box().OnDone);
    for (const int card : {1, 0, 2}) click(card);
    EXPECT_EQ(box().Description, "You have selected 2 cards.");
    box().OnDone();
    EXPECT_THAT(taken, ElementsAre(cards[0], cards[2]));
}

TEST_F(ScriptsTest, CardsThatLookTheSameShareOneUntilTheyDiffer) {
    Texts notes;
    const auto note = [&notes](const char* what) {
        return [&notes, what](BbCardRef shown, int count, BbCardRef) {
            notes.push_back(shown->ViewId() + what + std::to_string(count));
        };
    };
    BbCardMap map;
    const auto update = [&](int id, const char* look) {
        map = map.Update(
            id, look, [this] { return View.CreateEvent("wolf"); }, note(" loses one: "), note(" is "));
        return map.GetCard(id);
    };
    const BbCardRef first = update(1, "plain");
    EXPECT_EQ(update(2, "plain"), first);
    EXPECT_EQ(update(2, "plain"), first);
    EXPECT_NE(update(2, "hurt"), first);
    const BbCardRef single = update(3, "other");
    EXPECT_EQ(update(3, "new"), single);
    EXPECT_THAT(notes, ElementsAre("wolf_1 is 2", "wolf_1 loses one: 1"));
    EXPECT_THROW(map.GetCard(4), zub::KeyNotFoundError);
}

} // namespace
