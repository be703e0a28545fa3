/*
 * Runs two tweens side by side on one label, one for its place and one for its size. Both are
 * built from the same three steps of 0.3 seconds, 0.9 in all, so change their timing together.
 */
#include "board/presentation/TurnTextAnim.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&TurnTextAnim::targetRt>("targetRt")),
    Required(Field<&TurnTextAnim::startPos>("startPos")),
    Required(Field<&TurnTextAnim::endPos>("endPos")),
    Operation<&TurnTextAnim::ShowTurnText>("ShowTurnText"),
};

} // namespace

const zub::MemberTable TurnTextAnim::Members{"TurnTextAnim", &Component::Members, members};

void TurnTextAnim::ShowTurnText() {
    constexpr double step = 0.3;
    Object& label = *targetRt;
    // Place and size are set anew, so that a show does not depend on where the last one ended.
    label.Place().SetLocalPosition(startPos->Place().LocalPosition());
    label.Place().SetLocalScale(1);
    Sequence()
        .Append(MoveAnchored(label, {0, label.Box().AnchoredPosition().y}), step)
        .Wait(step)
        .Append(MoveLocalAxis(label, Axis::X, endPos->Place().LocalPosition().x), step)
        .Start();
    Sequence()
        .Append(ScaleTo(label, {1.2f, 1.2f, 1.2f}), step)
        .Wait(step)
        .Append(ScaleTo(label, {1, 1, 1}), step)
        .Start();
}

} // namespace quelt
