/*
 * Turns text with tags into plain UTF-8 text, runs of marks and a list of sprites. Parser walks
 * through the source once: readTag takes a tag apart without changing the parser, open or close
 * decides whether it counts, and what is refused goes into the text as letters. Tags still open
 * are kept in a list, from which marks_ is worked out anew when it changes. Plain and WithoutTags
 * go through the same parser, so line ends come out alike everywhere. Offsets in the result are
 * bytes of the resulting text, not of the source.
 */
#include "platform/drawing/RichText.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "foundation/Unicode.h"

#include <algorithm>
#include <array>
#include <map>

namespace platform {

namespace {

// Escaped text has this invisible letter after each "<"; the parser takes it out again.
constexpr std::string_view Joiner = "\xE2\x81\xA0";

struct Tag {
    std::string Name;
    // What follows "=" directly after the name.
    std::string Value;
    // Names are in lower case, values as written; of two with the same name the later one counts.
    // Only addSprite looks at them, other tags accept them without effect.
    std::map<std::string, std::string> Attributes;
    bool IsClosing = false;
    // Behind the ">".
    std::size_t End = 0;
};

// Reads one value, with or without quotation marks; moves `at` behind it. Null when a quotation mark stays
// open.
std::optional<std::string> readValue(std::string_view text, std::size_t& at) {
    if (at < text.size() && text[at] == '"') {
        std::size_t end = text.find('"', at + 1);
        if (end == std::string_view::npos) return std::nullopt;
        std::string value(text.substr(at + 1, end - at - 1));
        at = end + 1;
        return value;
    }
    // A bare value that runs to the end of the text takes all the rest; readTag then refuses the
    // tag, since no ">" follows.
    std::size_t end = std::min(text.find_first_of(" >", at), text.size());
    std::string value(text.substr(at, end - at));
    at = end;
    return value;
}

// The tag that begins with the "<" at `at`; null when there is none.
std::optional<Tag> readTag(std::string_view text, std::size_t at) {
    Tag tag;
    at++;
    if (at < text.size() && text[at] == '/') {
        tag.IsClosing = true;
        at++;
    }
    bool isColorAlone = at < text.size() && text[at] == '#';
    // Stopping at "<" keeps "<x<b>" from being one tag: "<x" becomes text and "<b>" is read on its
    // own.
    std::size_t nameEnd = text.find_first_of(isColorAlone ? " >" : "= ></", at);
    if (nameEnd == std::string_view::npos || nameEnd == at) return std::nullopt;
    tag.Name = zub::ToLower(text.substr(at, nameEnd - at));
    at = nameEnd;
    if (isColorAlone) {
        tag.Value = tag.Name;
        tag.Name = "color";
    }
    if (text[at] == '=') {
        std::optional<std::string> value = readValue(text, ++at);
        if (!value) return std::nullopt;
        tag.Value = *value;
    }
    while (at < text.size() && text[at] == ' ') {
        at = std::min(text.find_first_not_of(' ', at), text.size());
        std::size_t equals = text.find_first_of("=>", at);
        // Spaces before the ">" have been passed by now, so "<b >" is a tag. A word without "="
        // leaves `at` on that word, and the check after the loop refuses the tag.
        if (equals == std::string_view::npos || text[equals] == '>') break;
        std::string name = zub::ToLower(text.substr(at, equals - at));
        at = equals + 1;
        std::optional<std::string> value = readValue(text, at);
        if (!value) return std::nullopt;
        tag.Attributes[name] = *value;
    }
    if (at >= text.size() || text[at] != '>') return std::nullopt;
    tag.End = at + 1;
    return tag;
}

// "30%" is a share of something, "20" a number of its own.
struct Measure {
    float Number;
    bool IsShare;
};

std::optional<Measure> readMeasure(std::string_view text) {
    bool isShare = text.ends_with('%');
    if (isShare) text.remove_suffix(1);
    try {
        float number = zub::ParseFloat(text);
        // Written as a negation so that NaN is refused too. The limit applies before the division:
        // "30%" gives 0.3, "20" gives 20.
        if (!(number >= 0 && number < 10000)) return std::nullopt;
        return Measure{isShare ? number / 100 : number, isShare};
    } catch (const zub::FormatError&) {
        return std::nullopt;
    }
}

// The bytes of "#RRGGBB" and the like; empty when the text is something else.
std::vector<float> readHex(std::string_view text) {
    std::vector<float> parts;
    // One "#" and pairs of digits make an odd length: "#ff8000" has 7 letters and gives 1, 0.502
    // and 0.
    if (!text.starts_with('#') || text.size() % 2 == 0) return {};
    for (std::size_t i = 1; i < text.size(); i += 2) {
        int value = 0;
        for (char digit : text.substr(i, 2)) {
            // Setting the bit 0x20 makes capital letters small and leaves the digits as they are.
            std::size_t number = std::string_view("0123456789abcdef").find(char(digit | 0x20));
            if (number == std::string_view::npos) return {};
            value = value * 16 + int(number);
        }
        parts.push_back(float(value) / 255);
    }
    return parts;
}

// Each reader puts what its tag asks for into the marks; false means that the value makes no sense and the
// tag is to be shown as text.
using Reader = bool (*)(const Tag&, TextMarks&);

bool readSize(const Tag& tag, TextMarks& marks) {
    std::optional<Measure> size = readMeasure(tag.Value);
    if (!size) return false;
    // Both fields are set, so an inner size replaces an outer one as a whole:
    // "<size=20><size=50%>" gives half the label's size, not 10.
    marks.Size = size->IsShare ? 0 : size->Number;
    marks.SizeFactor = size->IsShare ? size->Number : 1;
    return true;
}

bool readColor(const Tag& tag, TextMarks& marks) {
    std::vector<float> parts = readHex(tag.Value);
    if (parts.size() != 3 && parts.size() != 4) return false;
    marks.Color = Color{parts[0], parts[1], parts[2], 1};
    // Three parts leave Alpha alone, so the value of an alpha tag opened earlier stays in force.
    if (parts.size() == 4) marks.Alpha = parts[3];
    return true;
}

bool readAlpha(const Tag& tag, TextMarks& marks) {
    std::vector<float> parts = readHex(tag.Value);
    if (parts.size() != 1) return false;
    marks.Alpha = parts[0];
    return true;
}

bool readAlignment(const Tag& tag, TextMarks& marks) {
    static constexpr std::pair<std::string_view, AcrossAlignment> names[] = {
        {"left", AcrossAlignment::Left},   {"center", AcrossAlignment::Center},
        {"right", AcrossAlignment::Right}, {"justified", AcrossAlignment::Justified},
        {"flush", AcrossAlignment::Flush},
    };
    for (const auto& [name, alignment] : names) {
        if (!zub::EqualsIgnoreCase(name, tag.Value)) continue;
        marks.Across = alignment;
        return true;
    }
    return false;
}

bool readLineHeight(const Tag& tag, TextMarks& marks) {
    std::optional<Measure> height = readMeasure(tag.Value);
    // Only a share is accepted: "150%" gives 1.5, while "150" leaves the tag in the text.
    if (!height || !height->IsShare) return false;
    marks.LineHeight = height->Number;
    return true;
}

template <unsigned Style>
bool addStyle(const Tag&, TextMarks& marks) {
    marks.Styles |= Style;
    return true;
}

// Names must be in lower case here, since readTag folds them and findReader compares exactly. "br"
// and "sprite" are handled by open and have nothing to close, so "</br>" stays text.
constexpr std::pair<std::string_view, Reader> Readers[] = {
    {"b", addStyle<BoldText>},
    {"i", addStyle<ItalicText>},
    {"u", addStyle<UnderlinedText>},
    {"nobr", [](const Tag&, TextMarks& marks) { return marks.IsUnbroken = true; }},
    {"size", readSize},
    {"color", readColor},
    {"alpha", readAlpha},
    {"align", readAlignment},
    {"line-height", readLineHeight},
    {"material", [](const Tag& tag, TextMarks& marks) { return marks.Material = tag.Value, true; }},
    {"link", [](const Tag& tag, TextMarks& marks) { return marks.Link = tag.Value, true; }},
};

Reader findReader(std::string_view name) {
    for (const auto& [tagName, reader] : Readers) {
        if (tagName == name) return reader;
    }
    return nullptr;
}

class Parser {
public:
    explicit Parser(std::string_view text) : text_(text) {}

