#include "foundation/DateTime.h"

#include "foundation/Errors.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <fmt/format.h>

namespace zub {

namespace {

constexpr std::int64_t unixEpochDay = 719'162; // days from 0001-01-01 to 1970-01-01

std::chrono::year_month_day dateOf(DateTime time) {
    return std::chrono::sys_days(std::chrono::days(time.Ticks / DateTime::TicksPerDay - unixEpochDay));
}

std::int64_t secondOfDay(DateTime time) {
    return time.Ticks % DateTime::TicksPerDay / DateTime::TicksPerSecond;
}

// Takes a whole number and the separator behind it off the front of the text.
bool takeNumber(std::string_view& text, int& number, char separator) {
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || number < 0) return false;
    text.remove_prefix(end - text.data());
    if (separator == 0) return text.empty();
    if (text.empty() || text.front() != separator) return false;
    text.remove_prefix(1);
    return true;
}

} // namespace

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second) {
    using namespace std::chrono;
    year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    if (year < 1 || year > 9999 || !date.ok() || !isTime) throw OutOfRangeError("No such date or time");
    std::int64_t days = sys_days(date).time_since_epoch().count() + unixEpochDay;
    return {days * TicksPerDay + (hour * 3600 + minute * 60 + second) * TicksPerSecond};
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    return {unixEpochDay * TicksPerDay + seconds * TicksPerSecond};
}

DateTime DateTime::Parse(std::string_view text) {
    int month, day, year, hour, minute, second;
    bool isRead = takeNumber(text, month, '/') && takeNumber(text, day, '/') && takeNumber(text, year, ' ') &&
                  takeNumber(text, hour, ':') && takeNumber(text, minute, ':') && takeNumber(text, second, 0);
    if (!isRead) throw FormatError("Not a date and time");
    try {
        return Of(year, month, day, hour, minute, second);
    } catch (const OutOfRangeError&) {
        throw FormatError("Not a date and time", std::current_exception());
    }
}

int DateTime::Year() const {
    return static_cast<int>(dateOf(*this).year());
}
int DateTime::Month() const {
    return static_cast<int>(static_cast<unsigned>(dateOf(*this).month()));
}
int DateTime::Day() const {
    return static_cast<int>(static_cast<unsigned>(dateOf(*this).day()));
}
int DateTime::Hour() const {
    return static_cast<int>(secondOfDay(*this) / 3600);
}
int DateTime::Minute() const {
    return static_cast<int>(secondOfDay(*this) / 60 % 60);
}
int DateTime::Second() const {
    return static_cast<int>(secondOfDay(*this) % 60);
}

std::int64_t DateTime::UnixSeconds() const {
    return Ticks / TicksPerSecond - unixEpochDay * 86'400;
}

DateTime DateTime::AddSeconds(double seconds) const {
    return {Ticks + std::llround(seconds * TicksPerSecond)};
}
DateTime DateTime::AddDays(double days) const {
    return {Ticks + std::llround(days * TicksPerDay)};
}
DateTime DateTime::Midnight() const {
    return {Ticks - Ticks % TicksPerDay};
}

std::string DateTime::ToText() const {
    return fmt::format("{:02}/{:02}/{:04} {:02}:{:02}:{:02}", Month(), Day(), Year(), Hour(), Minute(),
                       Second());
}

} // namespace zub
