#include "board/input/NullInputQuelt.h"

#include "board/Battleboard.h"
#include "board/ViewCard.h"
#include "platform/core/scene/Object.h"
#include "uikit/cards/ZubInputStateEvaluator.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&NullInputQuelt::battleboard>("battleboard")};

} // namespace

const zub::MemberTable NullInputQuelt::Members{"NullInputQuelt", &ZubInputMode::Members, members};
const zub::MemberTable WinInputMode::Members{"WinInputMode", &ZubInputMode::Members, {}};

void NullInputQuelt::OnWake() {
    ZubInputMode::OnWake();
    if (!battleboard) battleboard = Owner().InParents<Battleboard>(platform::Search::All);
}

void NullInputQuelt::Activate() {
    battleboard->Answers.Close();
    ZubInputMode::Activate();
}

std::string NullInputQuelt::EvaluateState(platform::Handle<platform::Object> card) {
    const platform::Handle<ViewCard> view = card->Get<ViewCard>();
    if (!view || !view->Card() || view->Card()->Location == QueltServerCore::CardLocation::Deck)
        return "NotViewable";
    const std::string zone = ZubInputStateEvaluator::ZoneName(card);
    if (zone.find(".RevealDeck") != std::string::npos) return zone;
    const bool isHidden = zone.find("Opp") != std::string::npos && !view->Card()->VisibleToOpponent;
    return isHidden ? "NotViewable" : "Default";
}

} // namespace quelt
