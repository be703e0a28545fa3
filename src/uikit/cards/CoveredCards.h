#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// A card that may lie beneath others.
class ICoverable {
public:
    virtual ~ICoverable() = default;
    // What is seen of it.
    virtual platform::Handle<platform::Object> Picture() const = 0;
    // Neither risen nor on its way.
    virtual bool IsDown() const = 0;
};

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
