#pragma once

namespace platform {

class Object;

// A component whose object has an inner place for what is put into it, such as the content of a scroll view.
class ContentHolder {
public:
    virtual ~ContentHolder() = default;
    virtual Object& ContentPlace() = 0;
};

} // namespace platform
