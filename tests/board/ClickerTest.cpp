#include "PlayingFixture.h"

#include "ai/VaskAi2.h"
#include "board/ViewPlayer.h"
#include "engine/effects/EffectInfo.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"

#include <gmock/gmock.h>
#include <random>

using namespace platform;
using namespace quelt;
using namespace QueltServerCore;

namespace {

// Somebody who clicks, drags and presses keys wherever a player could, and waits for nothing, plays against
// the computer.
class ClickerTest : public PlayingFixture {
protected:
    ClickerTest() {
        // What the player has seen since his last move.
        Loop.Join(Stage::Drawing, [this] {
            if (Board && Board->GameDetails() && Board->Answers.IsOpen()) wasAsked_ = true;
        });
    }

    GameMovePtr Answer(const GameContext& game) override {
        VaskAi2 player(game.State);
        return LegalMoves::NextMove(player, game);
    }

    void Sent(const GameMove& move) override {
        const GameState& state = Board->State();
        ++moves_;
        ++Kinds[move.Kind()];
        last_ = move.Kind();
        EXPECT_EQ(state.ActingPlayer().PlayerId(), 0) << move.Kind();
        const bool answersPrompt = last_.starts_with("Resolve");
        EXPECT_EQ(answersPrompt, state.ResolvingTriggers()) << move.Kind();
        EXPECT_TRUE(wasAsked_ || IsAutomatic(state)) << move.Kind();
        wasAsked_ = false;
    }
    // Such prompts have but one answer: nobody is asked.
    static bool IsAutomatic(const GameState& state) {
        if (!state.ResolvingTriggers()) return false;
        const EffectInfo* prompt = state.EffectsQueue().front().get();
        if (const auto* damage = dynamic_cast<const AssignDamageEffectInfo*>(prompt)) return damage->Auto;
        return state.EffectsQueue().size() == 1 && !dynamic_cast<const ChoiceEffectInfo*>(prompt) &&
               !dynamic_cast<const TargetedEffectInfo*>(prompt);
    }

    // Between them they raise every kind of question.
    static std::shared_ptr<const DeckOptions> CardsThatAsk() {
        Deck deck;
        for (const char* card :
             {"lightning_storm", "rain_of_fire", "plague", "tireless_lancer", "fairy_trickster",
              "soul_hunter", "plentiful_dead", "keeper_of_secrets", "mist_guide_herald", "angel_of_death",
              "forced_exile", "restless_knight", "bellowing_minotaur", "shadow_imp", "muse"})
            deck.AddItem({card, DeckItem::VARIANT_REGULAR, 3});
        return std::make_shared<const DeckOptions>(deck);
    }

    void PlayGame(int seed, bool hasRandomDecks) {
        random_.seed(static_cast<unsigned>(seed));
        moves_ = 0;
        Scenario start = TwoPlayers(seed);
        if (!hasRandomDecks)
            for (Scenario::Player& player : start.Players) player.Deck = CardsThatAsk();
        Begin(start.Prepared(*Library()).State, [&](GameContext& game) { start.BeginIn(game, *Library()); });
        int idle = 0, before = 0;
        for (int i = 0; i < 100000 && !Board->State().GameEnded() && Errors.empty() && !HasFailure(); ++i) {
            Do();
            idle = moves_ == std::exchange(before, moves_) ? idle + 1 : 0;
            // It can take him long to hit the one block that the rules demand.
            ASSERT_LT(idle, 40000) << "no way on after " << last_;
        }
        EXPECT_THAT(Errors, testing::IsEmpty()) << "after " << last_;
        EXPECT_TRUE(Board->State().GameEnded());
    }

    void Leave() {
        Nav2Manager::Instance()->PopScreen();
        Frames(5);
    }

    std::map<std::string, int> Kinds;

private:
    int Any(int count) { return std::uniform_int_distribution(0, count - 1)(random_); }
    template <class T>
    const T& One(const std::vector<T>& all) {
        return all[static_cast<std::size_t>(Any(static_cast<int>(all.size())))];
    }

