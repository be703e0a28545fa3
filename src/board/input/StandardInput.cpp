#include "board/input/StandardInput.h"

#include "board/Battleboard.h"
#include "board/BattleboardUIController.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubInputStateEvaluator.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&StandardInput::battlePassButton>("battlePassButton")};

} // namespace

const zub::MemberTable StandardInput::Members{"StandardInput", &BoardInputMode::Members, members};

void StandardInput::OnStart() {
    if (battlePassButton) battlePassButton->SetActive(QueltPlayerPrefs::BattlePassEnabled.Value());
}

InputModeEnd StandardInput::Initialize(ZubCardSystem& cardSystem) {
    zub::ZubLogger::Log("#inputs# [StandardInput] <<< {0}", zub::Clock::Current().RealTime());
    Ui().SetInputStatus(true);
    battleboard->Answers.Open(AnswerGate::Question::Phase);
    InputModeEnd end =
        Activate(cardSystem, [this](const Object& object) { return EvaluateStateCard(object); });
    // Cards may have moved since the phase began, such as one that was taken back.
    if (!battleboard->cardsSystemManager->AreEnabled()) EnableButtonsLater();
    return end;
}

std::string StandardInput::EvaluateStateCard(const Object& card) const {
    const ViewCard* view = KnownCard(card);
    if (!view) return NotViewable;
    const std::string zone = ZubInputStateEvaluator::ZoneName(card);
    const QueltServerCore::ActionCard* actions = view->ActionCard.get();
    if (!actions) return zone == "Opp.Hand" ? NotViewable : zone;
    if (zone == "Player.InPlay" && (actions->CanAttack || actions->CanBlock))
        return "Player.InPlay.ActionCard.CanDrag";
    return zone + ".ActionCard";
}

std::string StandardInput::EvaluateStatePlayer(const Object& player) const {
    return player->Get<ViewPlayer>() ? Filtered(player, Default) : NotViewable;
}

} // namespace quelt
