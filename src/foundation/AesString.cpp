#include "foundation/AesString.h"

#include "foundation/Base64.h"
#include "foundation/Errors.h"

namespace zub {

AesString AesString::Create(std::string iniv, std::string inhmac, std::string incrypt) {
    CheckLength(iniv, IvSize);
    CheckLength(inhmac, HmacSize);
    return {std::move(iniv), std::move(inhmac), std::move(incrypt)};
}

void AesString::CheckLength(const std::string& bytes, std::size_t n) {
    if (bytes.size() != n) throw ArgumentError("Incorrect length");
}

std::string AesString::ToString() const {
    return ToBase64(Iv) + "#" + ToBase64(Hmac) + "#" + ToBase64(Encrypted);
}

} // namespace zub
