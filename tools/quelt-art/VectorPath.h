#pragma once

#include <string_view>
#include <vector>

typedef struct _cairo cairo_t;

namespace art_build {

// An outline read once from the path language of SVG and drawn as often as needed, at any size.
class VectorPath {
public:
    VectorPath() = default;
    // Throws a zub::FormatError when the text is no path.
    explicit VectorPath(std::string_view data);

    // Adds the outline to Cairo's current path.
    void AppendTo(cairo_t* cr) const;

private:
    struct Step {
        enum Kind { Move, Line, Curve, Close } What;
        double P[6];
    };
    class Reader;

    std::vector<Step> steps_;
};

} // namespace art_build
