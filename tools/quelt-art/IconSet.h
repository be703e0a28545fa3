#pragma once

#include "Paint.h"
#include "VectorPath.h"

#include <map>
#include <memory>
#include <mutex>

namespace art_build {

// A silhouette in a square of 512 units.
struct Icon {
    VectorPath Outline;
    // What the silhouette really covers.
    Area Box;
    // Sides where the figure is cut off straight: such a figure belongs against the edge of its picture.
    bool CutLeft = false, CutRight = false, CutBottom = false;
};

// The silhouettes by name, read from a file in the form in which the icon package comes. An outline is worked
// out at its first use. Safe to use from several threads.
class IconSet {
public:
    // Throws a zub::FormatError when the text is no icon file.
    explicit IconSet(std::string_view json);
    ~IconSet();

    bool Has(std::string_view name) const;
    // Throws a zub::ArgumentError for an unknown name.
    const Icon& Get(std::string_view name) const;

private:
    struct Entry;
    const Entry& find(std::string_view name) const;

    std::map<std::string, std::unique_ptr<Entry>, std::less<>> entries_;
};

// Adds the icon's outline to the path, `size` units wide with its square's corner at (x, y).
void IconPath(cairo_t* cr, const Icon& icon, double x, double y, double size);
// Paints the icon in one colour. `outline` thickens thin figures, in units of the icon's own 512.
void PaintIcon(cairo_t* cr, const Icon& icon, double x, double y, double size, Ink colour, double alpha = 1,
               double outline = 0);

} // namespace art_build
