/*
 * Sets the rules of a card, with icons inside the lines and a box for the recall text, as large as
 * the area allows. Splitter turns the marked-up text into blocks with spans of style, counted in
 * bytes as Pango counts them. PaintRules then builds two Columns at ever smaller sizes until both
 * fit, evens out the lines of the main one and paints them. Pango keeps a square free for every
 * icon and calls paintInline to fill it.
 */
#include "RulesText.h"

#include "ArtStyle.h"
#include "Lettering.h"
#include "Ornaments.h"

#include <cmath>
#include <pango/pangocairo.h>

namespace art_build {

namespace {

constexpr double Largest = 23, Smallest = 7;
// The indent leaves room for the mark of the recall box, which covers 8 to 30 units from the left
// edge.
constexpr double LineHeight = 1.14, RecallScale = 0.82, RecallIndent = 36;
constexpr double BlockGap = 7, DividerHeight = 21;
constexpr std::string_view IconCharacter = "\xEF\xBF\xBC", HardBlank = "\xC2\xA0", Bullet = "\xE2\x80\xA2 ";
// Keeps the line from breaking between its neighbours.
constexpr std::string_view Joiner = "\xE2\x81\xA0";

struct Span {
    enum Kind { Bold, Italic, Token } What;
    // Bytes in the block's Text, with To just behind the last one. While a style is still open, To
    // stays 0.
    std::size_t From, To;
    std::string Name;
};

// One paragraph, or the line with "or" between two choices.
struct Block {
    bool Divider = false;
    // An empty part of a line stands above it.
    bool Apart = false;
    std::string Text;
    std::vector<Span> Spans;
};

// Reads the text once; unknown tags and tokens stay as they are written.
class Splitter {
public:
    static std::vector<Block> Split(std::string_view text) {
        Splitter splitter;
        // take reports how many bytes it has used, at least one, so the loop comes to an end.
        for (std::size_t at = 0; at < text.size();) at += splitter.take(text.substr(at));
        splitter.endBlock();
        // A member of a local object is not moved by itself on return.
        return std::move(splitter.blocks_);
    }

private:
    std::size_t take(std::string_view rest) {
        const char close = rest[0] == '<' ? '>' : rest[0] == '{' ? '}' : 0;
        const std::size_t end = close ? rest.find(close) : std::string_view::npos;
        // Empty brackets and those without an end count as plain text. For "<b>x" the end is 2,
        // the name "b", and 3 bytes are used.
        if (end != std::string_view::npos && end > 1) {
            const std::string_view name = rest.substr(1, end - 1);
            if (close == '>' ? tag(name) : token(name)) return end + 1;
        }
        const char c = rest[0] == '\n' ? ' ' : rest[0];
        // Drops spaces at the start of a block and after another space, which includes the one
        // that ends a bullet. Copying byte by byte keeps UTF-8 whole, since no byte of a longer
        // character looks like a space or a bracket.
        if (c != ' ' || (!block_.Text.empty() && block_.Text.back() != ' ')) block_.Text += c;
        if (tiesLine()) block_.Text += Joiner;
        return 1;
    }

    // "+1/+1" and "0-cost" stay on one line.
    bool tiesLine() const {
        const std::string& text = block_.Text;
        if (text.empty() || text.back() != '-') return !text.empty() && text.back() == '/';
        // The cast matters: the text holds UTF-8, and isdigit is undefined for negative values.
        return text.size() > 1 && std::isdigit(static_cast<unsigned char>(text[text.size() - 2]));
    }

    // Returns false for an unknown name; take then writes the bracket as a plain character and
    // goes on behind it.
    bool tag(std::string_view name) {
        if (name == "b" || name == "i") {
            open_.push_back({name == "b" ? Span::Bold : Span::Italic, block_.Text.size(), 0, {}});
        } else if (name == "/b" || name == "/i") {
            closeSpan(name == "/b" ? Span::Bold : Span::Italic);
        } else if (name == "br" || name == "p") {
            endBlock();
            // Set after endBlock, which clears the block, so that it counts for the next
            // paragraph.
            block_.Apart = name == "p";
        } else if (name == "or") {
            endBlock();
            blocks_.push_back({.Divider = true});
        } else if (name == "li") {
            // Ending an empty block would lose the gap that a "<p>" just before has asked for.
            if (!block_.Text.empty()) endBlock();
            block_.Text += Bullet;
        } else {
            return false;
        }
        return true;
    }