    Vector2 AnyCard() {
        std::vector<Card> cards;
        for (const auto& entry : Board->table->Register().Entries())
            if (entry.View && entry.View->Owner().IsActive() && entry.View->Card() &&
                entry.View->Card()->Location != CardLocation::Deck)
                cards.push_back(entry.View->Owner());
        // Mostly those with which something can be done.
        if (Any(3)) {
            const auto isIdle = [](const Card& card) { return !card->Need<ViewCard>().ActionCard; };
            if (!std::ranges::all_of(cards, isIdle)) std::erase_if(cards, isIdle);
        }
        cards.push_back(Board->myPlayer->Owner());
        cards.push_back(Board->oppPlayer->Owner());
        return PixelOf(One(cards));
    }
    Vector2 AnyButton() {
        std::vector<Handle<Button>> buttons;
        for (const Handle<Button>& button : FindAll<Button>()) {
            const std::string& name = button->Owner().Name();
            // Nobody shall leave before the end, or do nothing but pass.
            const bool leaves = name == "MenuButton" || name == "Concede" || name == "Exit";
            const bool passes =
                name == "Pass" || name.starts_with("EndTurn") || name.starts_with("SkipFight");
            if (button->Owner().IsActive() && button->IsInteractable() && !leaves && (!passes || Any(6) == 0))
                buttons.push_back(button);
        }
        return buttons.empty() ? AnyPlace() : MiddleOf(One(buttons)->Owner());
    }
    Vector2 AnyPlace() { return {static_cast<float>(Any(1280)), static_cast<float>(Any(720))}; }
    Vector2 AnyTarget() {
        const int what = Any(10);
        return what < 5 ? AnyCard() : what < 9 ? AnyButton() : AnyPlace();
    }

    void Do() {
        // Out of the menu, in which he could give up.
        if (IsShown("Continue")) return Click("Continue");
        constexpr Key keys[] = {Key::Return, Key::Space, Key::Escape, Key::Left, Key::Right, Key::Up,
                                Key::Down,   Key::Tab,   Key('p'),    Key('e'),  Key('f'),   Key('r'),
                                Key('+'),    Key('-'),   Key('1'),    Key('2')};
        const int what = Any(20);
        if (what < 9) {
            Click(pointer_ = AnyTarget());
            if (Any(4) == 0) Click(pointer_);
        } else if (what < 13) {
            Drag(AnyCard(), pointer_ = Any(2) ? AnyCard() : AnyPlace());
        } else if (what < 14) {
            PointAt(pointer_ = AnyTarget());
            PressDown(PointerButton::Right);
            LetGo(PointerButton::Right);
        } else if (what < 15) {
            PointAt(pointer_ = AnyTarget());
            PressDown();
            Frames(Any(20), 0.05);
            PointAt(pointer_ = AnyTarget());
            LetGo();
        } else if (what < 16) {
            PressKey(keys[Any(static_cast<int>(std::size(keys)))]);
        } else {
            Frames(Any(30), 0.05);
        }
    }

    std::mt19937 random_;
    Vector2 pointer_;
    bool wasAsked_ = false;
    int moves_ = 0;
    std::string last_;
};

// QUELT_CLICKER_GAMES=50 plays that many, from the game QUELT_CLICKER_FIRST on.
TEST_F(ClickerTest, PlaysWholeGamesWithoutDisorder) {
    const char* wanted = std::getenv("QUELT_CLICKER_GAMES");
    const char* first = std::getenv("QUELT_CLICKER_FIRST");
    const int begin = first ? std::atoi(first) : 1;
    for (int seed = begin; seed < begin + (wanted ? std::atoi(wanted) : 1); ++seed) {
        SCOPED_TRACE("game " + std::to_string(seed));
        PlayGame(seed, seed % 2);
        if (HasFailure()) return;
        Leave();
    }
    // How often each kind of move was made.
    for (const auto& [kind, count] : Kinds) RecordProperty(kind, count);
}

} // namespace
