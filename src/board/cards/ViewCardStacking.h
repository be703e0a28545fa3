#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace platform {
class Object;
}

namespace quelt {

class TextMeshValueManagerUI;

// Whether a card lies on top of equal ones, or beneath one.
class ViewCardStacking : public platform::Component {
public:
    using CardObject = platform::Handle<platform::Object>;
    using CardObjects = std::vector<CardObject>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<TextMeshValueManagerUI> stackedVal;
    // Seen while others lie beneath it; may be missing.
    platform::Handle<platform::Object> edges;

    // None takes the stack apart.
    void SetAsMaster(CardObjects children);
    void ShowStacked(int value);
    const CardObjects& GetStackChilds() const { return childStackCards_; }
    void SetAsChild(CardObject master) { masterStackCard_ = master; }
    const CardObject& GetStackMaster() const { return masterStackCard_; }

private:
    CardObjects childStackCards_;
    CardObject masterStackCard_;
};

} // namespace quelt
