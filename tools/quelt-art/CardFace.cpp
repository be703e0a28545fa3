#include "CardFace.h"

#include "ArtStyle.h"
#include "CardPicture.h"
#include "Lettering.h"
#include "Ornaments.h"

#include <array>
#include <cairo.h>
#include <cmath>
#include <numbers>

namespace art_build {

namespace {

constexpr double Pi = std::numbers::pi;
constexpr Ink NameInk{0xFFF9EA};
constexpr Area Window{9, 9, 342, 486};
constexpr double PlateTop = 230, PlateBottom = 274, FootTop = 450;

PictureSubject subjectOf(const ArtStyle& style, const FaceRecord& card) {
    const std::string& figure =
        card.Figure.empty() ? style.FigureFor(card.Id, card.Alignment, card.Subtype, card.Name) : card.Figure;
    return {card.Id, card.Alignment, figure, card.Foil};
}

Ink giltOf(const AlignmentStyle& look, const FaceRecord& card) {
    return card.Foil ? Ink{0xFFF0C0} : look.Light;
}

void setFrame(cairo_t* cr, const AlignmentStyle& look, const FaceRecord& card, double w, double h) {
    if (!card.Foil) {
        return SetLinear(cr, 0, 0, w * 0.35, h,
                         {{0, Mix(look.Base, look.Light, 0.6)}, {0.35, look.Base}, {1, look.Dark}});
    }
    constexpr Ink rainbow[] = {{0xFFF6DC}, {0xFFB3CF}, {0xFFE08A}, {0xA9F5C4}, {0x9FDCFF},
                               {0xC9B4FF}, {0xFFF6DC}, {0xFFB3CF}, {0xFFE08A}};
    Stops stops;
    for (std::size_t i = 0; i < std::size(rainbow); ++i)
        stops.push_back({static_cast<double>(i) / (std::size(rainbow) - 1), rainbow[i]});
    SetLinear(cr, 0, 0, w, h, stops);
}

void fillBand(cairo_t* cr, double top, double bottom, Ink from, Ink to) {
    SetLinear(cr, 0, top, 0, bottom, {{0, from}, {1, to}});
    cairo_rectangle(cr, Window.X, top, Window.Width, bottom - top);
    cairo_fill(cr);
}

// Frame, paper and foot around a picture, which is painted at (9, 9) and reaches down to the name plate.
void paintFrame(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const FaceRecord& card,
                const Drawing& picture) {
    const Ink gilt = giltOf(look, card);
    Rounded(cr, {0, 0, FaceWidth, FaceHeight}, 20);
    SetInk(cr, look.Deep);
    cairo_fill(cr);
    Rounded(cr, {1.5, 1.5, FaceWidth - 3, FaceHeight - 3}, 18.5);
    setFrame(cr, look, card, FaceWidth, FaceHeight);
    cairo_fill(cr);
    Rounded(cr, {7, 7, FaceWidth - 14, FaceHeight - 14}, 14.5);
    SetInk(cr, look.Deep);
    cairo_fill(cr);
    {
        const Saved clipped(cr);
        Rounded(cr, Window, 13);
        cairo_clip(cr);
        {
            const Saved moved(cr);
            cairo_translate(cr, 9, 9);
            picture(cr);
        }
        fillBand(cr, PlateBottom, FootTop, look.PaperTop, look.PaperBottom);
        PaintIcon(cr, style.IconNamed(look.Icon), 110, 302, 140, look.Text, 0.055);
        fillBand(cr, FootTop, 495, Mix(look.Dark, look.Deep, 0.3), look.Deep);

        PaintNamePlate(cr, look, {9, PlateTop, 342, PlateBottom - PlateTop}, gilt);
        SetInk(cr, gilt, 0.75);
        for (double y : {PlateBottom, FootTop}) {
            cairo_move_to(cr, 9, y);
            cairo_line_to(cr, 351, y);
        }
        cairo_set_line_width(cr, 1.6);
        cairo_stroke(cr);
    }
    Rounded(cr, {8.2, 8.2, 343.6, 487.6}, 13.5);
    SetInk(cr, gilt, 0.55);
    cairo_set_line_width(cr, 1.3);
    cairo_stroke(cr);
}

void paintFastMark(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look) {
    SetInk(cr, look.Deep);
    Circle(cr, 38, 78, 14.5);
    cairo_fill(cr);
    Circle(cr, 38, 78, 12.5);
    SetInk(cr, {0xFFF2B8});
    cairo_fill_preserve(cr);
    SetInk(cr, {0xE0A52E});
    cairo_set_line_width(cr, 2);
    cairo_stroke(cr);
    PaintIcon(cr, style.RulesMark("fast"), 28.5, 68.5, 19, {0x7A3A08});
}

// Tells the alignment to those who cannot tell the colours apart. As wide as on the whole card unless told
// otherwise.
void paintMedal(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, Ink gilt, double x, double y,
                double width = 42) {
    const Saved moved(cr);
    cairo_translate(cr, x, y);
    cairo_scale(cr, width / 42, width / 42);
    SetInk(cr, look.Deep, 0.85);
    Circle(cr, 0, 0, 21);
    cairo_fill(cr);
    Circle(cr, 0, 0, 18.5);
    SetLinear(cr, 0, -18.5, 0, 18.5, PlateStops(look));
    cairo_fill_preserve(cr);
    SetInk(cr, gilt);
    cairo_set_line_width(cr, 1.8);
    cairo_stroke(cr);
    PaintIcon(cr, style.IconNamed(look.Icon), -12, -12, 24, gilt);
}

// What a small card shows above its name.
void paintSmallPicture(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, Turn turn) {
    // It fills what the name plate leaves free on the table.
    const PictureSubject subject = subjectOf(style, card);
    const Saved clipped(cr);
    Rounded(cr, {5, 5, 110, 158}, 5.5);
    cairo_clip(cr);
    if (turn == Turn::Expended) {
        cairo_translate(cr, 5, 5);
        PaintPicture(cr, style, subject, 81, 158, {0.14, 0.88, 0.90});
    } else if (turn == Turn::Flipped) {
        cairo_translate(cr, 5, 34);
        PaintPicture(cr, style, subject, 110, 129, {0.10, 0.90, 0.86});
    } else {
        const bool champion = card.Offense || card.Defense;
        cairo_translate(cr, 5, 5);
        PaintPicture(cr, style, subject, 110, 129,
                     champion ? Framing{0.10, 0.86, 0.88} : Framing{0.14, 0.90, 0.88});
    }
}

// All that lies under the writing.
void paintGround(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const FaceRecord& card) {
    paintFrame(cr, style, look, card,
               [&](cairo_t* target) { PaintPicture(target, style, subjectOf(style, card), 342, 236); });
    if (card.Fast) paintFastMark(cr, style, look);
    paintMedal(cr, style, look, giltOf(look, card), 324, 36);
}

void paintName(cairo_t* cr, const AlignmentStyle& look, const std::string& name) {
    Lettering lettering{Face::Label, 27, true};
    const double width = TextWidth(cr, name, lettering);
    lettering.Size = std::max(12.0, std::floor(2 * lettering.Size * std::min(1.0, 322 / width)) / 2);
    const Area area{16, PlateTop + 1, 328, 42};
    const auto write = [&](cairo_t* target) { LineInside(target, name, lettering, area); };
    PaintSoft(cr, area, 2.5, look.Deep, 1, write);
    {
        const Saved saved(cr);
        cairo_translate(cr, 0, 2);
        PaintSoft(cr, area, 1, look.Deep, 1, write);
    }
    SetInk(cr, NameInk);
    write(cr);
}

std::string capital(std::string_view text) {
    std::string result(text);
    bool first = true;
    for (char& c : result) {
        if (first && c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
        first = c == ' ' || c == '-';
    }
    return result;
}

// "Good · Human Knight · Champion"
std::string typeLine(const FaceRecord& card) {
    std::string line;
    for (const std::string* part : {&card.Alignment, &card.Subtype, &card.Type}) {
        if (!part->empty()) line += (line.empty() ? "" : " · ") + capital(*part);
    }
    return line;
}

void paintFoot(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const FaceRecord& card) {
    SetInk(cr, look.Light);
    if (card.Token) return LineInside(cr, "TOKEN", {Face::Tiny, 13, true, 3}, {140, 464, 83, 20});
    // What there is stands in the middle together.
    const Icon* mark = style.SetMark(card.Expansion);
    const Lettering number{Face::Tiny, 13};
    const double numberWidth = card.Number.empty() ? 0 : TextWidth(cr, card.Number, number) + 10;
    double x = 180 - ((mark ? 29 : 0) + 22 + numberWidth) / 2;
    if (mark) {
        PaintIcon(cr, *mark, x, 464, 20, look.Light);
        x += 29;
    }
    PaintGem(cr, style, card.Rarity, x + 11, 474, 22);
    if (!card.Number.empty()) {
        SetInk(cr, look.Light, 0.85);
        LineInside(cr, card.Number, number, {x + 32, 464, numberWidth - 10, 20});
    }
}

std::string numberText(const std::optional<int>& value) {
    return value ? std::to_string(*value) : std::string();
}

// A name on the small card: one line, or two of about equal length.
void paintSmallName(cairo_t* cr, const AlignmentStyle& look, const std::string& name, const Area& area) {
    Lettering lettering{Face::Label, 17, true};
    std::vector<std::string> lines{name};
    const double width = area.Width - 4;
    lettering.Size = std::min(17.0, 17 * width / TextWidth(cr, name, lettering));
    if (lettering.Size < 14) {
        double best = 0;
        for (std::size_t blank = name.find(' '); blank != std::string::npos;
             blank = name.find(' ', blank + 1)) {
            const std::string first = name.substr(0, blank), second = name.substr(blank + 1);
            const Lettering small{Face::Label, 13.5, true};
            const double wide = std::max(TextWidth(cr, first, small), TextWidth(cr, second, small));
            const double size = std::min(13.5, 13.5 * width / wide);
            if (size <= best) continue;
            best = size;
            lines = {first, second};
        }
        lettering.Size = std::max(best, lettering.Size);
        if (best < lettering.Size) lines = {name};
    }
    const double step = 12.6, top = area.Y + (area.Height - step * static_cast<double>(lines.size())) / 2;
    const auto write = [&](cairo_t* target) {
        for (std::size_t i = 0; i < lines.size(); ++i)
            LineInside(target, lines[i], lettering,
                       {area.X, top + step * static_cast<double>(i), area.Width, step});
    };
    {
        const Saved saved(cr);
        cairo_translate(cr, 0, 1);
        PaintSoft(cr, area, 1, look.Deep, 1, write);
    }
    SetInk(cr, NameInk);
    write(cr);
}

} // namespace

void PaintBlankFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card) {
    const AlignmentStyle& look = style.Alignment(card.Alignment);
    paintGround(cr, style, look, card);
    if (!card.Token) PaintCoin(cr, 38, 38, 25, card.Cost > 0);
    paintFoot(cr, style, look, card);
}

double PaintFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card) {
    const AlignmentStyle& look = style.Alignment(card.Alignment);
    paintGround(cr, style, look, card);
    if (!card.Token) PaintCoin(cr, 38, 38, 25, card.Cost > 0, std::to_string(card.Cost));
    paintFoot(cr, style, look, card);
    paintName(cr, look, card.Name);

    const std::string type = typeLine(card);
    Lettering small{Face::Tiny, 12.5, true, 0.4};
    small.Size = std::min(small.Size, small.Size * 320 / TextWidth(cr, type, small));
    SetInk(cr, Mix(look.Dark, look.Text, 0.3));
    LineInside(cr, type, small, {20, 281, 320, 16});

    const bool champion = card.Offense || card.Defense;
    const double letters = PaintRules(cr, style, look, card.Words, {22, 304, 316, champion ? 131.0 : 138.0});
    if (card.Offense) PaintBadge(cr, Badge::Offense, 45, 466, 58, numberText(card.Offense));
    if (card.Defense) PaintBadge(cr, Badge::Defense, 315, 466, 58, numberText(card.Defense));
    return letters;
}

