#include "board/motions/AnimationPace.h"

#include "client/QueltPlayerPrefs.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ZubAnim.h"
#include "uikit/anim/ZubSleepAnim.h"
#include "uikit/anim/ZubTranslateAnim.h"

namespace quelt {

using namespace platform;

namespace {

// The setting's own default.
constexpr float UsualSpeed = 0.75f;

} // namespace

const zub::MemberTable AnimationPace::Members{"AnimationPace", &Component::Members, {}};

// The animations belong to objects of the scene that stay as long as this one.
void AnimationPace::OnWake() {
    const auto note = [this](float& length) { lengths_.push_back({&length, length}); };
    for (const auto& anim : Owner().AllInChildren<ZubTargetAnim>(Search::All)) note(anim->duration);
    for (const auto& anim : Owner().AllInChildren<ZubTranslateAnim>(Search::All)) note(anim->duration);
    for (const auto& anim : Owner().AllInChildren<ZubSleepAnim>(Search::All)) note(anim->duration);
}

float AnimationPace::Pace() {
    return QueltPlayerPrefs::AnimationsSpeed.Value() / UsualSpeed;
}

void AnimationPace::Follow() {
    const float pace = Pace();
    if (pace == pace_) return;
    pace_ = pace;
    // Those that change something over time need some.
    for (const Length& length : lengths_) *length.Now = std::max(0.001f, length.Usual * pace);
}

} // namespace quelt
