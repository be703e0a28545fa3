#include "net/login/verification/VerificationColorDictionary.h"

#include "foundation/Errors.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member colorMembers[] = {Field<&InputStringStatusColor::status>("status"),
                                    Field<&InputStringStatusColor::color>("color")};
const zub::Member members[] = {Field<&VerificationColorDictionary::colorsDictionary>("colorsDictionary")};

} // namespace

const zub::MemberTable InputStringStatusColor::Members{"InputStringStatusColor", nullptr, colorMembers};
const zub::MemberTable VerificationColorDictionary::Members{"VerificationColorDictionary", nullptr, members};

zub::EnumNames NamesOf(InputFieldStatus) {
    using enum InputFieldStatus;
    static constexpr zub::EnumName names[] = {
        {"Normal", int(Normal)}, {"Error", int(Error)}, {"Warning", int(Warning)}};
    return names;
}

platform::Color VerificationColorDictionary::operator[](InputFieldStatus status) const {
    const auto entry = std::ranges::find(colorsDictionary, status, &InputStringStatusColor::status);
    if (entry == colorsDictionary.end())
        throw zub::KeyNotFoundError("No color for the status " + zub::ToText(status));
    return entry->color;
}

} // namespace quelt
