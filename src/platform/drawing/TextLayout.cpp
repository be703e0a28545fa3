#include "platform/drawing/TextLayoutData.h"

#include "foundation/Logging.h"
#include "foundation/Unicode.h"
#include "platform/drawing/Picture.h"

#include <algorithm>
#include <cmath>
#include <fontconfig/fontconfig.h>
#include <pango/pangocairo.h>
#include <pango/pangofc-fontmap.h>
#include <set>

namespace platform {

namespace {

int toPango(float length) {
    return int(std::lround(length * PANGO_SCALE));
}

void drawPlaceholder(cairo_t* cairo, double x, double y, double width, double height) {
    cairo_rectangle(cairo, x + width * 0.1, y + height * 0.1, width * 0.8, height * 0.8);
    cairo_set_line_width(cairo, height * 0.08);
    cairo_stroke(cairo);
}

void drawSprite(cairo_t* cairo, PangoAttrShape* shape, gboolean isPath, void*) {
    auto& placed = *static_cast<const PlacedSprite*>(shape->data);
    if (isPath || placed.Alpha <= 0) return;
    TextSprite sprite = placed.Sprite.value_or(TextSprite{});
    double width = sprite.Width * placed.Size, height = sprite.Height * placed.Size;
    double x = 0, y = 0;
    cairo_get_current_point(cairo, &x, &y);
    y += sprite.Drop * placed.Size - height;

    double pixels = height, across = 0;
    cairo_user_to_device_distance(cairo, &across, &pixels);
    auto picture =
        sprite.Paint ? sprite.Paint(std::max(1, int(std::lround(std::hypot(across, pixels))))) : nullptr;
    if (!picture) return drawPlaceholder(cairo, x, y, width, height);
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_scale(cairo, width / picture->Width(), height / picture->Height());
    cairo_rectangle(cairo, 0, 0, picture->Width(), picture->Height());
    cairo_clip(cairo);
    cairo_pattern_t* source = cairo_pattern_create_for_surface(picture->Surface());
    cairo_pattern_set_filter(source, CAIRO_FILTER_GOOD);
    // Without this the rim would mix with the nothing around the picture.
    cairo_pattern_set_extend(source, CAIRO_EXTEND_PAD);
    if (sprite.TakesColor) {
        cairo_mask(cairo, source);
    } else {
        cairo_set_source(cairo, source);
        cairo_paint_with_alpha(cairo, placed.Alpha);
    }
    cairo_pattern_destroy(source);
    cairo_restore(cairo);
}

// Among the faces of a font, the one that knows the text's language or the player's comes first. Where none
// does, such as for Hebrew, that must still be one for English: the bold face of EB Garamond 12 is none, and
// has only old-style figures, in which "10" reads "IO".
void preferEnglishFaces(FcPattern* wanted, gpointer) {
    FcPatternAddString(wanted, FC_LANG, reinterpret_cast<const FcChar8*>("en"));
}

// One context for all texts. Letters are neither hinted nor rounded to pixels, so that lines break alike at
// every scale.
PangoContext* sharedContext() {
    static PangoContext* context = [] {
        PangoFontMap* fonts = pango_cairo_font_map_get_default();
        pango_fc_font_map_set_default_substitute(PANGO_FC_FONT_MAP(fonts), preferEnglishFaces, nullptr,
                                                 nullptr);
        PangoContext* made = pango_font_map_create_context(fonts);
        // The game's own language: else the player's would choose the faces of its texts.
        pango_context_set_language(made, pango_language_from_string("en"));
        cairo_font_options_t* options = cairo_font_options_create();
        cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
        cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
        cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
        pango_cairo_context_set_font_options(made, options);
        cairo_font_options_destroy(options);
        pango_context_set_round_glyph_positions(made, false);
        pango_cairo_context_set_shape_renderer(made, drawSprite, nullptr, nullptr);
        return made;
    }();
    return context;
}

// Pango takes another font for one that is missing, and says nothing.
void tellIfMissing(const std::string& family) {
    static std::set<std::string> known;
    if (!known.insert(family).second) return;
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family.c_str(), nullptr);
    FcObjectSet* facts = FcObjectSetBuild(FC_FAMILY, nullptr);
    FcFontSet* found = FcFontList(nullptr, wanted, facts);
    if (!found || found->nfont == 0) zub::ZubLogger::LogError("There is no font \"" + family + "\"");
    if (found) FcFontSetDestroy(found);
    FcObjectSetDestroy(facts);
    FcPatternDestroy(wanted);
}

// What a colour part means to Pango, from 0 to 65535.
guint16 wide(float part) {
    return guint16(std::lround(std::clamp(part, 0.f, 1.f) * 65535));
}

bool isFillingLines(AcrossAlignment alignment) {
    return alignment == AcrossAlignment::Justified || alignment == AcrossAlignment::Flush;
}

} // namespace