void PaintEmptyFrame(cairo_t* cr, const ArtStyle& style, const std::string& alignment) {
    paintFrame(cr, style, style.Alignment(alignment), {}, [](cairo_t* target) {
        const Saved saved(target);
        cairo_set_operator(target, CAIRO_OPERATOR_CLEAR);
        cairo_rectangle(target, 0, 0, 342, 236);
        cairo_fill(target);
    });
}

void PaintMedal(cairo_t* cr, const ArtStyle& style, const std::string& alignment) {
    const AlignmentStyle& look = style.Alignment(alignment);
    paintMedal(cr, style, look, look.Light, 22, 22);
}

void PaintFastMark(cairo_t* cr, const ArtStyle& style) {
    cairo_translate(cr, -23, -63);
    paintFastMark(cr, style, style.Alignment({}));
}

void PaintCardArt(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, double width, double height) {
    PaintPicture(cr, style, subjectOf(style, card), width, height);
}

void PaintSmallBody(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, Turn turn) {
    const AlignmentStyle& look = style.Alignment(card.Alignment);
    Rounded(cr, {0, 0, SmallWidth, SmallHeight}, 9);
    SetInk(cr, look.Deep);
    cairo_fill(cr);
    Rounded(cr, {1, 1, SmallWidth - 2, SmallHeight - 2}, 8.2);
    setFrame(cr, look, card, SmallWidth, SmallHeight);
    cairo_fill(cr);
    Rounded(cr, {4, 4, SmallWidth - 8, SmallHeight - 8}, 6);
    SetInk(cr, look.Deep);
    cairo_fill(cr);
    paintSmallPicture(cr, style, card, turn);

    // On its side the card has no room for the sign.
    if (turn == Turn::Expended) return;
    const Saved turned(cr);
    if (turn == Turn::Flipped) {
        cairo_translate(cr, SmallWidth, SmallHeight);
        cairo_rotate(cr, Pi);
    }
    // Below the cost, where neighbours in a full hand leave it in sight.
    paintMedal(cr, style, look, giltOf(look, card), 20, card.Token ? 20 : 49, 26);
}

