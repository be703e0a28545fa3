#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

// An offer on the store's page of gold.
class StoreCurrencyView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> CountText, PriceText;
    platform::Handle<platform::Button> buyBtn;
};

} // namespace quelt
