#include "screens/lobby/CreditsAnimator.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/LayoutGroup.h"
#include "shell/scenery/QuietTime.h"

#include <utility>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

constexpr double FramesEachSecond = 60;

const zub::Member members[] = {
    Required(Field<&CreditsAnimator::targetRt>("targetRt")),
    Required(Field<&CreditsAnimator::vlg>("vlg")),
    Field<&CreditsAnimator::fadeOutSectionsRt>("fadeOutSectionsRt"),
    Field<&CreditsAnimator::fadeOutSectionsCg>("fadeOutSectionsCg"),
    Field<&CreditsAnimator::speed>("speed"),
    Field<&CreditsAnimator::yHidePadding>("yHidePadding"),
};

} // namespace

const zub::MemberTable CreditsAnimator::Members{"CreditsAnimator", &Component::Members, members};

void CreditsAnimator::OnStart() {
    Layout::Update(*targetRt);
    destY = targetRt->Box().Size().y - 100;
    const Handle<Canvas> canvas = Canvas::Of(Owner());
    float position = (canvas ? canvas->Box().Size().y / 2 : 0) - yHidePadding;
    for (const Handle<Object>& section : fadeOutSectionsRt) {
        if (!hidePositions.empty()) position += section->Box().Size().y + vlg->Spacing - yHidePadding;
        hidePositions.push_back(position);
    }
    isAnimating = !fadeOutSectionsRt.empty();
    lastTime = QuietTime::Now();
}

void CreditsAnimator::OnFrame() {
    if (!isAnimating) return;
    const double now = QuietTime::Now();
    if (now == lastTime) return;
    RectTransform& content = targetRt->Box();
    const auto way = static_cast<float>((now - std::exchange(lastTime, now)) * FramesEachSecond) * speed;
    content.SetAnchoredPosition(content.AnchoredPosition() + Vector2{0, way});
    const float y = content.AnchoredPosition().y;
    if (sectionsPassed < hidePositions.size() && y > hidePositions[activeSection]) {
        Animate(Change(*fadeOutSectionsCg[activeSection], &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f),
                0.5);
        ++sectionsPassed;
        activeSection = std::min(activeSection + 1, hidePositions.size() - 1);
    }
    if (y >= destY) isAnimating = false;
}

} // namespace quelt
