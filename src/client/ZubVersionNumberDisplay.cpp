/*
 * Writes the program's version, with "Ver. " in front, to a label once when the component starts.
 */
#include "client/ZubVersionNumberDisplay.h"

#include "client/ZubVersionNumber.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(Field<&ZubVersionNumberDisplay::text>("text"))};

} // namespace

const zub::MemberTable ZubVersionNumberDisplay::Members{"ZubVersionNumberDisplay", &Component::Members,
                                                        members};

void ZubVersionNumberDisplay::OnStart() {
    std::string version = "Ver. " + ZubVersionNumber::Instance().ToString();
    // Set by member name, since the handle may hold any class of component.
    zub::SetMember(*text, "text", std::string_view(version));
}

} // namespace quelt
