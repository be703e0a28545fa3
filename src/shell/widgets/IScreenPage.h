#pragma once

namespace quelt {

// A page of a screen that shows data of one kind.
template <class PageData>
class IScreenPage {
public:
    virtual ~IScreenPage() = default;
    virtual void Setup(const PageData& data) = 0;
    virtual void Clear() = 0;
};

} // namespace quelt