    // Takes every name. One that paintInline does not know leaves an empty square in the line.
    bool token(std::string_view name) {
        // An icon stays on the line of the number before it.
        std::string& text = block_.Text;
        if (text.size() > 1 && text.back() == ' ' &&
            std::isdigit(static_cast<unsigned char>(text[text.size() - 2]))) {
            text.pop_back();
            text += HardBlank;
        }
        if (!text.empty() && text.back() != ' ') text += Joiner;
        // Measured before the character is added, so that the span covers exactly its bytes.
        block_.Spans.push_back(
            {Span::Token, text.size(), text.size() + IconCharacter.size(), std::string(name)});
        text += IconCharacter;
        // Keeps a full stop or comma behind the icon on its line; a space after it still lets the
        // line break.
        text += Joiner;
        return true;
    }

    void closeSpan(Span::Kind kind) {
        // Searches from the style opened last. A closing tag without an opening one changes
        // nothing.
        for (auto span = open_.rbegin(); span != open_.rend(); ++span) {
            if (span->What != kind) continue;
            block_.Spans.push_back({kind, span->From, block_.Text.size(), {}});
            // Turns the reverse iterator into a forward one to the same element.
            open_.erase(std::next(span).base());
            return;
        }
    }

    // Styles that are still open go on in the next paragraph.
    void endBlock() {
        for (Span& span : open_) {
            // "<b>One<br>Two</b>" gives two blocks, each with a bold span from 0 to 3. This has to
            // happen before the block is moved away.
            block_.Spans.push_back({span.What, span.From, block_.Text.size(), {}});
            span.From = 0;
        }
        // A block without text is dropped, so several breaks in a row leave no empty lines.
        if (!block_.Text.empty()) blocks_.push_back(std::move(block_));
        block_ = {};
    }

    std::vector<Block> blocks_;
    Block block_;
    std::vector<Span> open_;
};

// What the shape renderer of Pango needs to paint an icon inside a line.
struct InlineIcon {
    // Not owned: the style has to outlive every layout that refers to it.
    const ArtStyle* Style;
    Ink TextInk;
    std::string Name;
    double Size;
};

// Pango calls this for each icon, with the current point at the left end of its square on the
// baseline.
void paintInline(cairo_t* cr, PangoAttrShape* shape, gboolean, gpointer) {
    const auto& icon = *static_cast<const InlineIcon*>(shape->data);
    double x, baseline;
    cairo_get_current_point(cr, &x, &baseline);
    // The share of 0.84 above the baseline has to match the box in layOut, or the icon leaves the
    // space kept for it.
    const double size = icon.Size, top = baseline - 0.84 * size;
    // Cairo does not count the path as part of its state, so the move at the end outlasts the
    // restore.
    const Saved saved(cr);
    cairo_new_path(cr);
    // A name of digits alone is a cost and becomes a coin with that number. An empty name would
    // pass as well, but take lets none through.
    if (icon.Name.find_first_not_of("0123456789") == std::string::npos) {
        PaintCoin(cr, x + size / 2, top + size / 2, size * 0.46, icon.Name != "0", icon.Name);
    } else if (const RulesIcon* known = icon.Style->FindRulesIcon(icon.Name)) {
        const bool thin = icon.Name == "offense" || icon.Name == "expend";
        PaintIcon(cr, icon.Style->IconNamed(known->Icon), x, top, size,
                  known->Plain ? icon.TextInk : known->Colour, 1, thin ? 22 : 0);
    }
    // Painting left no current point, but Pango goes on from it.
    cairo_move_to(cr, x, baseline);
}

struct Paragraph {
    // Null for a divider.
    std::shared_ptr<PangoLayout> Layout;
    bool Divider = false;
    double Height = 0, GapAbove = 0;
};

// All paragraphs of one text at one size of letters.
class Column {
public:
    Column(cairo_t* cr, const ArtStyle& style, Ink ink, const std::vector<Block>& blocks, double size,
           double width, bool centred)
        : cr_(cr), ink_(ink), size_(size), width_(width) {
        for (const Block& block : blocks) {
            Paragraph paragraph;
            paragraph.Divider = block.Divider;
            paragraph.Height = DividerHeight;
            if (!block.Divider) {
                paragraph.Layout = layOut(style, block, centred);
                // Matches the fixed line height set in layOut: three lines at size 20 take 3 *
                // 22.8 = 68.4 units.
                paragraph.Height = pango_layout_get_line_count(paragraph.Layout.get()) * size * LineHeight;
            }
            if (block.Apart) paragraph.GapAbove = 0.3 * size * LineHeight;
            Height += paragraph.Height + paragraph.GapAbove;
            paragraphs_.push_back(std::move(paragraph));
        }
    }

