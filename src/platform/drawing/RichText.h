#pragma once

#include "platform/core/scene/Color.h"
#include "platform/drawing/TextStyle.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// What the tags around a stretch of text ask for.
struct TextMarks {
    unsigned Styles = PlainText;
    // 0 for the size of the label, else units; then multiplied by SizeFactor.
    float Size = 0;
    float SizeFactor = 1;
    std::optional<platform::Color> Color;
    // Replaces the opacity of whatever colour there is. Text with 0 takes its place but is not seen.
    std::optional<float> Alpha;
    std::optional<AcrossAlignment> Across;
    // As a multiple of the normal distance.
    float LineHeight = 1;
    std::string Material;
    std::string Link;
    bool IsUnbroken = false;

    bool operator==(const TextMarks&) const = default;
};

// A small picture in the text, found in a sheet by number or by name.
struct SpriteMark {
    // Empty for the label's own sheet.
    std::string Sheet;
    std::string Name;
    int Index = 0;

    bool operator==(const SpriteMark&) const = default;
};

// A text with tags, taken apart. Reading one never fails: tags may cross each other and stay open to the end,
// and what is no tag stays in the text.
class RichText {
public:
    struct Run {
        // Bytes of Text.
        std::size_t Begin;
        std::size_t End;
        TextMarks Marks;

        bool operator==(const Run&) const = default;
    };
    struct Sprite {
        // The byte where its stand-in letter begins.
        std::size_t At;
        SpriteMark Mark;

        bool operator==(const Sprite&) const = default;
    };

    // Takes the place of a sprite in Text.
    static constexpr std::string_view SpriteLetter = "\xEF\xBF\xBC";

    // Valid UTF-8 without tags; every sprite is one letter.
    std::string Text;
    // They cover the text without gaps.
    std::vector<Run> Runs;
    std::vector<Sprite> Sprites;

    // A part of it, with its marks.
    RichText Part(std::size_t begin, std::size_t end) const;
    bool operator==(const RichText&) const = default;

    static RichText Parse(std::string_view text);
    // The text as it is, tags shown.
    static RichText Plain(std::string_view text);
    // What a reader sees of it as letters: neither tags nor sprites.
    static std::string WithoutTags(std::string_view text);
    // Makes foreign text (names, messages from servers) safe to put into a rich one: its tags will be shown.
    static std::string Escape(std::string_view text);
};

} // namespace platform
