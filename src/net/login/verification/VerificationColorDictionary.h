#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/SharedAsset.h"

namespace quelt {

// What is thought of the text in a field. Only an error keeps the form from being sent.
enum class InputFieldStatus : int { Normal, Error, Warning };

// The colours in which forms mark their fields and write their complaints.
class VerificationColorDictionary : public platform::SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color Normal;
    platform::Color Error;
    platform::Color Warning;

    platform::Color operator[](InputFieldStatus status) const;
};

} // namespace quelt
