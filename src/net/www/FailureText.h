#pragma once

#include <exception>
#include <string>

namespace quelt {

class HttpStatusException;

// What a player reads when a request has failed, ready to be put into a rich text: the server's own sentence
// where it has sent one, else what went wrong and what to do about it.
std::string FailureText(const HttpStatusException& failure);
// The same for a reply that could not be used.
std::string FailureText(std::exception_ptr failure);

} // namespace quelt
