#include "board/RecordedGame.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/ui/RevealWait.h"
#include "cards/XmlLoaders.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubAnimController.h"

namespace quelt {

using namespace QueltServerCore;
using zub::Field;

namespace {

const zub::Member members[] = {
    platform::Required(Field<&RecordedGame::battleboard>("battleboard")),
    Field<&RecordedGame::game>("game"),
    Field<&RecordedGame::localPlayerId>("localPlayerId"),
    Field<&RecordedGame::firstMove>("firstMove"),
    Field<&RecordedGame::pauseSeconds>("pauseSeconds"),
    platform::Operation<static_cast<void (RecordedGame::*)()>(&RecordedGame::Play)>("Play"),
};

} // namespace

const zub::MemberTable RecordedGame::Members{"RecordedGame", &Component::Members, members};

void RecordedGame::Play() {
    auto library = std::make_shared<CardLibrary>(std::make_shared<OrvelXmlLoader>());
    Play(Scenario::FromJson(library->Loader->LoadFile("games/" + game, "json")), library);
}

void RecordedGame::Play(Scenario scenario, std::shared_ptr<CardLibrary> library) {
    scenario_ = std::move(scenario);
    library_ = std::move(library);
    next_ = firstMove;
    const bool isWhole = firstMove == 0;
    GameContext start = isWhole ? scenario_.Prepared(*library_) : scenario_.Begun(*library_);
    for (int i = 0; i < firstMove; ++i) start = scenario_.Moves[i]->ProcessMove(GameContext(start.State));

    StartBattleboardDetails details({start.State, {}, {}});
    details.localPlayerId = localPlayerId;
    details.gameType = scenario_.GameType;
    details.startup = [this, isWhole](GameContext& context) {
        if (isWhole) scenario_.BeginIn(context, *library_);
    };
    details.SaveGameAction = [](GameMovePtr, bool, const GameState&, const auto& onEnd) { onEnd(); };
    details.EndGameAction = [](int, EndGameReason) {};
    details.oppInput = [this](const GameState&, Component&, auto onMove, auto) { answer_ = onMove; };
    details.CardDB = library_->Database;
    details.AllowHints = true;
    battleboard->StartBoard2(std::move(details));
}

bool RecordedGame::IsOver() const {
    return next_ == static_cast<int>(scenario_.Moves.size()) &&
           !battleboard->Queue().AnimController().IsAnimating();
}

void RecordedGame::OnFrame() {
    if (!library_ || !battleboard->GameDetails() || IsOver()) return;
    if (answer_) return MakeMove();
    const auto reveal = battleboard->uiController->clickWait;
    const bool waitsForClick = reveal && reveal->okButton->IsActive();
    const bool isBusy = battleboard->Queue().AnimController().IsAnimating() && !waitsForClick;
    idleSeconds_ = isBusy ? 0 : idleSeconds_ + zub::Clock::Current().FrameTime();
    if (isBusy || idleSeconds_ < pauseSeconds) return;
    idleSeconds_ = 0;
    waitsForClick ? reveal->EndWait() : MakeMove();
}

void RecordedGame::MakeMove() {
    const GameMovePtr move = scenario_.Moves[next_++];
    if (answer_)
        std::exchange(answer_, nullptr)(move);
    else
        battleboard->ExecuteMove(move);
}

} // namespace quelt
