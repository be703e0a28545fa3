/*
 * Starts an endless tween to and fro across the parent's width whenever it is enabled, and ends it
 * when disabled.
 */
#include "platform/ui/EaseSample.h"

#include "platform/core/scene/Object.h"

namespace platform {

namespace {

constexpr double Seconds = 1.6;

constexpr zub::EnumName names[] = {{"OutQuad", 0},  {"Linear", 1},     {"InQuad", 2},       {"InCubic", 3},
                                   {"OutCubic", 4}, {"InOutCubic", 5}, {"InQuart", 6},      {"OutQuart", 7},
                                   {"InQuint", 8},  {"OutCirc", 9},    {"InExpo", 10},      {"OutExpo", 11},
                                   {"OutBack", 12}, {"InOutBack", 13}, {"InOutElastic", 14}};

const zub::Member members[] = {zub::Field<&EaseSample::Ease>("ease")};

} // namespace

std::span<const zub::EnumName> NamesOf(Ease) {
    return names;
}

const zub::MemberTable EaseSample::Members{"EaseSample", &Component::Members, members};

void EaseSample::OnEnabled() {
    // Back to the start, so that a sample stopped halfway does not begin its next run from there.
    Box().SetAnchoredPosition({});
    // Read once for each run: a parent that changes its width later is followed only after
    // enabling again.
    Vector2 end{Owner().Parent()->Box().Size().x, 0};
    tween_ =
        Animate(MoveAnchored(Owner(), end), Seconds, {.Ease = Ease, .Loops = Endless, .ThereAndBack = true});
}

void EaseSample::OnDisabled() {
    // An endless tween does not finish by itself.
    tween_.Kill();
}

} // namespace platform
