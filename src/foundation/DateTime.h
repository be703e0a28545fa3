#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace zub {

// A moment on the calendar, counted in ticks of 100 ns since the first of January of year 1. It does not know
// its time zone: the one who makes it says whether it is UTC or local time.
struct DateTime {
    static constexpr std::int64_t TicksPerSecond = 10'000'000;
    static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

    std::int64_t Ticks = 0;

    static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime FromUnixSeconds(std::int64_t seconds);
    // Reads month/day/year hours:minutes:seconds, as ToText writes it; throws a FormatError.
    static DateTime Parse(std::string_view text);

    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    std::int64_t UnixSeconds() const;

    DateTime AddSeconds(double seconds) const;
    DateTime AddDays(double days) const;
    // The same date at 00:00:00.
    DateTime Midnight() const;

    // 12/31/2024 23:05:00, whatever the machine's language; fractions of a second are cut.
    std::string ToText() const;

    auto operator<=>(const DateTime&) const = default;
};

} // namespace zub