class AttributeList {
public:
    AttributeList() : list_(pango_attr_list_new()) {}
    ~AttributeList() { pango_attr_list_unref(list_); }
    AttributeList(const AttributeList&) = delete;
    AttributeList& operator=(const AttributeList&) = delete;

    void Add(PangoAttribute* attribute, std::size_t begin, std::size_t end) {
        attribute->start_index = guint(begin);
        attribute->end_index = guint(end);
        pango_attr_list_insert(list_, attribute);
    }
    PangoAttrList* Get() const { return list_; }

private:
    PangoAttrList* list_;
};

// ---- Marks

const TextMarks& TextLayout::Data::MarksAt(std::size_t byte) const {
    static const TextMarks none;
    for (const RichText::Run& run : Text.Runs) {
        if (byte < run.End) return run.Marks;
    }
    return Text.Runs.empty() ? none : Text.Runs.back().Marks;
}

float TextLayout::Data::SizeOf(const TextMarks& marks) const {
    return std::max(0.01f, (marks.Size > 0 ? marks.Size : Style.Size) * marks.SizeFactor);
}

float TextLayout::Data::AlphaOf(const TextMarks& marks) const {
    return marks.Alpha.value_or(1) * Style.Color.a;
}

Color TextLayout::Data::ColorOf(const TextMarks& marks) const {
    return marks.Color.value_or(Style.Color).WithAlpha(AlphaOf(marks));
}

void TextLayout::Data::AddMarks(AttributeList& attributes, const RichText::Run& run, std::size_t begin,
                                std::size_t end) const {
    const TextMarks& marks = run.Marks;
    unsigned styles = Style.Styles | marks.Styles;
    auto add = [&](PangoAttribute* attribute) { attributes.Add(attribute, begin, end); };

    std::optional<TextMaterial> material;
    if (!marks.Material.empty() && Assets) material = Assets->FindMaterial(marks.Material);
    bool isBold = styles & BoldText;
    std::string family = isBold && !Style.BoldFamily.empty() ? Style.BoldFamily : Style.Family;
    if (material && !material->Family.empty()) family = material->Family;
    tellIfMissing(family);
    add(pango_attr_family_new(family.c_str()));
    add(pango_attr_size_new_absolute(toPango(SizeOf(marks))));
    if (isBold) add(pango_attr_weight_new(PANGO_WEIGHT_BOLD));
    if (styles & ItalicText) add(pango_attr_style_new(PANGO_STYLE_ITALIC));
    if (styles & UnderlinedText) add(pango_attr_underline_new(PANGO_UNDERLINE_SINGLE));
    if (styles & StruckText) add(pango_attr_strikethrough_new(true));
    if (styles & LowerCaseText) add(pango_attr_text_transform_new(PANGO_TEXT_TRANSFORM_LOWERCASE));
    if (styles & UpperCaseText) add(pango_attr_text_transform_new(PANGO_TEXT_TRANSFORM_UPPERCASE));
    if (styles & SmallCapsText) add(pango_attr_variant_new(PANGO_VARIANT_SMALL_CAPS));
    if (styles & SuperscriptText) {
        add(pango_attr_font_scale_new(PANGO_FONT_SCALE_SUPERSCRIPT));
        add(pango_attr_baseline_shift_new(PANGO_BASELINE_SHIFT_SUPERSCRIPT));
    }
    if (styles & SubscriptText) {
        add(pango_attr_font_scale_new(PANGO_FONT_SCALE_SUBSCRIPT));
        add(pango_attr_baseline_shift_new(PANGO_BASELINE_SHIFT_SUBSCRIPT));
    }
    if (styles & HighlightedText) {
        add(pango_attr_background_new(0xFFFF, 0xE800, 0x4000));
        add(pango_attr_background_alpha_new(0x5000));
    }
    if (Style.Spacing != 0) add(pango_attr_letter_spacing_new(toPango(Style.Spacing)));
    if (marks.IsUnbroken) add(pango_attr_allow_breaks_new(false));

    Color color = ColorOf(marks);
    if (material && material->Color && !marks.Color) color = material->Color->WithAlpha(color.a);
    add(pango_attr_foreground_new(wide(color.r), wide(color.g), wide(color.b)));
    // Pango takes 0 for "not given".
    add(pango_attr_foreground_alpha_new(std::max<guint16>(1, wide(color.a))));
}

