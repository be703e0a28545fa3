#pragma once

#include "platform/core/scene/Handle.h"

#include <map>

namespace platform::detail {

// While a tree of objects is copied: what stands in the copy for each thing of the original.
class CopyScope {
public:
    CopyScope();
    ~CopyScope();
    CopyScope(const CopyScope&) = delete;
    CopyScope& operator=(const CopyScope&) = delete;

    void Add(const HandleTarget& original, HandleTarget& copy) { counterparts_[original.Id()] = &copy; }

private:
    friend HandleTarget* CounterpartOf(HandleId original);

    std::map<HandleId, HandleTarget*> counterparts_;
    CopyScope* outer_;
};

} // namespace platform::detail
