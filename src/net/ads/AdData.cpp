/*
 * Describes ad pointers as a value type whose parser always throws, so that no ad is made from
 * text.
 */
#include "net/ads/AdData.h"

#include "foundation/Errors.h"

namespace quelt {

const zub::ValueType& ValueTypeOf(AdPtr*) {
    static const zub::ValueType type{.Name = "ad", .Parse = [](void*, std::string_view) {
                                         throw zub::FormatError("An ad cannot be written as text");
                                     }};
    return type;
}

} // namespace quelt
