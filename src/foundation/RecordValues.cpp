#include "foundation/RecordValues.h"

#include "foundation/DateFormat.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace zub {

using Json = nlohmann::ordered_json;

namespace {

// The ticks of ".1234567" at the front of the text, which is taken off; more digits than a tick has are cut.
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

// Reads a text of exactly this form, in which each "0" stands for a digit.
template <std::size_t Count>
bool readDigits(std::string_view text, std::string_view form, int (&numbers)[Count]) {
    if (text.size() != form.size()) return false;
    std::size_t index = 0;
    std::fill_n(numbers, Count, 0);
    for (std::size_t i = 0; i < form.size(); ++i) {
        if (form[i] != '0') {
            if (text[i] != form[i]) return false;
            ++index;
        } else if (text[i] < '0' || text[i] > '9') {
            return false;
        } else {
            numbers[index] = numbers[index] * 10 + (text[i] - '0');
        }
    }
    return true;
}

// What "Z", "+02:00" or nothing adds to UTC; nothing for anything else.
std::optional<int> zoneMinutes(std::string_view text) {
    if (text.empty() || text == "Z") return 0;
    int parts[2];
    const char sign = text.front();
    if ((sign != '+' && sign != '-') || !readDigits(text.substr(1), "00:00", parts)) return {};
    const int minutes = parts[0] * 60 + parts[1];
    return sign == '-' ? -minutes : minutes;
}

DateTime parseIsoDate(std::string_view text) {
    constexpr std::string_view form = "0000-00-00T00:00:00";
    std::string_view rest = text.substr(std::min(form.size(), text.size()));
    const std::int64_t fraction = takeFraction(rest);
    const std::optional<int> zone = zoneMinutes(rest);
    int part[6];
    if (!zone || !readDigits(text.substr(0, form.size()), form, part))
        throw FormatError("Not a date and time");
    try {
        const DateTime time = DateTime::Of(part[0], part[1], part[2], part[3], part[4], part[5]);
        return {time.Ticks + fraction - *zone * 60 * DateTime::TicksPerSecond};
    } catch (const OutOfRangeError&) {
        throw FormatError("Not a date and time", std::current_exception());
    }
}

std::string isoText(const void* time) {
    return FormatDate(*static_cast<const DateTime*>(time), "yyyy-MM-ddTHH:mm:ss");
}

} // namespace

const ValueType& ValueTypeOf(DateTime*) {
    static const ValueType type{
        "date",
        [](void* value, std::string_view text) { *static_cast<DateTime*>(value) = parseIsoDate(text); },
        isoText,
        [](void* value, const Json& json) {
            if (json.is_null()) return;
            if (!json.is_string())
                throw FormatError("Expected a date, found " + std::string(json.type_name()));
            *static_cast<DateTime*>(value) = parseIsoDate(json.get_ref<const std::string&>());
        },
        [](const void* value, Json& json) { json = isoText(value); }};
    return type;
}

template <>
const ValueType& TypeOf<std::optional<std::int32_t>>() {
    using Number = std::optional<std::int32_t>;
    static const ValueType type{"optional integer",
                                [](void* value, std::string_view text) {
                                    Number& number = *static_cast<Number*>(value);
                                    number.reset();
                                    if (!text.empty()) TypeOf<std::int32_t>().Parse(&number.emplace(), text);
                                },
                                [](const void* value) {
                                    const Number& number = *static_cast<const Number*>(value);
                                    return number ? std::to_string(*number) : std::string();
                                },
                                [](void* value, const Json& json) {
                                    Number& number = *static_cast<Number*>(value);
                                    number.reset();
                                    if (!json.is_null())
                                        TypeOf<std::int32_t>().FromJson(&number.emplace(), json);
                                },
                                [](const void* value, Json& json) {
                                    const Number& number = *static_cast<const Number*>(value);
                                    json = number ? Json(*number) : Json(nullptr);
                                }};
    return type;
}

namespace detail {

bool ReadOptional(const Json& json, Bindable& record) {
    if (json.is_null()) return false;
    ReadMembers(record, json);
    return true;
}

void WriteOptional(Json& json, const Bindable* record) {
    json = nullptr;
    if (record) WriteMembers(*record, json);
}

} // namespace detail

} // namespace zub
