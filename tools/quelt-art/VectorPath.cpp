/*
 * Reads the path language of SVG into a list of steps with absolute coordinates and replays that
 * list to Cairo. The Reader runs once, in the constructor, and walks the text with a single
 * position that number(), flag() and point() move on, so the order of these calls is the order of
 * the numbers in the text. Arcs and quadratic curves become cubic ones here, so drawing knows four
 * kinds of step only.
 */
#include "VectorPath.h"

#include "foundation/Errors.h"

#include <cairo.h>
#include <charconv>
#include <cmath>
#include <numbers>

namespace art_build {

// Walks through the path text and turns every command into absolute moves, lines and curves.
class VectorPath::Reader {
public:
    Reader(std::string_view text, std::vector<Step>& steps) : text_(text), steps_(steps) {}

    // A command letter holds for the numbers after it until the next letter: "M0 0 9 0 9 9" is a
    // move and two lines. Numbers after a Z have to fail, because Z reads none and the loop would
    // not move on. Text that starts with a number reaches apply() with 0 and fails there.
    void Run() {
        char command = 0;
        for (skipBlanks(); at_ < text_.size(); skipBlanks()) {
            if (std::isalpha(static_cast<unsigned char>(text_[at_]))) {
                command = text_[at_++];
            } else if (command == 'M') {
                command = 'L'; // further pairs after a move are lines
            } else if (command == 'm') {
                command = 'l';
            } else if (command == 'Z' || command == 'z') {
                fail();
            }
            apply(command);
        }
    }

private:
    struct Point {
        double X = 0, Y = 0;
    };

    void apply(char command) {
        const bool relative = command >= 'a';
        const Point base = relative ? here_ : Point{};
        const char kind = static_cast<char>(std::toupper(static_cast<unsigned char>(command)));
        Point control = here_;
        switch (kind) {
        case 'M':
            here_ = start_ = point(base);
            steps_.push_back({Step::Move, {here_.X, here_.Y}});
            break;
        case 'L':
            lineTo(point(base));
            break;
        case 'H':
            lineTo({base.X + number(), here_.Y});
            break;
        case 'V':
            lineTo({here_.X, base.Y + number()});
            break;
        case 'C': {
            // Read into variables first, because the order in which a call evaluates its arguments
            // isn't fixed.
            const Point a = point(base);
            control = point(base);
            curveTo(a, control, point(base));
            break;
        }
        case 'S': {
            // Only a curve of the same family leaves a control point to mirror; after anything
            // else the current point takes its place.
            const Point a = last_ == 'C' || last_ == 'S' ? mirrored() : here_;
            control = point(base);
            curveTo(a, control, point(base));
            break;
        }
        case 'Q':
            control = point(base);
            quadTo(control, point(base));
            break;
        case 'T':
            control = last_ == 'Q' || last_ == 'T' ? mirrored() : here_;
            quadTo(control, point(base));
            break;
        case 'A': {
            const double rx = std::abs(number()), ry = std::abs(number()), turn = number();
            const bool large = flag(), sweep = flag();
            arcTo(rx, ry, turn * std::numbers::pi / 180, large, sweep, point(base));
            break;
        }
        case 'Z':
            steps_.push_back({Step::Close, {}});
            here_ = start_;
            break;
        default:
            fail();
        }
        // Set last, since mirrored() above needs what the command before left.
        control_ = control;
        last_ = kind;
    }

    Point mirrored() const { return {2 * here_.X - control_.X, 2 * here_.Y - control_.Y}; }

    void lineTo(Point p) {
        steps_.push_back({Step::Line, {p.X, p.Y}});
        here_ = p;
    }
    void curveTo(Point a, Point b, Point p) {
        steps_.push_back({Step::Curve, {a.X, a.Y, b.X, b.Y, p.X, p.Y}});
        here_ = p;
    }
    void quadTo(Point c, Point p) {
        // A quadratic curve is exactly this cubic one: each control point lies two thirds of the
        // way from its end to c.
        const auto third = [c](Point from) {
            return Point{from.X + (c.X - from.X) * 2 / 3, from.Y + (c.Y - from.Y) * 2 / 3};
        };
        curveTo(third(here_), third(p), p);
    }