    double Height = 0;

    // A word that is wider than the column sticks out.
    bool FitsWidth() const {
        return std::all_of(paragraphs_.begin(), paragraphs_.end(), [this](const Paragraph& paragraph) {
            if (paragraph.Divider) return true;
            PangoRectangle logical;
            pango_layout_get_extents(paragraph.Layout.get(), nullptr, &logical);
            // Half a unit of tolerance absorbs rounding.
            return static_cast<double>(logical.width) / PANGO_SCALE <= width_ + 0.5;
        });
    }

    // Lines of about equal length: the narrowest width with the same number of lines.
    void Balance() {
        for (Paragraph& paragraph : paragraphs_) {
            if (paragraph.Divider) continue;
            PangoLayout* layout = paragraph.Layout.get();
            const int lines = pango_layout_get_line_count(layout);
            // A single line starts with both limits equal, so the search is skipped and the full
            // width stays.
            int narrow = lines > 1 ? static_cast<int>(width_ / 3) : static_cast<int>(width_);
            int wide = static_cast<int>(width_);
            // `wide` moves only to widths that keep the number of lines, `narrow` just past those
            // that fail. With a width of 200 and several lines the search starts at 66 and 200 and
            // tries 133 first. Height stays true, because the number of lines does not change.
            while (narrow < wide) {
                const int middle = (narrow + wide) / 2;
                pango_layout_set_width(layout, middle * PANGO_SCALE);
                PangoRectangle logical;
                pango_layout_get_extents(layout, nullptr, &logical);
                const bool same =
                    pango_layout_get_line_count(layout) == lines && logical.width <= middle * PANGO_SCALE;
                (same ? wide : narrow) = same ? middle : middle + 1;
            }
            // The last width tried may have been one that failed.
            pango_layout_set_width(layout, wide * PANGO_SCALE);
        }
    }

    void Paint(double x, double y) {
        for (const Paragraph& paragraph : paragraphs_) {
            y += paragraph.GapAbove;
            if (paragraph.Divider) {
                paintDivider(x + width_ / 2, y);
            } else {
                // Centres a balanced layout, whose width has shrunk: 160 in a column of 200 starts
                // 20 units in.
                const double inset =
                    (width_ - pango_layout_get_width(paragraph.Layout.get()) / double(PANGO_SCALE)) / 2;
                // Set for each paragraph, because a divider leaves a fainter ink behind.
                SetInk(cr_, ink_);
                cairo_move_to(cr_, x + inset, y);
                pango_cairo_show_layout(cr_, paragraph.Layout.get());
            }
            y += paragraph.Height;
        }
    }

private:
    std::shared_ptr<PangoLayout> layOut(const ArtStyle& style, const Block& block, bool centred) {
        auto layout = LayOut(cr_, block.Text, {Face::Body, size_});
        // Extends a copy of the list that the layout came with, so that its own settings stay in
        // force.
        PangoAttrList* attributes = pango_attr_list_copy(pango_layout_get_attributes(layout.get()));
        const auto add = [&](PangoAttribute* attribute, const Span& span) {
            attribute->start_index = static_cast<guint>(span.From);
            attribute->end_index = static_cast<guint>(span.To);
            pango_attr_list_insert(attributes, attribute);
        };
        // One fixed height for all lines, whatever fonts or icons they hold; the heights in the
        // constructor rely on it.
        pango_attr_list_insert(attributes, pango_attr_line_height_new_absolute(static_cast<int>(
                                               std::lround(size_ * LineHeight * PANGO_SCALE))));
        for (const Span& span : block.Spans) {
            if (span.What == Span::Bold) {
                add(pango_attr_family_new(FamilyOf(Face::Label)), span);
                add(pango_attr_weight_new(PANGO_WEIGHT_BOLD), span);
            } else if (span.What == Span::Italic) {
                add(pango_attr_style_new(PANGO_STYLE_ITALIC), span);
            } else {
                const int em = static_cast<int>(size_ * PANGO_SCALE);
                // A square of one em in Pango's units, with negative y above the baseline. At size
                // 20 the em is 20480 and the top is at -17203.
                const PangoRectangle box{0, -em * 84 / 100, em, em};
                auto* icon = new InlineIcon{&style, ink_, span.Name, size_};
                add(pango_attr_shape_new_with_data(
                        &box, &box, icon,
                        [](gconstpointer data) -> gpointer {
                            // Pango copies attributes, and each copy frees its data, so every one
                            // needs an icon of its own.
                            return new InlineIcon(*static_cast<const InlineIcon*>(data));
                        },
                        [](gpointer data) { delete static_cast<InlineIcon*>(data); }),
                    span);
            }
        }
        pango_layout_set_attributes(layout.get(), attributes);
        // The layout holds its own reference to the list.
        pango_attr_list_unref(attributes);
        pango_cairo_context_set_shape_renderer(pango_layout_get_context(layout.get()), paintInline, nullptr,
                                               nullptr);
        pango_layout_set_width(layout.get(), static_cast<int>(width_ * PANGO_SCALE));
        // Breaks between words alone, so a word that is too long makes the layout wider than its
        // limit, which FitsWidth looks for.
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD);
        pango_layout_set_alignment(layout.get(), centred ? PANGO_ALIGN_CENTER : PANGO_ALIGN_LEFT);
        return layout;
    }

