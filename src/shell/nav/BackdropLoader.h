#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Stands in screen scenes and sees to it that the right backdrop lies behind them.
class BackdropLoader : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Names of scenes.
    std::string BackdropLevel = "Backdrop";
    std::string LowQualityBackdropLevel = "Backdrop";
    // The lowest quality level that gets the first one.
    int MinQualityLevelForHightQuality = 0;

protected:
    void OnStart() override;
};

} // namespace quelt
