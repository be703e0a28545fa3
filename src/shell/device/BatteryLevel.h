#pragma once

#include "platform/core/Device.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Image;
}

namespace quelt {

// Shows how full the battery is, anew every ten seconds. Hides itself when the device does not tell.
class BatteryLevel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> lightning;
    platform::Handle<platform::Object> fullText;
    platform::Handle<platform::Object> exclamationSign;
    platform::Handle<platform::Image> filler;

    void Show(platform::BatteryStatus status, float level);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Refresh();
};

} // namespace quelt