    void paintDivider(double x, double y) {
        const Lettering small{Face::Tiny, 13, true};
        SetInk(cr_, ink_, 0.75);
        LineInside(cr_, "or", small, {x - 20, y, 40, DividerHeight});
        SetInk(cr_, ink_, 0.4);
        // The bars run from 88 to 18 units either side of the middle and leave 36 for the word.
        for (double left : {x - 88, x + 18}) {
            cairo_rectangle(cr_, left, y + DividerHeight / 2, 70, 1.3);
            cairo_fill(cr_);
        }
    }

    cairo_t* cr_;
    Ink ink_;
    double size_, width_;
    std::vector<Paragraph> paragraphs_;
};

void paintRecallBox(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const Area& box) {
    Rounded(cr, box, 8);
    SetInk(cr, Mix(look.PaperBottom, look.Base, 0.16));
    cairo_fill_preserve(cr);
    SetInk(cr, Mix(look.Base, look.PaperBottom, 0.35));
    cairo_set_line_width(cr, 1.2);
    cairo_stroke(cr);
    PaintIcon(cr, style.RulesMark("recall"), box.X + 8, box.Y + box.Height / 2 - 11, 22,
              Mix(look.Dark, look.Base, 0.3));
}

} // namespace

// Returns the size of the letters, or 0 if even the smallest does not fit; the text is painted in
// that case too. Without any words it paints nothing and returns the largest size.
double PaintRules(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const CardWords& words,
                  const Area& area) {
    const std::vector<Block> rules = Splitter::Split(words.Rules), recall = Splitter::Split(words.Recall);
    // Goes down by 1 from 23 to 12, then by 0.5. These steps are exact in a double, so the loop
    // meets 7 exactly and ends there.
    for (double size = Largest;; size -= size > 12 ? 1 : 0.5) {
        Column text(cr, style, look.Text, rules, size, area.Width, true);
        Column box(cr, style, look.Text, recall, size * RecallScale, area.Width - RecallIndent - 8, false);
        const double gap = !rules.empty() && !recall.empty() ? BlockGap : 0;
        // At least 28, which leaves 3 units above and below the mark of 22.
        const double boxHeight = recall.empty() ? 0 : std::max(28.0, box.Height + 9);
        const double height = text.Height + gap + boxHeight;
        const bool fits = height <= area.Height && text.FitsWidth() && box.FitsWidth();
        if (!fits && size > Smallest) continue;

        // Centres the text in the area; if it is too high, it starts at the top edge and runs over
        // below.
        const double top = area.Y + std::max(0.0, (area.Height - height) / 2);
        text.Balance();
        text.Paint(area.X, top);
        if (!recall.empty()) {
            const Area frame{area.X, top + text.Height + gap, area.Width, boxHeight};
            paintRecallBox(cr, style, look, frame);
            box.Paint(area.X + RecallIndent, frame.Y + (boxHeight - box.Height) / 2);
        }
        return fits ? size : 0;
    }
}

} // namespace art_build
