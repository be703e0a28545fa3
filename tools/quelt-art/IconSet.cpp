/*
 * Turns a JSON file of icon bodies into silhouettes that can be measured and painted with Cairo.
 * The constructor cuts the outline text out of each icon and alias and stores it as text. The
 * first Get for a name has measure draw the icon once to find its box and its cut sides, and the
 * result stays in the Entry. IconPath and PaintIcon then scale it from its 512 units to the wanted
 * size.
 */
#include "IconSet.h"

#include "foundation/Errors.h"

#include <cairo.h>
#include <nlohmann/json.hpp>

namespace art_build {

namespace {

constexpr int Side = 512;
// An icon's side counts as cut when this many of 32 points along it are filled.
constexpr int CutPoints = 14;

std::string outlineOf(const std::string& body) {
    // The leading space keeps attributes that merely end in d, such as id, from matching. Of
    // several outlines in a body the first one counts.
    const std::string_view mark = " d=\"";
    const std::size_t from = body.find(mark);
    const std::size_t to = from == std::string::npos ? from : body.find('"', from + mark.size());
    if (to == std::string::npos) throw zub::FormatError("An icon without an outline: " + body.substr(0, 60));
    return body.substr(from + mark.size(), to - from - mark.size());
}

Icon measure(const std::string& data) {
    Icon icon;
    icon.Outline = VectorPath(data);
    const std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
        cairo_image_surface_create(CAIRO_FORMAT_A8, Side, Side), cairo_surface_destroy);
    const std::unique_ptr<cairo_t, void (*)(cairo_t*)> cr(cairo_create(surface.get()), cairo_destroy);
    icon.Outline.AppendTo(cr.get());
    double left, top, right, bottom;
    // The box must be taken before the fill, which empties the path.
    cairo_path_extents(cr.get(), &left, &top, &right, &bottom);
    icon.Box = {left, top, right - left, bottom - top};
    cairo_fill(cr.get());
    cairo_surface_flush(surface.get());

    const std::uint8_t* pixels = cairo_image_surface_get_data(surface.get());
    const int stride = cairo_image_surface_get_stride(surface.get());
    const auto filled = [&](double x, double y) {
        const int px = std::clamp(static_cast<int>(x), 0, Side - 1),
                  py = std::clamp(static_cast<int>(y), 0, Side - 1);
        return pixels[py * stride + px] > 127;
    };
    int atLeft = 0, atRight = 0, atBottom = 0;
    // The points are 8, 24 and so on up to 504, 32 in number. They are tested 4 units inside the
    // box, so 14 hits mean that roughly 44% of the side is filled.
    for (int v = 8; v < Side; v += 16) {
        atLeft += filled(left + 4, v);
        atRight += filled(right - 4, v);
        atBottom += filled(v, bottom - 4);
    }
    icon.CutLeft = left < 30 && atLeft >= CutPoints;
    icon.CutRight = right > Side - 30 && atRight >= CutPoints;
    icon.CutBottom = bottom > Side - 30 && atBottom >= CutPoints;
    return icon;
}

} // namespace

// Get is const but fills in the measurement, hence the mutable fields. A once_flag can be neither
// copied nor moved, so entries live behind pointers.
struct IconSet::Entry {
    std::string Outline;
    mutable std::once_flag Once;
    mutable Icon Measured;
};

IconSet::IconSet(std::string_view json) {
    try {
        const nlohmann::json file = nlohmann::json::parse(json);
        const auto add = [this](const std::string& name, const nlohmann::json& icon) {
            auto entry = std::make_unique<Entry>();
            entry->Outline = outlineOf(icon.at("body").get_ref<const std::string&>());
            // A name that is already present keeps its first entry, so an icon wins over an alias
            // of the same name.
            entries_.emplace(name, std::move(entry));
        };
        const nlohmann::json& icons = file.at("icons");
        for (const auto& [name, icon] : icons.items()) add(name, icon);
        const nlohmann::json aliases = file.value("aliases", nlohmann::json::object());
        // The parent is looked up among the icons alone: an alias of an alias ends as a
        // FormatError.
        for (const auto& [name, alias] : aliases.items())
            add(name, icons.at(alias.at("parent").get<std::string>()));
    } catch (const nlohmann::json::exception& error) {
        throw zub::FormatError(std::string("Not an icon file: ") + error.what());
    }
}
IconSet::~IconSet() = default;

const IconSet::Entry& IconSet::find(std::string_view name) const {
    const auto found = entries_.find(name);
    if (found == entries_.end()) throw zub::ArgumentError("There is no icon " + std::string(name));
    return *found->second;
}

bool IconSet::Has(std::string_view name) const {
    return entries_.contains(name);
}

const Icon& IconSet::Get(std::string_view name) const {
    const Entry& entry = find(name);
    // Threads that ask at the same time wait for the first one. If measuring throws, the flag
    // stays unset and the next call tries again.
    std::call_once(entry.Once, [&entry] { entry.Measured = measure(entry.Outline); });
    return entry.Measured;
}

void IconPath(cairo_t* cr, const Icon& icon, double x, double y, double size) {
    cairo_matrix_t matrix;
    cairo_get_matrix(cr, &matrix);
    cairo_translate(cr, x, y);
    cairo_scale(cr, size / Side, size / Side);
    icon.Outline.AppendTo(cr);
    // Cairo stores path points already transformed, so the outline keeps its size while later line
    // widths count in the caller's units again.
    cairo_set_matrix(cr, &matrix);
}

void PaintIcon(cairo_t* cr, const Icon& icon, double x, double y, double size, Ink colour, double alpha,
               double outline) {
    SetInk(cr, colour, alpha);
    IconPath(cr, icon, x, y, size);
    if (outline > 0) {
        cairo_set_line_width(cr, outline * size / Side);
        cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
        cairo_fill_preserve(cr);
        cairo_stroke(cr);
    } else {
        cairo_fill(cr);
    }
}

} // namespace art_build
