#include "foundation/DateTime.h"

#include "foundation/Errors.h"
#include "foundation/ValueTypes.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <fmt/format.h>
#include <nlohmann/json.hpp>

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

// Takes the ticks of ".1234567" off the front of the text; more digits than a tick has are cut.
std::int64_t takeFraction(std::string_view& text) {
    if (!text.starts_with('.')) return 0;
    text.remove_prefix(1);
    std::int64_t ticks = 0;
    for (std::int64_t unit = DateTime::TicksPerSecond / 10; !text.empty(); unit /= 10) {
        if (text.front() < '0' || text.front() > '9') break;
        ticks += unit * (text.front() - '0');
        text.remove_prefix(1);
    }
    return ticks;
}

// The minutes that "Z", "+02:00" or nothing stands for.
std::optional<int> zoneMinutes(std::string_view text) {
    if (text.empty() || text == "Z") return 0;
    const int sign = text.front() == '-' ? -1 : 1;
    if (text.front() != '-' && text.front() != '+') return {};
    text.remove_prefix(1);
    int hours, minutes;
    if (!takeNumber(text, hours, ':') || !takeNumber(text, minutes, 0) || hours > 14 || minutes > 59)
        return {};
    return sign * (hours * 60 + minutes);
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

DateTime DateTime::ParseIso(std::string_view text) {
    constexpr std::size_t length = 19; // of 2024-12-31T23:05:00
    std::string_view rest = text.substr(std::min(length, text.size()));
    text = text.substr(0, length);
    int year, month, day, hour, minute, second;
    const bool isRead = takeNumber(text, year, '-') && takeNumber(text, month, '-') &&
                        takeNumber(text, day, 'T') && takeNumber(text, hour, ':') &&
                        takeNumber(text, minute, ':') && takeNumber(text, second, 0);
    const std::int64_t fraction = takeFraction(rest);
    const std::optional<int> zone = zoneMinutes(rest);
    if (!isRead || !zone) throw FormatError("Not a date and time");
    try {
        return {Of(year, month, day, hour, minute, second).Ticks + fraction - *zone * 60 * TicksPerSecond};
    } catch (const OutOfRangeError&) {
        throw FormatError("Not a date and time", std::current_exception());
    }
}

std::string DateTime::ToIsoText() const {
    return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", Year(), Month(), Day(), Hour(), Minute(),
                       Second());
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

const ValueType& ValueTypeOf(DateTime*) {
    static const ValueType type{
        "date",
        [](void* value, std::string_view text) { *static_cast<DateTime*>(value) = DateTime::ParseIso(text); },
        [](const void* value) { return static_cast<const DateTime*>(value)->ToIsoText(); },
        [](void* value, const nlohmann::ordered_json& json) {
            if (json.is_null()) return;
            if (!json.is_string())
                throw FormatError("Expected a date, found " + std::string(json.type_name()));
            *static_cast<DateTime*>(value) = DateTime::ParseIso(json.get_ref<const std::string&>());
        },
        [](const void* value, nlohmann::ordered_json& json) {
            json = static_cast<const DateTime*>(value)->ToIsoText();
        }};
    return type;
}

} // namespace zub
