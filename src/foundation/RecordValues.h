#pragma once

#include "foundation/DateTime.h"
#include "foundation/Members.h"

#include <concepts>
#include <optional>
#include <string>
#include <string_view>

namespace zub {

// What records of a server hold beside plain values: missing numbers and records, which are null, and dates
// in the form 2024-12-31T23:05:00, with or without fractions of a second. A time zone at the end of a date
// turns it into UTC.
const ValueType& ValueTypeOf(DateTime*);
template <>
const ValueType& TypeOf<std::optional<std::int32_t>>();

namespace detail {
// False when there is none.
bool ReadOptional(const nlohmann::ordered_json& json, Bindable& record);
// Null when there is none.
void WriteOptional(nlohmann::ordered_json& json, const Bindable* record);
} // namespace detail

template <std::derived_from<Bindable> Record>
const ValueType& ValueTypeOf(std::optional<Record>*) {
    using Optional = std::optional<Record>;
    static const ValueType type{"optional record",
                                [](void* value, std::string_view text) {
                                    TypeOf<Record>().Parse(&static_cast<Optional*>(value)->emplace(), text);
                                },
                                [](const void* value) {
                                    const Optional& record = *static_cast<const Optional*>(value);
                                    return record ? TypeOf<Record>().Print(&*record) : std::string();
                                },
                                [](void* value, const nlohmann::ordered_json& json) {
                                    Optional& record = *static_cast<Optional*>(value);
                                    if (!detail::ReadOptional(json, record.emplace())) record.reset();
                                },
                                [](const void* value, nlohmann::ordered_json& json) {
                                    const Optional& record = *static_cast<const Optional*>(value);
                                    detail::WriteOptional(json, record ? &*record : nullptr);
                                }};
    return type;
}

} // namespace zub