void TextLayout::Data::AddSprites(AttributeList& attributes, std::size_t begin, std::size_t end) {
    for (const RichText::Sprite& sprite : Text.Sprites) {
        if (sprite.At < begin || sprite.At >= end) continue;
        const TextMarks& marks = MarksAt(sprite.At);
        auto placed =
            std::make_unique<PlacedSprite>(PlacedSprite{std::nullopt, SizeOf(marks), AlphaOf(marks)});
        if (Assets) placed->Sprite = Assets->FindSprite(sprite.Mark);
        TextSprite shape = placed->Sprite.value_or(TextSprite{});
        int width = toPango(shape.Width * placed->Size);
        PangoRectangle ink{0, toPango((shape.Drop - shape.Height) * placed->Size), width,
                           toPango(shape.Height * placed->Size)};
        // Within the height of the letters, so that lines with sprites keep their distance.
        PangoRectangle logical{0, toPango(-0.6f * placed->Size), width, toPango(0.7f * placed->Size)};
        attributes.Add(pango_attr_shape_new_with_data(&ink, &logical, placed.get(), nullptr, nullptr),
                       sprite.At - begin, sprite.At - begin + RichText::SpriteLetter.size());
        Sprites.push_back(std::move(placed));
    }
}

// ---- Breaking into lines

LayoutPtr TextLayout::Data::Typeset(std::size_t begin, std::size_t end, std::string_view more, float width,
                                    bool breaksWords) {
    LayoutPtr layout(pango_layout_new(sharedContext()));
    std::string text = Text.Text.substr(begin, end - begin) + std::string(more);
    pango_layout_set_text(layout.get(), text.data(), int(text.size()));
    AttributeList attributes;
    attributes.Add(pango_attr_font_features_new("lnum=1"), 0, G_MAXUINT);
    attributes.Add(pango_attr_insert_hyphens_new(false), 0, G_MAXUINT);
    for (const RichText::Run& run : Text.Runs) {
        if (run.End <= begin || run.Begin >= end) continue;
        bool isLast = run.End >= end;
        AddMarks(attributes, run, std::max(run.Begin, begin) - begin, isLast ? text.size() : run.End - begin);
    }
    if (Text.Runs.empty()) AddMarks(attributes, {0, 0, {}}, 0, G_MAXUINT);
    AddSprites(attributes, begin, end);
    pango_layout_set_attributes(layout.get(), attributes.Get());

    if (width > 0 && Style.IsWrapped) {
        pango_layout_set_width(layout.get(), toPango(width) + 1);
        pango_layout_set_wrap(layout.get(), breaksWords ? PANGO_WRAP_WORD_CHAR : PANGO_WRAP_WORD);
        pango_layout_set_justify(layout.get(), isFillingLines(Style.Alignment.Across));
        pango_layout_set_justify_last_line(layout.get(), Style.Alignment.Across == AcrossAlignment::Flush);
    } else if (width > 0 && Style.Overflow == TextOverflow::Ellipsis) {
        pango_layout_set_width(layout.get(), toPango(width) + 1);
        pango_layout_set_ellipsize(layout.get(), PANGO_ELLIPSIZE_END);
    }
    return layout;
}

