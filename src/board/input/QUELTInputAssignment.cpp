#include "board/input/QUELTInputAssignment.h"

#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&QUELTInputAssignment::glowEffect>("glowEffect"),
    Field<&QUELTInputAssignment::glowEffectAvatar>("glowEffectAvatar"),
    Field<&QUELTInputAssignment::isChosen>("isChosen"),
    Field<&QUELTInputAssignment::showZoomButton>("showZoomButton"),
};

template <class View>
void setGlow(View& view, bool glows, const std::string& effect) {
    if (glows) {
        view.HighlightOn(effect);
    } else {
        view.HighlightOff();
    }
}

} // namespace

const zub::MemberTable QUELTInputAssignment::Members{"QUELTInputAssignment", &ZubInputAssignment::Members,
                                                     members};

void QUELTInputAssignment::Assign() {
    ZubInputAssignment::Assign();
    if (const auto card = target->Get<ViewCard>()) {
        setGlow(*card, !glowEffect.empty(), glowEffect);
        card->MarkChosen(isChosen);
        card->SetZoomButtonaActive(showZoomButton);
    } else if (const auto avatar = target->Get<ViewPlayer>()) {
        setGlow(*avatar, !glowEffect.empty(), glowEffectAvatar);
    }
}

} // namespace quelt
