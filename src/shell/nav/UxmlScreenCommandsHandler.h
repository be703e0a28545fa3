#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <string_view>

namespace quelt {

// Lets the links of a markup page open screens ("pushscreen:Store") and leave them ("popscreen2"). Stands
// beside the browser.
class UxmlScreenCommandsHandler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr std::string_view PushCommand = "pushscreen:";
    static constexpr std::string_view PopCommand = "popscreen2";

    // Each gets every link that the browser does not know.
    void PushScreenClickHandler(const std::string& link);
    void PopScreenClickHandler(const std::string& link);

protected:
    void OnWake() override;
};

} // namespace quelt
