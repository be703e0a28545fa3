#pragma once

#include "foundation/Routine.h"
#include "uikit/anim/PlacingAnim.h"

namespace quelt {

// Carries an object, usually a card, to a place in the world. Without duration it puts it there as it starts.
class TransformAnim : public PlacingAnim<TransformStruct> {
public:
    TransformAnim(platform::Handle<platform::Object> target, const TransformStruct& destination,
                  float seconds);

    void Start() override;
    void CreateDebug(platform::Object& debugObject) override;

    // It has started where it is going to.
    bool IsAtDestination() const { return mStartPos.IsAt(destination, 0.01f); }

    // The same as a routine, for callers that move objects outside of the queue.
    static zub::Routine BeginCoroutine(platform::Handle<platform::Object> target, TransformStruct destination,
                                       float seconds);
};

} // namespace quelt