TextLayout::Data::Line TextLayout::Data::MakeLine(const std::shared_ptr<PangoLayout>& owner,
                                                  PangoLayoutLine* glyphs, std::size_t base) const {
    PangoRectangle ink, logical;
    pango_layout_line_get_extents(glyphs, &ink, &logical);
    Line line{owner, glyphs, base, base + std::size_t(glyphs->start_index),
              base + std::size_t(glyphs->start_index + glyphs->length)};
    line.Width = units(logical.width);
    line.Ascent = units(-logical.y);
    line.Descent = units(logical.y + logical.height);
    line.Ink = {units(ink.x), units(ink.y), units(ink.width), units(ink.height)};
    return line;
}

void TextLayout::Data::SetLines(float width) {
    Sprites.clear();
    Lines.clear();
    std::shared_ptr<PangoLayout> layout = Typeset(0, Text.Text.size(), {}, width, true);
    for (GSList* at = pango_layout_get_lines_readonly(layout.get()); at; at = at->next) {
        Lines.push_back(MakeLine(layout, static_cast<PangoLayoutLine*>(at->data), 0));
    }
    IsTruncated = pango_layout_is_ellipsized(layout.get());
}

void TextLayout::Data::FitSize() {
    float largest = Style.Size;
    auto fits = [&](float size) {
        Style.Size = size;
        Sprites.clear();
        // Words are not torn apart for a fit: a size at which one is too long is too large. Nor does a line
        // fit because its end can be left out.
        LayoutPtr layout = Typeset(0, Text.Text.size(), {}, Style.IsWrapped ? Room.x : 0, false);
        int width = 0, height = 0;
        pango_layout_get_size(layout.get(), &width, &height);
        float lines = float(pango_layout_get_line_count(layout.get()));
        float needed = Style.LineHeight > 0 ? lines * Style.LineHeight * size : units(height);
        return (Room.x <= 0 || units(width) <= Room.x + 0.01f) && (Room.y <= 0 || needed <= Room.y + 0.01f);
    };
    if (fits(largest)) return;
    // In steps of half a unit, by halving.
    int low = 0, high = std::max(0, int(std::ceil((largest - Style.SmallestSize) * 2)));
    while (high - low > 1) {
        int middle = (low + high) / 2;
        (fits(Style.SmallestSize + float(middle) / 2) ? low : high) = middle;
    }
    Style.Size = Style.SmallestSize + float(low) / 2;
}

void TextLayout::Data::Balance() {
    std::size_t lines = Lines.size();
    if (lines < 2 || lines > 9 || Room.x <= 0) return;
    float low = Room.x / 2, high = Room.x;
    while (high - low > Style.Size / 4) {
        float middle = (low + high) / 2;
        LayoutPtr layout = Typeset(0, Text.Text.size(), {}, middle, false);
        int width = 0;
        pango_layout_get_size(layout.get(), &width, nullptr);
        bool isAsGood =
            std::size_t(pango_layout_get_line_count(layout.get())) <= lines && units(width) <= middle + 0.01f;
        (isAsGood ? high : low) = middle;
    }
    SetLines(high);
}

// ---- Placing the lines

void TextLayout::Data::PlaceLines() {
    // Lines stand at a fixed distance from each other; what that leaves over is shared above and below.
    float bottom = 0;
    Width = 0;
    for (std::size_t i = 0; i < Lines.size(); i++) {
        Line& line = Lines[i];
        const TextMarks& marks = MarksAt(line.Begin);
        float letters = line.Ascent + line.Descent;
        float advance = Style.LineHeight > 0 ? Style.LineHeight * SizeOf(marks) : letters;
        float leading = (advance - letters) / 2;
        // A smaller distance moves the line up into the one before, but never the first one out of the box.
        float shift = i > 0 ? advance * (marks.LineHeight - 1) : 0;
        line.Baseline = bottom + shift + leading + line.Ascent;
        bottom = line.Baseline + line.Descent + leading;
        Width = std::max(Width, line.Width);
    }
    Height = bottom;
}

