#pragma once

#include <exception>
#include <memory>
#include <string>

namespace zub {

// The common base of everything the game throws: a fixed English message, and the failure behind it if there
// is one. Derived types tell callers apart that can do something about a failure from those that cannot.
class Error : public std::exception {
public:
    explicit Error(std::string message, std::exception_ptr inner = nullptr);
    ~Error() override;

    const char* what() const noexcept override;
    const std::string& Message() const;
    std::exception_ptr Inner() const;
    // Where it was made, as CallStack tells it.
    std::string Stack() const;
    // "ArgumentError" and the like: for logs and error traces.
    virtual const char* TypeName() const;

private:
    // Shared, so that copying a thrown error cannot fail.
    struct Data;
    std::shared_ptr<const Data> data_;
};

// An argument has a value that the operation does not take.
class ArgumentError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

class ArgumentNullError : public ArgumentError {
public:
    // Takes the name of the argument that was missing.
    explicit ArgumentNullError(const std::string& argument);
    const char* TypeName() const override;
};

class OutOfRangeError : public ArgumentError {
public:
    using ArgumentError::ArgumentError;
    const char* TypeName() const override;
};

// The object is in no state in which the operation makes sense.
class InvalidOperationError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

// A value was read that does not exist.
class InvalidProgramError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

class CastError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

class KeyNotFoundError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

// A text does not have the form that it should have.
class FormatError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

class CryptographicError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

class NotImplementedError : public Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

// The message of any exception, also of those that are not ours.
std::string MessageOf(std::exception_ptr error);
// Type, message and the same of every inner failure.
std::string DescriptionOf(std::exception_ptr error);
// Where the innermost failure was made; empty for exceptions that are not ours.
std::string StackOf(std::exception_ptr error);
// Description and stack, for error traces.
std::string FullText(std::exception_ptr error);

} // namespace zub
