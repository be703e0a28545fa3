#include "foundation/Errors.h"

#include "foundation/CallStack.h"

#include <cxxabi.h>
#include <typeinfo>

namespace zub {

struct Error::Data {
    std::string Message;
    std::exception_ptr Inner;
    CallStack Stack;
};

Error::Error(std::string message, std::exception_ptr inner)
    : data_(std::make_shared<const Data>(Data{std::move(message), std::move(inner), CallStack::Here()})) {}

Error::~Error() = default;

const char* Error::what() const noexcept {
    return data_->Message.c_str();
}
const std::string& Error::Message() const {
    return data_->Message;
}
std::exception_ptr Error::Inner() const {
    return data_->Inner;
}
std::string Error::Stack() const {
    return data_->Stack.Text();
}

ArgumentNullError::ArgumentNullError(const std::string& argument)
    : ArgumentError("Value cannot be null. Parameter name: " + argument) {}

const char* Error::TypeName() const {
    return "Error";
}
const char* ArgumentError::TypeName() const {
    return "ArgumentError";
}
const char* ArgumentNullError::TypeName() const {
    return "ArgumentNullError";
}
const char* OutOfRangeError::TypeName() const {
    return "OutOfRangeError";
}
const char* InvalidOperationError::TypeName() const {
    return "InvalidOperationError";
}
const char* InvalidProgramError::TypeName() const {
    return "InvalidProgramError";
}
const char* CastError::TypeName() const {
    return "CastError";
}
const char* KeyNotFoundError::TypeName() const {
    return "KeyNotFoundError";
}
const char* FormatError::TypeName() const {
    return "FormatError";
}
const char* CryptographicError::TypeName() const {
    return "CryptographicError";
}
const char* NotImplementedError::TypeName() const {
    return "NotImplementedError";
}

namespace {

struct Description {
    std::string TypeName;
    std::string Message;
    std::exception_ptr Inner;
};

std::string readableName(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                std::free);
    return name ? name.get() : type.name();
}

Description describe(const std::exception_ptr& error) {
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const Error& ours) {
        return {ours.TypeName(), ours.Message(), ours.Inner()};
    } catch (const std::exception& other) {
        return {readableName(typeid(other)), other.what(), nullptr};
    } catch (...) {
        return {"unknown exception", "", nullptr};
    }
}

} // namespace

std::string MessageOf(std::exception_ptr error) {
    return describe(error).Message;
}

std::string DescriptionOf(std::exception_ptr error) {
    std::string text;
    while (error) {
        Description description = describe(error);
        if (!text.empty()) text += "\n ---> ";
        text += description.TypeName + ": " + description.Message;
        error = description.Inner;
    }
    return text;
}

std::string StackOf(std::exception_ptr error) {
    if (!error) return {};
    try {
        std::rethrow_exception(error);
    } catch (const Error& ours) {
        const std::string inner = StackOf(ours.Inner());
        return inner.empty() ? ours.Stack() : inner;
    } catch (...) {
        return {};
    }
}

std::string FullText(std::exception_ptr error) {
    const std::string stack = StackOf(error);
    return stack.empty() ? DescriptionOf(error) : DescriptionOf(error) + "\n" + stack;
}

} // namespace zub
