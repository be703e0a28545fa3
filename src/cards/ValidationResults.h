#pragma once

#include <string>
#include <vector>

namespace QueltServerCore {

// What is wrong with a deck, in messages for the player. None means that the deck is accepted. Results never
// change: adding to one gives a new one.
class ValidationResults {
public:
    ValidationResults() = default;
    explicit ValidationResults(std::vector<std::string> errors) : errors_(std::move(errors)) {}
    explicit ValidationResults(std::string error) : errors_{std::move(error)} {}

    std::vector<std::string> Errors() const { return errors_; }
    bool Ok() const { return errors_.empty(); }
    bool HasErrors() const { return !Ok(); }

    ValidationResults Add(const std::string& error) const { return AddErrors({error}); }
    ValidationResults Add(const ValidationResults& other) const { return AddErrors(other.errors_); }
    ValidationResults AddErrors(const std::vector<std::string>& errors) const;

private:
    std::vector<std::string> errors_;
};

} // namespace QueltServerCore
