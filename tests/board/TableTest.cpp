#include "TableFixture.h"

#include "board/cards/CardLook.h"
#include "board/cards/CardsStacker.h"
#include "board/cards/ViewCardStacking.h"
#include "client/QueltPlayerPrefs.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/Collider.h"
#include "shell/widgets/TextMeshValueManager.h"

#include <map>

using namespace quelt;
using namespace platform;
using namespace QueltServerCore;

namespace {

constexpr int Me = 0, Them = 1;

CardData champion(int id, int controller = Me, CardLocation location = CardLocation::InPlay) {
    CardData card;
    card.Id = id;
    card.StringId = "wolf_token";
    card.Name = "Wolf Token";
    card.Type = CardType::Champion;
    card.Location = location;
    card.OwnerId = card.ControllerId = controller;
    card.Offense = 5;
    card.Defense = 4;
    card.GoldCost = 1;
    return card;
}

CardData with(CardData card, std::initializer_list<PropertyId> properties) {
    for (PropertyId property : properties) card.Properties.set(static_cast<std::size_t>(property));
    return card;
}

class TableTest : public TableFixture {
protected:
    void Begin(std::vector<CardData> mine = {}, std::vector<CardData> theirs = {}) {
        PlayerData me, opponent;
        me.Id = Me;
        opponent.Id = Them;
        me.Health = opponent.Health = 20;
        me.DeckCount = opponent.DeckCount = 3;
        me.InPlay = std::move(mine);
        opponent.InPlay = std::move(theirs);
        Table->InitUi(me, opponent);
        Finish();
    }
    ViewCard& Card(int id) { return *Table->Register().View(id); }
    // The ids of the cards in a zone.
    std::string Cards(const std::string& zone) {
        std::string ids;
        for (const Handle<Object>& card : Table->Zone(zone)->elements())
            ids += (ids.empty() ? "" : " ") + std::to_string(card->Need<ViewCard>().Card()->Id);
        return ids;
    }
    // "-" while it is hidden.
    static std::string TextOf(const Handle<TextMeshValueManagerUI>& label) {
        return label->Owner().IsActiveSelf() ? label->textValue->Text() : "-";
    }
    void Update(const CardData& card) {
        Table->SetCardsData({card});
        Finish();
    }
};

TEST_F(TableTest, CardsShowTheNumbersThatThePlayerMaySee) {
    struct Case {
        const char* What;
        CardData Card;
        const char *Numbers, *Costs;
    };
    CardData hurt = champion(1), free = champion(1), theirs = champion(1, Them, CardLocation::Hand);
    hurt.Damage = 2;
    free.GoldCost = 0;
    const Case cases[] = {
        {"in play", champion(1), "5 - 4", "1 -"},
        {"hurt", hurt, "5 2 4", "1 -"},
        {"without cost", free, "5 - 4", "- 0"},
        {"in the own hand", champion(1, Me, CardLocation::Hand), "5 - 4", "1 -"},
        {"in the opponent's hand", theirs, "- - -", "- -"},
        {"discarded", champion(1, Me, CardLocation::Discard), "- - -", "- -"},
    };
    Begin({champion(1)});
    for (const Case& one : cases) {
        Card(1).SetCard(one.Card);
        const ViewCard& view = Card(1);
        EXPECT_EQ(TextOf(view.offenceText) + " " + TextOf(view.currentDamageText) + " " +
                      TextOf(view.currentDefenseText),
                  one.Numbers)
            << one.What;
        EXPECT_EQ(TextOf(view.goldCostVal) + " " + TextOf(view.silverCostVal), one.Costs) << one.What;
    }
}

TEST_F(TableTest, FightersAndCardsThatChangeSidesFindTheirRows) {
    Begin({champion(1), champion(2)}, {champion(3, Them)});
    Update(with(champion(1), {PropertyId::Attacker}));
    Update(with(champion(3, Them), {PropertyId::Blocker}));
    EXPECT_EQ(Cards("Player.Combat"), "1");
    EXPECT_EQ(Cards("Opp.Combat"), "3");
    Update(champion(1));
    EXPECT_EQ(Cards("Player.InPlay"), "1 2");
    // The rules tell of a new controller only through the record.
    Update(champion(2, Them));
    EXPECT_EQ(Cards("Opp.InPlay"), "2");
    Update(with(champion(3, Me), {PropertyId::Attacker}));
    EXPECT_EQ(Cards("Player.Combat"), "3");
}

TEST_F(TableTest, NobodyInALongRowCoversHisNeighbour) {
    std::vector<CardData> row;
    for (const char* name : {"gorm", "muse", "shadow_imp", "forest_troll", "angel_of_death",
                             "restless_knight", "standard_bearer", "hunting_raptors"}) {
        row.push_back(champion(static_cast<int>(row.size()) + 1));
        row.back().StringId = name;
    }
    Begin(row);
    for (const std::size_t lying : {0, 1, 4, 8}) {
        for (std::size_t i = 0; i < lying; ++i) row[i].Position = CardPosition::Expended;
        Table->SetCardsData(row);
        Frames(60, 0.05);
        float end = -100;
        for (const Handle<Object>& card : Table->Zone("Player.InPlay")->elements()) {
            const float x = card->Place().Position().x;
            const float half = card->Need<BoxCollider>().Size.x * card->Place().Scale().x / 2;
            EXPECT_GT(x - half, end - 0.02f) << lying;
            end = x + half;
        }
    }
}

TEST_F(TableTest, NobodyInALargeFightCoversAnother) {
    std::vector<CardData> mine, theirs;
    for (int id = 1; id <= 12; ++id) {
        mine.push_back(champion(id));
        theirs.push_back(champion(id + 20, Them));
    }
    Begin(mine, theirs);
    const struct {
        std::size_t Attackers, Blockers;
        bool AreLarge;
    } fights[] = {{3, 4, true}, {2, 6, true}, {7, 1, true}, {5, 5, false}, {8, 8, false}, {1, 12, false}};
    for (const auto& fight : fights) {
        SCOPED_TRACE(std::to_string(fight.Attackers) + " against " + std::to_string(fight.Blockers));
        for (std::size_t i = 0; i < mine.size(); ++i) {
            Table->SetCardsData({i < fight.Attackers ? with(mine[i], {PropertyId::Attacker}) : mine[i],
                                 i < fight.Blockers ? with(theirs[i], {PropertyId::Blocker}) : theirs[i]});
        }
        Finish();
        Frames(20, 0.05); // until the others have made room
        std::vector<Handle<Object>> fighters = Table->Zone("Player.Combat")->elements();
        std::ranges::copy(Table->Zone("Opp.Combat")->elements(), std::back_inserter(fighters));
        std::ranges::sort(fighters, {}, [](const auto& card) { return card->Place().Position().x; });
        ASSERT_EQ(fighters.size(), fight.Attackers + fight.Blockers);
        // Beyond these edges lie the events that are being cast.
        constexpr float Edge = 4.7f;
        float end = -Edge;
        for (const Handle<Object>& card : fighters) {
            const float x = card->Place().Position().x, width = card->Place().Scale().x;
            EXPECT_GT(x - width / 2, end - 0.001f);
            EXPECT_EQ(width > 0.99f, fight.AreLarge);
            end = x + width / 2;
        }
        EXPECT_LT(end, Edge);
    }
}

TEST_F(TableTest, AttackersMakeRoomAsFastAsBlockersCome) {
    std::vector<CardData> mine, theirs;
    for (int id = 1; id <= 4; ++id) {
        mine.push_back(with(champion(id), {PropertyId::Attacker}));
        theirs.push_back(champion(id + 20, Them));
    }
    Begin(mine, theirs);
    QueltPlayerPrefs::AnimationsSpeed.SetValue(0.25f);
    for (const CardData& card : theirs) Table->SetCardsData({with(card, {PropertyId::Blocker})});
    const auto placeOf = [this](int id) { return Card(id).Place().Position(); };
    float nearest = 9;
    while (ZubAnimController::Primary().IsAnimating()) {
        Frame(1 / 60.);
        // The first of them has arrived.
        if (Cards("Opp.Combat").find(' ') != std::string::npos)
            nearest = std::min(nearest, placeOf(21).x - placeOf(1).x);
    }
    QueltPlayerPrefs::AnimationsSpeed.SetValue(0.75f);
    EXPECT_GT(nearest, 0.95f);
}

TEST_F(TableTest, ExpendedCardsLieDownUntilTheyFight) {
    CardData card = champion(1);
    Begin({card});
    card.Position = CardPosition::Expended;
    Update(card);
    Frames(30, 0.05);
    EXPECT_FLOAT_EQ(Card(1).look->Angle(), 90);
    Update(with(card, {PropertyId::Attacker}));
    Frames(30, 0.05);
    EXPECT_FLOAT_EQ(Card(1).look->Angle(), 0);
}

TEST_F(TableTest, CardsThatGoBackToADeckAndComeAgainAreNotLost) {
    Begin();
    const auto cards = [](int controller, CardLocation location) {
        return std::vector{champion(7, controller, location), champion(8, controller, location),
                           champion(9, controller, location)};
    };
    // All at once, before anything of it has been seen.
    for (int player : {Me, Them}) {
        Table->MoveCards(cards(player, CardLocation::Hand), MoveCardReason::Draw);
        Table->MoveCards(cards(player, CardLocation::Deck), MoveCardReason::Mulligan);
        Table->MoveCards(cards(player, CardLocation::Hand), MoveCardReason::Draw);
        Finish();
        const std::string side = player == Me ? "Player." : "Opp.";
        EXPECT_EQ(Table->Zone(side + "Hand")->Count(), 3);
        EXPECT_EQ(Table->Zone(side + "Deck")->Count(), 0);
        // More than the deck has.
        Table->MoveCards({champion(10 + player, player, CardLocation::Hand)}, MoveCardReason::Draw);
        Finish();
        EXPECT_EQ(Table->Zone(side + "Hand")->Count(), 4);
        for (int id : {7, 8, 9}) Table->DeductTokenCards({champion(id)});
    }
}

TEST_F(TableTest, TheSpeedOfAnimationsHoldsForAllOfThem) {
    Begin({with(champion(1), {PropertyId::Attacker})}, {champion(2, Them)});
    const auto framesFor = [this](float speed) {
        QueltPlayerPrefs::AnimationsSpeed.SetValue(speed);
        Table->MoveCards({champion(5, Them)}, MoveCardReason::AddToken);
        Table->MoveCards({champion(2, Them, CardLocation::Discard)}, MoveCardReason::Break);
        Table->DealDamage(
            {{EffectTarget(1, TargetType::Card), 3}, {EffectTarget(Them, TargetType::Player), 2}}, "");
        Table->MoveCards({champion(2, Them)}, MoveCardReason::Play);
        int frames = 0;
        for (; ZubAnimController::Primary().IsAnimating(); ++frames) Frame(0.02);
        Table->DeductTokenCards({champion(5)});
        return frames;
    };
    const int usual = framesFor(0.75f), slow = framesFor(1.5f), none = framesFor(0);
    QueltPlayerPrefs::AnimationsSpeed.SetValue(0.75f);
    EXPECT_NEAR(static_cast<double>(slow) / usual, 2, 0.3);
    EXPECT_LT(none, 40);
    EXPECT_EQ(Errors, std::vector<std::string>());
}

TEST_F(TableTest, EqualTokensLieInPilesWhereTheRowIsLong) {
    QueltPlayerPrefs::StackCards.SetValue(true);
    std::vector<CardData> tokens;
    for (int id = 1; id <= 5; ++id) tokens.push_back(with(champion(id), {PropertyId::Token}));
    Begin(tokens);
    CardsStacker& stacker = *Table->cardsStacker;
    stacker.ReStack();
    Finish();
    EXPECT_EQ(Cards("Player.InPlay"), "1");
    EXPECT_EQ(TextOf(Card(1).cardStacking->stackedVal), "x5");
    EXPECT_FALSE(Card(3).Owner().IsActiveSelf());

    // Who is hurt differs from the others.
    Table->DealDamage({{EffectTarget(3, TargetType::Card), 1}}, "");
    tokens[2].Damage = 1;
    Update(tokens[2]);
    EXPECT_EQ(Table->Zone("Player.InPlay")->Count(), 5);
    stacker.ReStack();
    Finish();
    EXPECT_EQ(Cards("Player.InPlay"), "1 3");
    EXPECT_EQ(TextOf(Card(1).cardStacking->stackedVal), "x4");

    // One that goes leaves the others behind.
    stacker.UnStackIfPossible(Card(1).Owner(), true);
    Finish();
    EXPECT_EQ(Table->Zone("Player.InPlay")->Count(), 5);
    QueltPlayerPrefs::StackCards.SetValue(false);
}

} // namespace
