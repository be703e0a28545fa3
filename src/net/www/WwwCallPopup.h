#pragma once

#include "foundation/Exceptional.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace platform {
class Button;
class Label;
} // namespace platform

namespace quelt {

// What the boxes share that are seen while the server is asked something.
class WwwCallPopup : public platform::Component {
public:
    using Action = std::function<void()>;
    using ReplyAction = std::function<void(const nlohmann::ordered_json&)>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> _title;
    platform::Handle<platform::Button> _cancelButton;

    // The game server's replies are objects {"result": "ok", ...} or {"result": "err", "message": "..."}.
    // This gives the first kind, or an error with the words for the player.
    static zub::Exceptional<nlohmann::ordered_json> ParseResult(const std::string& text);

    // Gives up what runs: none of its callbacks is called.
    void Cancel();

protected:
    // An empty title says "Please wait".
    void SetTitle(std::string title);
};

} // namespace quelt
