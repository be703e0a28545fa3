#include "support/RandomPlayer.h"
#include "TableFixture.h"

#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "platform/drawing/Picture.h"
#include <cairo.h>
#include <set>

using namespace quelt;
using namespace platform;
using namespace QueltServerCore;

namespace {

class TableGameTest : public TableFixture {
protected:
    std::vector<std::shared_ptr<Picture>> film_;
    void SaveFilm(const std::string& file) {
        if (film_.empty()) return;
        Picture sheet(1920, 270 * ((int(film_.size()) + 3) / 4) * 4 / 3);
        cairo_t* cr = cairo_create(sheet.Surface());
        for (std::size_t i = 0; i < film_.size(); ++i) {
            cairo_save(cr);
            cairo_translate(cr, (i % 3) * 640, (i / 3) * 360);
            cairo_scale(cr, 0.5, 0.5);
            cairo_set_source_surface(cr, film_[i]->Surface(), 0, 0);
            cairo_paint(cr);
            cairo_restore(cr);
        }
        cairo_destroy(cr);
        sheet.SavePng(file);
        film_.clear();
    }
};

TEST_F(TableGameTest, Shots) {
    const char* env = std::getenv("QUELT_SHOTS");
    const int seed = std::getenv("SEED") ? atoi(std::getenv("SEED")) : 3;
    GameContext game = NewRandomGame(seed, GameType::AI);
    ViewManager views;
    views.RegisterView(game.State.GetPlayer(0), std::shared_ptr<IView>(&View, [](IView*) {}));
    PlayerData me = game.State.GetPlayerData(0, true), other = game.State.GetPlayerData(1, true);
    me.Avatar = "Stag";
    other.Avatar = "Knight";
    me.Playmat = "wild1";
    other.Playmat = "evil1";
    me.Name = "Marla";
    other.Name = "Corvane";
    View.Me = me;
    Table->InitUi(me, other);
    Finish();
    int shots = 0;
    std::set<std::string> seen;
    const int every = std::getenv("EVERY") ? atoi(std::getenv("EVERY")) : 12;
    for (int i = 0; i < 400 && !game.State.GameEnded(); ++i) {
        GameContext next(game.State);
        VaskAi2 ai(next.State);
        const GameMovePtr move = LegalMoves::NextMove(ai, next);
        next = move->ProcessMove(next);
        for (const auto& action : next.Actions()) {
            if (dynamic_cast<const InitUiAction*>(action.get()) ||
                dynamic_cast<const EndGameAction*>(action.get()))
                continue;
            views.Execute(*action);
        }
        game = GameContext(next.State);
        const char* film = std::getenv("FILM");
        bool wanted = env && !film && i % every == 0;
        std::string kind = "x";
        for (const auto& action : next.Actions()) {
            std::string name;
            if (auto* m = dynamic_cast<const MoveCardsAction*>(action.get())) name = zub::ToText(m->Reason);
            if (dynamic_cast<const DealDamageAction*>(action.get())) name = "Damage";
            if (!film || name.empty() || std::string(film).find(name) == std::string::npos || !seen.insert(name).second) continue;
            wanted = true;
            kind = name;
        }
        if (wanted && env && shots < 12) {
            for (int f = 0; f < 12 && ZubAnimController::Primary().IsAnimating(); ++f) {
                Frames(film ? 4 : 20, 1 / 60.);
                film_.push_back(Screen());
            }
            SaveFilm(std::string(env) + "/" + kind + std::to_string(shots) + ".png");
            ++shots;
        }
        if (env && shots == 12) break;
        Finish();
    }
    EXPECT_EQ(Errors, std::vector<std::string>());
}

} // namespace