void PaintSmallWriting(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, double w, double h) {
    const AlignmentStyle& look = style.Alignment(card.Alignment);
    const double top = h - 34;
    {
        const Saved clipped(cr);
        Rounded(cr, {5, 5, w - 10, h - 10}, 5.5);
        cairo_clip(cr);
        SetLinear(cr, 0, top, 0, h - 5,
                  {{0, Mix(look.Base, look.Dark, 0.45)}, {1, Mix(look.Dark, look.Deep, 0.35)}});
        cairo_rectangle(cr, 5, top, w - 10, 29);
        cairo_fill(cr);
        SetInk(cr, giltOf(look, card));
        cairo_rectangle(cr, 5, top - 0.7, w - 10, 1.4);
        cairo_fill(cr);
    }
    if (!card.Token) PaintCoin(cr, 20, 20, 15.5, card.Cost > 0, std::to_string(card.Cost));
    paintSmallName(cr, look, card.Name, {5, top + 1, w - 10, 28});
    if (card.Offense) PaintBadge(cr, Badge::Offense, 21, h - 54, 42, numberText(card.Offense), 68);
    if (card.Defense) PaintBadge(cr, Badge::Defense, w - 21, h - 54, 42, numberText(card.Defense), 68);
}

void PaintSmallFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card) {
    PaintSmallBody(cr, style, card, Turn::Upright);
    PaintSmallWriting(cr, style, card);
}

