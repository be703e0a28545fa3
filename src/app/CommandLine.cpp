#include "app/CommandLine.h"

#include "foundation/Errors.h"

#include <charconv>
#include <string_view>

namespace quelt {

namespace {

constexpr int FramesForPicture = 60;
constexpr int SmallestSide = 64;
constexpr int LargestSide = 8192;

// A whole number from `low` to `high`, and nothing else.
bool readNumber(std::string_view text, int low, int high, int& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && number >= low && number <= high;
}

void readFrames(CommandLine& line, const std::string& value) {
    if (!readNumber(value, 1, 1'000'000'000, line.Frames))
        throw zub::ArgumentError("--frames wants a number from 1 on, not \"" + value + "\"");
}

void readSize(CommandLine& line, const std::string& value) {
    const std::size_t cross = value.find('x');
    if (cross == value.npos ||
        !readNumber(std::string_view(value).substr(0, cross), SmallestSide, LargestSide, line.Width) ||
        !readNumber(std::string_view(value).substr(cross + 1), SmallestSide, LargestSide, line.Height))
        throw zub::ArgumentError("--size wants two numbers from 64 to 8192, such as 1280x720, not \"" +
                                 value + "\"");
    line.IsSizeFixed = true;
}

struct Option {
    std::string_view Name;
    void (*Read)(CommandLine& line, const std::string& value);
};
constexpr Option WithValue[] = {
    {"--scene", [](CommandLine& line, const std::string& value) { line.Scene = value; }},
    {"--screenshot", [](CommandLine& line, const std::string& value) { line.Screenshot = value; }},
    {"--frames", readFrames},
    {"--size", readSize},
};
constexpr Option Alone[] = {
    {"--offscreen", [](CommandLine& line, const std::string&) { line.IsOffscreen = true; }},
    {"--help", [](CommandLine& line, const std::string&) { line.WantsHelp = true; }},
};

const Option* find(std::span<const Option> options, std::string_view name) {
    for (const Option& option : options)
        if (option.Name == name) return &option;
    return nullptr;
}

} // namespace

CommandLine CommandLine::Parse(std::span<const char* const> arguments) {
    CommandLine line;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        if (const Option* option = find(Alone, name)) {
            option->Read(line, {});
        } else if (const Option* valued = find(WithValue, name)) {
            if (i + 1 == arguments.size() || !*arguments[i + 1])
                throw zub::ArgumentError(name + " wants a value");
            valued->Read(line, arguments[++i]);
        } else {
            throw zub::ArgumentError("unknown argument \"" + name + "\"");
        }
    }
    if (!line.Screenshot.empty() && line.Frames == 0) line.Frames = FramesForPicture;
    if (!line.Screenshot.empty() || line.IsOffscreen) line.IsSizeFixed = true;
    return line;
}

const char* CommandLine::Help() {
    return "usage: quelt [--scene NAME] [--size WxH] [--offscreen] [--frames N] [--screenshot FILE]\n"
           "\n"
           "  --scene NAME       begin with this scene instead of the first one\n"
           "  --size WxH         size of the window in pixels, whatever the settings say\n"
           "  --offscreen        draw without a display\n"
           "  --frames N         end after N frames\n"
           "  --screenshot FILE  write the last frame as a PNG file (after 60 frames, unless --frames "
           "tells)\n";
}

} // namespace quelt
