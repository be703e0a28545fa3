#pragma once

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"

namespace quelt {

// The rows of a list that renews itself: as many copies of a template as are needed. Those that are there
// already stay, and with them the focus and the pointer's place.
inline std::vector<platform::Handle<platform::Object>>
RenewedRows(const platform::Handle<platform::Object>& list, const platform::Handle<platform::Object>& row,
            std::size_t count) {
    std::vector<platform::Handle<platform::Object>> rows = list->Children();
    for (; rows.size() > count; rows.pop_back()) rows.back()->Destroy();
    while (rows.size() < count) rows.push_back(platform::Copy(row, list));
    return rows;
}

} // namespace quelt