void TextLayout::Data::LimitLines() {
    if (Style.Overflow == TextOverflow::Shown || Room.y <= 0 || Height <= Room.y + 0.01f) return;
    std::size_t fitting = 0;
    while (fitting < Lines.size() && Lines[fitting].Bottom() <= Room.y + 0.01f) fitting++;
    // Something must be seen, even in a box that is too low for it.
    fitting = std::max<std::size_t>(1, fitting);
    if (fitting >= Lines.size()) return;
    IsTruncated = true;
    Lines.resize(fitting);
    if (Style.Overflow == TextOverflow::Ellipsis && Room.x > 0) EndWithEllipsis();
    PlaceLines();
}

// Sets the last line again, with all that would follow in its paragraph, and lets Pango shorten that.
void TextLayout::Data::EndWithEllipsis() {
    Line& last = Lines.back();
    std::size_t end = std::min(Text.Text.find('\n', last.Begin), Text.Text.size());
    bool isWholeParagraph = end <= last.End;
    std::shared_ptr<PangoLayout> layout =
        Typeset(last.Begin, end, isWholeParagraph ? "\u2026" : "", Room.x, true);
    pango_layout_set_single_paragraph_mode(layout.get(), true);
    pango_layout_set_ellipsize(layout.get(), PANGO_ELLIPSIZE_END);
    pango_layout_set_height(layout.get(), 0);
    last = MakeLine(layout, pango_layout_get_line_readonly(layout.get(), 0), last.Begin);
}

void TextLayout::Data::PlaceAcross(Line& line) const {
    float width = Room.x > 0 ? Room.x : Width;
    AcrossAlignment alignment = MarksAt(line.Begin).Across.value_or(Style.Alignment.Across);
    line.X = Style.Margins.x;
    switch (alignment) {
    case AcrossAlignment::Center:
        line.X += (width - line.Width) / 2;
        break;
    case AcrossAlignment::Right:
        line.X += width - line.Width;
        break;
    case AcrossAlignment::Drawn:
        line.X += (width - line.Ink.width) / 2 - line.Ink.x;
        break;
    default:
        break;
    }
}

float TextLayout::Data::StartY() const {
    float height = Room.y > 0 ? Room.y : Height;
    if (Lines.empty()) return 0;
    float first = Lines.front().Baseline, last = Lines.back().Baseline;
    switch (Style.Alignment.Up) {
    case UpAlignment::Middle:
        return (height - Height) / 2;
    case UpAlignment::Bottom:
        return height - Height;
    case UpAlignment::Baseline:
        return height / 2 - first;
    case UpAlignment::Midline: {
        float top = first + Lines.front().Ink.y;
        float bottom = last + Lines.back().Ink.y + Lines.back().Ink.height;
        return (height - top - bottom) / 2;
    }
    // Capitals are about two thirds of the size high.
    case UpAlignment::Capline:
        return (height - (first - Style.Size * 0.65f) - last) / 2;
    default:
        return 0;
    }
}

void TextLayout::Data::SetUp() {
    auto inner = [](float length, float margins) {
        return length > 0 ? std::max(0.01f, length - margins) : 0;
    };
    Room = {inner(Box.x, Style.Margins.x + Style.Margins.z), inner(Box.y, Style.Margins.y + Style.Margins.w)};
    Style.Size = std::max(0.01f, Style.Size);
    if (Style.SmallestSize > 0 && Style.SmallestSize < Style.Size) FitSize();
    SetLines(Room.x);
    if (Style.IsBalanced) Balance();
    PlaceLines();
    LimitLines();
    float top = Style.Margins.y + StartY();
    for (Line& line : Lines) {
        PlaceAcross(line);
        line.Baseline += top;
    }
}

