/*
 * Logs each written character as its own Info line; the buffer has no put area, so every character
 * reaches overflow.
 */
#include "foundation/OrvelTextWriter.h"

#include "foundation/Logging.h"

namespace zub {

OrvelTextWriter::Buffer::int_type OrvelTextWriter::Buffer::overflow(int_type character) {
    if (character == traits_type::eof()) return traits_type::not_eof(character);
    const char letter = traits_type::to_char_type(character);
    LogConsole::Write(LogLevel::Info, {&letter, 1});
    return character;
}

} // namespace zub
