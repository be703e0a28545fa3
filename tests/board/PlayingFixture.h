#pragma once

#include "BoardFixture.h"

#include "ai/LegalMoves.h"
#include "board/BattleboardUIController.h"
#include "board/input/BoardInput.h"
#include "cards/Deck.h"
#include "platform/world/Camera.h"

#include <algorithm>
#include <optional>

// Somebody sits at the board and plays by hand. The other side answers at once, whatever is still to be seen,
// with the simplest move or with that of a computer player.
class PlayingFixture : public BoardFixture {
protected:
    using Names = std::vector<std::string>;
    using Card = platform::Handle<platform::Object>;

    PlayingFixture() {
        Loop.Join(platform::Stage::FrameEnd, [this] {
            if (answer_)
                std::exchange(answer_, nullptr)(Answer(QueltServerCore::GameContext(Board->State())));
        });
    }

    // What lies on the table when the player's turn begins. All cards in play can fight.
    struct Cards {
        Names Hand, InPlay, Discard;
        Names TheirHand, TheirInPlay, TheirDiscard;
        int Gold = 5;
        int TheirHealth = 30;
    };

    static QueltServerCore::Scenario TwoPlayers(int seed = 1) {
        QueltServerCore::Scenario start;
        start.Seed = seed;
        start.GameType = QueltServerCore::GameType::AI;
        for (const char* name : {"Marla", "Corvane"})
            start.Players.push_back(
                {.Name = name, .Deck = std::make_shared<const QueltServerCore::DeckOptions>()});
        start.Players[0].First = true;
        return start;
    }

    void Sit(const Cards& cards) {
        using namespace QueltServerCore;
        GameContext game = TwoPlayers().Begun(*Library());
        const auto clear = [&game] {
            for (const GameCard& card : CardList(game.State.AllCards()))
                if (card.Location == CardLocation::Hand) game.State.RemoveCard(card.Id);
        };
        const auto put = [&game](const Names& names, CardLocation location, int player) {
            for (const std::string& name : names) TestContextHelper::AddCard(game, location, name, player);
        };
        while (game.State.ResolvingTriggers()) LegalMoves::First(game)->Execute(game);
        clear();
        put(cards.InPlay, CardLocation::InPlay, 0);
        put(cards.TheirInPlay, CardLocation::InPlay, 1);
        game.State.HasContinuousInGame = game.State.HasContinuousCardInPlay(); // as if they had been played
        do {
            PassMove(PassEnum::Turn).Execute(game);
        } while (game.State.CurrentPlayerId() != 0 || game.State.InitiativePlayerId() != 0);
        clear();
        put(cards.Hand, CardLocation::Hand, 0);
        put(cards.TheirHand, CardLocation::Hand, 1);
        put(cards.Discard, CardLocation::Discard, 0);
        put(cards.TheirDiscard, CardLocation::Discard, 1);
        for (const int player : {0, 1}) game.State.EditPlayer(player).SetGold(cards.Gold, "");
        game.State.EditPlayer(1).Health = cards.TheirHealth;
        Begin(game.State, [](GameContext&) {});
    }

    void Begin(const QueltServerCore::GameState& state,
               std::function<void(QueltServerCore::GameContext&)> startup) {
        using namespace QueltServerCore;
        OpenBoard([&] {
            quelt::StartBattleboardDetails details({state, {}, {}});
            details.startup = std::move(startup);
            details.SaveGameAction = [this](GameMovePtr move, bool isOpp, const GameState&,
                                            const auto& onEnd) {
                if (!isOpp) Sent(*move);
                onEnd();
            };
            details.EndGameAction = [](int, EndGameReason) {};
            details.oppInput = [this](const GameState&, platform::Component&, auto onMove, auto) {
                answer_ = onMove;
            };
            details.CardDB = Library()->Database;
            details.AllowDeckView = true;
            details.AllowHints = true;
            Board->StartBoard2(std::move(details));
        });
        UntilAsked();
    }

    // Told of every move of the player before it is carried out.
    virtual void Sent(const QueltServerCore::GameMove& move) { Noted.push_back(move.Kind()); }
    virtual QueltServerCore::GameMovePtr Answer(const QueltServerCore::GameContext& game) {
        return QueltServerCore::LegalMoves::First(game);
    }

    // Until the player is asked something and everything has come to rest.
    void UntilAsked() {
        const auto isAsked = [this] {
            return IsIdle() && Board->Answers.IsOpen() && Board->cardsSystemManager->AreEnabled();
        };
        for (int i = 0; i < 4000 && !isAsked() && !Board->State().GameEnded(); ++i) Frame(0.05);
        for (int i = 0; i < 10; ++i) Frame(0.05);
    }
    void Rest() {
        for (int i = 0; i < 4 || (i < 2000 && !IsIdle()); ++i) Frame(0.05);
        for (int i = 0; i < 10; ++i) Frame(0.05);
    }

    // A card on the table, by its id in the card set.
    Card Of(const std::string& name, int which = 0) {
        for (const auto& entry : Board->table->Register().Entries())
            if (entry.View && entry.Card.StringId == name && which-- == 0) return entry.View->Owner();
        throw std::runtime_error("There is no " + name + " on the table");
    }
    static platform::Vector2 PixelOf(const Card& card) {
        return platform::Camera::Main()->ToScreen(card->Place().Position()).Flat();
    }
    void ClickCard(const std::string& name, int which = 0) {
        Click(PixelOf(Of(name, which)));
        Rest();
    }
    void Play(const std::string& name) {
        Drag(PixelOf(Of(name)), {640, 430});
        Rest();
        // Faces of alternatives are read in the background.
        for (int i = 0; i < 2000 && !Board->Answers.IsOpen(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame(0.02);
        }
    }
    void ClickOn(std::string_view path) {
        Click(path);
        Rest();
    }
    void Picture(const std::string& name) {
        if (!std::getenv("QUELT_PICTURES")) return;
        // Large faces are read in the background.
        for (int i = 0; i < 40; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(4));
            Frame(0.02);
        }
        KeepPicture(name);
    }

private:
    quelt::StartBattleboardDetails::MoveCallback answer_;
};