void PaintCardBack(cairo_t* cr, const ArtStyle& style) {
    constexpr Ink gilt{0xE3B968}, pale{0xFBE7B4}, night{0x070B1D}, medal{0x0B1128};
    constexpr double cx = 180, cy = 252;
    const auto setGilt = [cr](const Area& box) {
        SetLinear(cr, box.X, box.Y, box.X + box.Width * 0.6, box.Y + box.Height,
                  {{0, pale}, {0.4, gilt}, {1, {0x7A4E1E}}});
    };
    const auto line = [cr](double width) {
        cairo_set_line_width(cr, width);
        cairo_stroke(cr);
    };
    Rounded(cr, {0, 0, FaceWidth, FaceHeight}, 20);
    SetInk(cr, night);
    cairo_fill(cr);
    Rounded(cr, {1.5, 1.5, 357, 501}, 18.5);
    setGilt({0, 0, FaceWidth, FaceHeight});
    cairo_fill(cr);
    Rounded(cr, {9, 9, 342, 486}, 13);
    SetInk(cr, night);
    cairo_fill(cr);
    Rounded(cr, {12, 12, 336, 480}, 11);
    SetRadial(cr, cx, cy, 300, {{0, {0x3A4C94}}, {0.45, {0x1D2A61}}, {1, {0x0A1030}}});
    cairo_fill_preserve(cr);
    {
        const Saved clipped(cr);
        cairo_clip(cr);
        int row = 0;
        for (double y = 0; y < 530; y += 18, ++row) {
            for (double x = row % 2 * 18; x < 400; x += 36) {
                for (double radius : {18.0, 11.0}) {
                    cairo_new_sub_path(cr);
                    cairo_arc(cr, x, y, radius, Pi, 2 * Pi);
                }
            }
        }
        SetInk(cr, {0x8EA2E8}, 0.2);
        line(1.3);
    }
    cairo_new_path(cr);
    Rounded(cr, {22, 22, 316, 460}, 7);
    SetInk(cr, gilt, 0.8);
    line(1.6);

    // The dial with the sun, which the loading wheel shows too.
    Circle(cr, cx, cy, 134);
    SetInk(cr, {0x0D1538}, 0.86);
    cairo_fill_preserve(cr);
    setGilt({cx - 134, cy - 134, 268, 268});
    line(3.5);
    SetInk(cr, gilt, 0.8);
    for (int i = 0; i < 72; ++i) {
        const double angle = i * 5 * Pi / 180, from = i % 6 ? 124 : 118;
        cairo_move_to(cr, cx + std::cos(angle) * from, cy + std::sin(angle) * from);
        cairo_line_to(cr, cx + std::cos(angle) * 131, cy + std::sin(angle) * 131);
    }
    line(1.6);
    Circle(cr, cx, cy, 112);
    SetInk(cr, gilt, 0.7);
    line(1.2);
    for (int i = 0; i < 16; ++i) {
        const Saved turned(cr);
        cairo_translate(cr, cx, cy);
        cairo_rotate(cr, i * Pi / 8);
        cairo_move_to(cr, -5, -58);
        cairo_line_to(cr, 0, i % 2 ? -82 : -104);
        cairo_line_to(cr, 5, -58);
        SetInk(cr, i % 2 ? gilt : pale);
        cairo_fill(cr);
    }
    Circle(cr, cx, cy, 58);
    SetInk(cr, medal);
    cairo_fill_preserve(cr);
    setGilt({cx - 58, cy - 58, 116, 116});
    line(4);
    setGilt({cx - 35, cy - 45, 70, 100});
    LinePath(cr, "Q", {Face::Display, 92}, cx - 1, cy + 29);
    cairo_fill(cr);

    const std::tuple<double, double, const char*> medals[] = {
        {cx, cy - 134, "good"}, {cx + 134, cy, "sage"}, {cx, cy + 134, "wild"}, {cx - 134, cy, "evil"}};
    for (const auto& [x, y, name] : medals) {
        const AlignmentStyle& look = style.Alignment(name);
        Circle(cr, x, y, 27);
        SetInk(cr, medal);
        cairo_fill_preserve(cr);
        SetInk(cr, gilt);
        line(2.4);
        Circle(cr, x, y, 22);
        SetInk(cr, Mix(look.Base, look.Dark, 0.35));
        cairo_fill_preserve(cr);
        SetInk(cr, look.Light);
        line(1.4);
        PaintIcon(cr, style.IconNamed(look.Icon), x - 14, y - 14, 28, look.Light);
    }
    const VectorPath star("M0-12L3-3L12 0L3 3L0 12L-3 3L-12 0L-3-3Z");
    for (double x : {46.0, 314.0}) {
        for (double y : {46.0, 458.0}) {
            const Saved moved(cr);
            cairo_translate(cr, x, y);
            star.AppendTo(cr);
            SetInk(cr, gilt);
            cairo_fill(cr);
        }
    }
}

} // namespace art_build
