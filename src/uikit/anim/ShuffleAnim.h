#pragma once

#include "uikit/anim/TransformAnim.h"

namespace quelt {

// Jiggles a card as if it were shuffled: puts it near the given place, moves it to a point near by, and back.
class ShuffleAnim : public PlacingAnim<TransformStruct> {
public:
    // Both spreads tell how far chance may go to either side on each axis: for the place itself, and for the
    // point that the card moves to.
    ShuffleAnim(platform::Handle<platform::Object> target, const TransformStruct& basePosition, float seconds,
                platform::Vector3 baseSpread, platform::Vector3 shuffleSpread);

    void Start() override;
    bool IsEnded() override;
    void CreateDebug(platform::Object& debugObject) override;

    bool IsAtDestination() const { return mStartPos.IsAt(basePosition, 0.01f); }
    static zub::Routine BeginCoroutine(platform::Handle<platform::Object> target, TransformStruct destination,
                                       float seconds) {
        return TransformAnim::BeginCoroutine(target, destination, seconds);
    }

private:
    TransformStruct basePosition;
};

} // namespace quelt
