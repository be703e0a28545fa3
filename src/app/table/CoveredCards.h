#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Does not draw the cards of its zone that lie wholly beneath others.
class CoveredCards : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    void OnFrame() override;

private:
    // They are shown again when they leave the zone.
    std::vector<platform::Handle<platform::Object>> hidden_;
};

} // namespace quelt
