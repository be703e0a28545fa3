#include "foundation/DateFormat.h"

#include <fmt/format.h>

namespace zub {

namespace {

std::string weekdayOf(DateTime time) {
    constexpr const char* names[] = {"Monday", "Tuesday",  "Wednesday", "Thursday",
                                     "Friday", "Saturday", "Sunday"};
    // The first day of year 1 was a Monday.
    return names[time.Ticks / DateTime::TicksPerDay % 7];
}

struct Part {
    std::string_view Name;
    std::string (*Text)(DateTime time);
};

template <int (DateTime::*Number)() const, int Digits>
std::string digits(DateTime time) {
    return fmt::format("{:0{}}", (time.*Number)(), Digits);
}

constexpr Part parts[] = {
    {"yyyy", digits<&DateTime::Year, 4>},
    {"MM", digits<&DateTime::Month, 2>},
    {"dddd", weekdayOf},
    {"dd", digits<&DateTime::Day, 2>},
    {"HH", digits<&DateTime::Hour, 2>},
    {"mm", digits<&DateTime::Minute, 2>},
    {"ss", digits<&DateTime::Second, 2>},
};

const Part* partAt(std::string_view format) {
    for (const Part& part : parts)
        if (format.starts_with(part.Name)) return &part;
    return nullptr;
}

} // namespace

std::string FormatDate(DateTime time, std::string_view format) {
    std::string text;
    while (!format.empty()) {
        const Part* part = partAt(format);
        text += part ? part->Text(time) : std::string(1, format.front());
        format.remove_prefix(part ? part->Name.size() : 1);
    }
    return text;
}

} // namespace zub