    // An elliptical arc as curves of at most a quarter turn each.
    void arcTo(double rx, double ry, double turn, bool large, bool sweep, Point p) {
        if (rx == 0 || ry == 0) return lineTo(p);
        const double c = std::cos(turn), s = std::sin(turn);
        const double dx = (here_.X - p.X) / 2, dy = (here_.Y - p.Y) / 2;
        const double x = c * dx + s * dy, y = c * dy - s * dx;
        // Above 1 the ellipse is too small to reach both ends and grows until it just does: radii
        // of 1 for ends 4 apart give 4, and the radii become 2.
        const double excess = x * x / (rx * rx) + y * y / (ry * ry);
        if (excess == 0) return;
        if (excess > 1) rx *= std::sqrt(excess), ry *= std::sqrt(excess);
        // Two ellipses pass through both ends; the sign of k picks the centre that suits the
        // flags. Rounding may push the root's argument just below zero, hence the bound.
        double k = std::sqrt(std::max(0.0, (rx * rx * ry * ry) / (rx * rx * y * y + ry * ry * x * x) - 1));
        if (large == sweep) k = -k;
        const double cx = k * rx * y / ry, cy = -k * ry * x / rx;
        const double mx = c * cx - s * cy + (here_.X + p.X) / 2, my = s * cx + c * cy + (here_.Y + p.Y) / 2;
        const double from = std::atan2((y - cy) / ry, (x - cx) / rx);
        double sweepAngle = std::atan2((-y - cy) / ry, (-x - cx) / rx) - from;
        // The difference of two angles may point the wrong way round: from 170 to -170 degrees is
        // -340, and with sweep it becomes 20.
        if (sweep && sweepAngle < 0) sweepAngle += 2 * std::numbers::pi;
        if (!sweep && sweepAngle > 0) sweepAngle -= 2 * std::numbers::pi;

        // The divisor is a little more than a quarter turn, so rounding doesn't split an exact
        // quarter in two. One part at least keeps the step from dividing by zero.
        const int parts = std::max(1, static_cast<int>(std::ceil(std::abs(sweepAngle) / 1.5708)));
        // reach is the length of the handles on a circle of radius 1, about 0.552 for a quarter
        // turn. It is negative when the arc runs backwards, which turns the handles round.
        const double step = sweepAngle / parts, reach = 4.0 / 3 * std::tan(step / 4);
        const auto place = [&](double u, double v) {
            return Point{mx + c * rx * u - s * ry * v, my + s * rx * u + c * ry * v};
        };
        for (int i = 0; i < parts; ++i) {
            const double a = from + i * step, b = a + step;
            const double ca = std::cos(a), sa = std::sin(a), cb = std::cos(b), sb = std::sin(b);
            // The last curve ends on p itself and not on a rounded neighbour.
            const Point end = i + 1 == parts ? p : place(cb, sb);
            curveTo(place(ca - reach * sa, sa + reach * ca), place(cb + reach * sb, sb - reach * cb), end);
        }
    }

    void skipBlanks() {
        while (at_ < text_.size() &&
               (std::isspace(static_cast<unsigned char>(text_[at_])) || text_[at_] == ','))
            ++at_;
    }
    double number() {
        skipBlanks();
        // from_chars takes no plus sign. It stops where the number ends, so "10-5" is read as 10
        // and -5 without a blank.
        if (at_ < text_.size() && text_[at_] == '+') ++at_;
        double value = 0;
        const auto result = std::from_chars(text_.data() + at_, text_.data() + text_.size(), value);
        if (result.ec != std::errc()) fail();
        at_ = static_cast<std::size_t>(result.ptr - text_.data());
        return value;
    }
    // The two flags of an arc are one digit each and need no blank after them.
    bool flag() {
        skipBlanks();
        if (at_ >= text_.size() || (text_[at_] != '0' && text_[at_] != '1')) fail();
        return text_[at_++] == '1';
    }
    Point point(Point base) {
        const double x = number(), y = number();
        return {base.X + x, base.Y + y};
    }
    [[noreturn]] void fail() const {
        throw zub::FormatError("Not a vector path at character " + std::to_string(at_) + ": " +
                               std::string(text_.substr(0, 60)));
    }

    std::string_view text_;
    std::vector<Step>& steps_;
    std::size_t at_ = 0;
    Point here_, start_, control_;
    char last_ = 0;
};

VectorPath::VectorPath(std::string_view data) {
    // If the reader throws, the object isn't made, so no half-read outline can be drawn.
    Reader(data, steps_).Run();
}

void VectorPath::AppendTo(cairo_t* cr) const {
    for (const Step& step : steps_) {
        const double* p = step.P;
        switch (step.What) {
        case Step::Move:
            cairo_move_to(cr, p[0], p[1]);
            break;
        case Step::Line:
            cairo_line_to(cr, p[0], p[1]);
            break;
        case Step::Curve:
            cairo_curve_to(cr, p[0], p[1], p[2], p[3], p[4], p[5]);
            break;
        case Step::Close:
            cairo_close_path(cr);
            break;
        }
    }
}

} // namespace art_build
