/*
 * Records the addresses of the running functions and looks up their names only when the text is
 * asked for. Names once found stay in a table that all threads share under a lock.
 */
#include "foundation/CallStack.h"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>
#include <map>
#include <memory>
#include <mutex>
#include <string_view>

namespace zub {

namespace {

std::string findName(void* place) {
    Dl_info info{};
    if (!dladdr(place, &info) || !info.dli_fname) return fmt::format("{}", place);
    if (info.dli_sname) {
        int status = 0;
        // The demangler allocates with malloc, hence free. It gives null for a name that is not a
        // mangled C++ one, such as main; the raw symbol serves then.
        const std::unique_ptr<char, void (*)(void*)> readable(
            abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status), std::free);
        return readable ? readable.get() : info.dli_sname;
    }
    const std::string_view file = info.dli_fname;
    // Counted from where the file was loaded, the place does not depend on the load address.
    // Without a '/', npos + 1 wraps to 0 and the whole name is kept.
    return fmt::format("{} {:#x}", file.substr(file.rfind('/') + 1),
                       static_cast<char*>(place) - static_cast<char*>(info.dli_fbase));
}

// Finding a name takes a tenth of a millisecond, and failures tend to repeat themselves.
std::string nameOf(void* place) {
    static std::mutex guard;
    static auto& names = *new std::map<void*, std::string>;
    std::lock_guard lock(guard);
    std::string& name = names[place];
    if (name.empty()) name = findName(place);
    return name;
}

} // namespace

CallStack CallStack::Here() {
    CallStack stack;
    stack.count_ = backtrace(stack.places_.data(), static_cast<int>(stack.places_.size()));
    return stack;
}

std::string CallStack::Text() const {
    std::string text;
    // The first place is Here.
    for (int i = 1; i < count_; ++i) text += (i > 1 ? "\n   at " : "   at ") + nameOf(places_[i]);
    return text;
}

} // namespace zub
