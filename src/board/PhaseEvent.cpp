#include "board/PhaseEvent.h"

#include "foundation/Errors.h"

namespace QueltServerCore {

const zub::ValueType& ValueTypeOf(PhaseInfo*) {
    static const zub::ValueType type = platform::detail::ReferenceType([](void*, std::string_view) {
        throw zub::FormatError("only a game can tell its phase, not a scene file");
    });
    return type;
}

} // namespace QueltServerCore
