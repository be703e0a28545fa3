#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/core/scene/SharedAsset.h"

#include <vector>

namespace quelt {

// What is thought of the text in a field. Only an error keeps the form from being sent.
enum class InputFieldStatus : int { Normal, Error, Warning };
zub::EnumNames NamesOf(InputFieldStatus);

struct InputStringStatusColor : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    InputFieldStatus status = InputFieldStatus::Normal;
    platform::Color color;
};

// The colours in which forms mark their fields and write their complaints.
class VerificationColorDictionary : public platform::SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<InputStringStatusColor> colorsDictionary;

    // Throws when the asset has none for this status.
    platform::Color operator[](InputFieldStatus status) const;
};

} // namespace quelt
