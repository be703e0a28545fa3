#pragma once

#include "uikit/anim/PlacingAnim.h"

namespace quelt {

// A text that appears, flies to a place relative to its parent, and is gone.
class UITextAnim : public PlacingAnim<TransformLocalStruct> {
public:
    UITextAnim(platform::Handle<platform::Object> target, const TransformLocalStruct& destination,
               float seconds);

    void Start() override;
    // Destroys the text.
    void End() override;
    void CreateDebug(platform::Object& debugObject) override;
};

} // namespace quelt
