#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Fills its zone with cards as the scene starts.
class CardSupply : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their ids, with blanks between; the last one lies uppermost.
    std::string Cards;

protected:
    void OnStart() override;
};

} // namespace quelt