// ---- Questions

const TextLayout::Data::Line* TextLayout::Data::LineAt(std::size_t byte) const {
    for (const Line& line : Lines) {
        if (byte <= line.End && byte >= line.Begin) return &line;
    }
    return nullptr;
}

const TextLayout::Data::Line* TextLayout::Data::LineAtHeight(float y) const {
    for (const Line& line : Lines) {
        if (y < line.Bottom()) return &line;
    }
    return Lines.empty() ? nullptr : &Lines.back();
}

TextLayout::TextLayout(RichText text, const TextStyle& style, Vector2 box, const TextAssets* assets)
    : data_(new Data{std::move(text), style, {}, box, assets}) {
    data_->SetUp();
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vector2 box, const TextAssets* assets)
    : TextLayout(style.IsRich ? RichText::Parse(text) : RichText::Plain(text), style, box, assets) {}

TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

const std::string& TextLayout::Text() const {
    return data_->Text.Text;
}

Vector2 TextLayout::Size() const {
    Vector4 margins = data_->Style.Margins;
    return {data_->Width + margins.x + margins.z, data_->Height + margins.y + margins.w};
}

int TextLayout::LineCount() const {
    return data_->Text.Text.empty() ? 0 : int(data_->Lines.size());
}

bool TextLayout::IsTruncated() const {
    return data_->IsTruncated;
}

float TextLayout::FontSize() const {
    return data_->Style.Size;
}

std::vector<TextLayout::Character> TextLayout::Characters() const {
    std::vector<Character> characters;
    const std::string& text = data_->Text.Text;
    for (std::size_t at = 0; at < text.size();) {
        std::size_t begin = at;
        char32_t letter = zub::NextCodePoint(text, at);
        const Data::Line* line = data_->LineAt(begin);
        // At a soft break the byte belongs to both lines; the later one shows it.
        while (line && line != &data_->Lines.back() && begin >= line->End && (line + 1)->Begin == begin)
            line++;
        if (!line) break;
        int left = 0, right = 0;
        pango_layout_line_index_to_x(line->Glyphs, line->Local(begin), false, &left);
        pango_layout_line_index_to_x(line->Glyphs, line->Local(begin), true, &right);
        if (letter == '\n') right = left;
        characters.push_back({letter,
                              begin,
                              {line->X + units(std::min(left, right)), line->Top(),
                               units(std::abs(right - left)), line->Ascent + line->Descent}});
    }
    return characters;
}

std::optional<std::string> TextLayout::LinkAt(Vector2 point) const {
    for (const Data::Line& line : data_->Lines) {
        if (point.y < line.Top() || point.y >= line.Bottom()) continue;
        int index = 0, trailing = 0;
        if (!pango_layout_line_x_to_index(line.Glyphs, toPango(point.x - line.X), &index, &trailing))
            continue;
        const std::string& link = data_->MarksAt(line.Base + std::size_t(index)).Link;
        if (!link.empty()) return link;
    }
    return std::nullopt;
}

std::size_t TextLayout::ByteAt(Vector2 point) const {
    const Data::Line* line = data_->LineAtHeight(point.y);
    if (!line) return 0;
    int index = 0, trailing = 0;
    pango_layout_line_x_to_index(line->Glyphs, toPango(point.x - line->X), &index, &trailing);
    std::size_t byte = line->Base + std::size_t(index);
    for (; trailing > 0 && byte < Text().size(); trailing--) zub::NextCodePoint(Text(), byte);
    return byte;
}

Rect TextLayout::CaretAt(std::size_t byte) const {
    const Data::Line* line = data_->LineAt(std::min(byte, Text().size()));
    if (!line) line = &data_->Lines.back();
    int x = 0;
    pango_layout_line_index_to_x(line->Glyphs, line->Local(std::min(byte, line->End)), false, &x);
    return {line->X + units(x), line->Top(), 0, line->Ascent + line->Descent};
}

} // namespace platform
