#pragma once

namespace platform {

enum class LayoutAxis { Width, Height };

// What something would like to measure along one axis. What is left over goes to those with a flexible size,
// in its proportion.
struct LayoutSize {
    float Min = 0;
    float Preferred = 0;
    float Flexible = 0;
};

// A component whose content has a size of its own: texts, images, groups. Widths are settled before heights
// are asked for, so a text can tell its height at the width that it has got.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;
    virtual LayoutSize Measure(LayoutAxis axis) const = 0;
};

} // namespace platform
