#pragma once

#include "platform/core/scene/Object.h"

namespace quelt {

// Where a second click takes the first one back, or counts for what comes next: who clicks twice at once
// means a single click.
class DoubleClick {
public:
    // To be told of every click. True for the second half of a double click, and for whatever else follows
    // the first half at once. The next click counts again.
    bool EndsWith(const platform::Handle<platform::Object>& clicked);

private:
    platform::Handle<platform::Object> clicked_;
    double time_ = 0;
};

} // namespace quelt
