#pragma once

#include <ostream>
#include <streambuf>

namespace zub {

// A stream whose every character becomes a line of the log, for tracing what a library writes.
class OrvelTextWriter : public std::ostream {
public:
    OrvelTextWriter() : std::ostream(nullptr) { rdbuf(&buffer_); }

private:
    class Buffer : public std::streambuf {
        int_type overflow(int_type character) override;
    };

    Buffer buffer_;
};

} // namespace zub