    RichText Run() {
        while (at_ < text_.size()) {
            if (text_[at_] != '<') {
                addLetter();
            } else if (text_.substr(at_ + 1).starts_with(Joiner)) {
                add("<");
                at_ += 1 + Joiner.size();
            } else if (!obeyTag()) {
                addLetter();
            }
        }
        // The result is moved out, so a Parser is good for one run only.
        return std::move(result_);
    }

private:
    // at_ moves only when the tag is obeyed. After a refusal Run adds just the "<" as a letter,
    // and tags further inside still count.
    bool obeyTag() {
        std::optional<Tag> tag = readTag(text_, at_);
        if (!tag || !(tag->IsClosing ? close(*tag) : open(*tag))) return false;
        at_ = tag->End;
        return true;
    }

    bool open(const Tag& tag) {
        if (tag.Name == "br") return add("\n"), true;
        if (tag.Name == "sprite") return addSprite(tag);
        Reader reader = findReader(tag.Name);
        // The value is tried out on marks that are thrown away. Only tags whose reader agreed get
        // into open_, so collectMarks can call the readers unchecked.
        TextMarks scratch;
        if (!reader || !reader(tag, scratch)) return false;
        open_.push_back(tag);
        collectMarks();
        return true;
    }

    // A closing tag ends the last open one of its name, whatever was opened since.
    bool close(const Tag& tag) {
        // A known closing tag with nothing to close vanishes without effect; an unknown one stays
        // in the text.
        if (!findReader(tag.Name)) return false;
        for (std::size_t i = open_.size(); i-- > 0;) {
            if (open_[i].Name != tag.Name) continue;
            open_.erase(open_.begin() + std::ptrdiff_t(i));
            collectMarks();
            break;
        }
        return true;
    }

    // Starts from nothing and lets the open tags write in the order of their opening, so later
    // ones win. After "<color=#ff0000><color=#0000ff></color>" this is how red comes back.
    void collectMarks() {
        marks_ = {};
        for (const Tag& tag : open_) findReader(tag.Name)(tag, marks_);
    }

    // A value of digits alone is the index, any other names the sheet; the attribute "index" goes
    // before both. The number is read before anything is added, so a refused tag leaves the result
    // untouched.
    bool addSprite(const Tag& tag) {
        SpriteMark sprite;
        std::string index = "0";
        bool isNumber = !tag.Value.empty() && tag.Value.find_first_not_of("0123456789") == std::string::npos;
        if (isNumber)
            index = tag.Value;
        else
            sprite.Sheet = tag.Value;
        if (auto found = tag.Attributes.find("name"); found != tag.Attributes.end())
            sprite.Name = found->second;
        if (auto found = tag.Attributes.find("index"); found != tag.Attributes.end()) index = found->second;
        try {
            sprite.Index = zub::ParseInt(index);
        } catch (const zub::FormatError&) {
            return false;
        }
        // Must come before the letter is added, while the length of Text is still the byte where
        // that letter will begin.
        result_.Sprites.push_back({result_.Text.size(), sprite});
        add(RichText::SpriteLetter);
        return true;
    }

    void addLetter() {
        char32_t letter = zub::NextCodePoint(text_, at_);
        if (letter == '\r') {
            // Texts from other systems end their lines with CR LF, or with CR alone.
            if (at_ < text_.size() && text_[at_] == '\n') return;
            letter = '\n';
        }
        std::string bytes;
        zub::AppendUtf8(bytes, letter == 0 ? zub::ReplacementLetter : letter);
        add(bytes);
    }

    void add(std::string_view bytes) {
        std::size_t begin = result_.Text.size();
        result_.Text += bytes;
        // Marks are compared by value, so "<b>a</b><b>b</b>" gives one run from 0 to 2. Runs begin
        // only when bytes are added, so a tag around nothing leaves none.
        if (result_.Runs.empty() || result_.Runs.back().Marks != marks_) {
            result_.Runs.push_back({begin, begin, marks_});
        }
        result_.Runs.back().End = result_.Text.size();
    }

    std::string_view text_;
    std::size_t at_ = 0;
    std::vector<Tag> open_;
    TextMarks marks_;
    RichText result_;
};

} // namespace

RichText RichText::Parse(std::string_view text) {
    return Parser(text).Run();
}

RichText RichText::Plain(std::string_view text) {
    // The parser undoes the escaping, but still replaces CR line ends and zero letters.
    return Parse(Escape(text));
}

// Both ends are bytes of Text and must lie between letters, or one is cut apart. Runs are clipped
// and shifted: from 2 to 6, a run of 0 to 4 becomes 0 to 2. A begin beyond the text makes substr
// throw.
RichText RichText::Part(std::size_t begin, std::size_t end) const {
    RichText part{Text.substr(begin, end - begin)};
    for (const Run& run : Runs) {
        if (run.End <= begin || run.Begin >= end) continue;
        part.Runs.push_back({std::max(run.Begin, begin) - begin, std::min(run.End, end) - begin, run.Marks});
    }
    for (const Sprite& sprite : Sprites)
        if (sprite.At >= begin && sprite.At < end) part.Sprites.push_back({sprite.At - begin, sprite.Mark});
    return part;
}

std::string RichText::WithoutTags(std::string_view text) {
    // The same letter goes as well where it stood in the source text itself.
    return zub::ReplaceAll(Parse(text).Text, SpriteLetter, "");
}

std::string RichText::Escape(std::string_view text) {
    // One Parse undoes one Escape: of two joiners after a "<" it takes out only the first.
    return zub::ReplaceAll(std::string(text), "<", "<" + std::string(Joiner));
}

} // namespace platform
