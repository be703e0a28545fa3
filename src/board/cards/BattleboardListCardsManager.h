#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

class BattleboardListCardsManager : public platform::Component {
public:
    platform::Event<const std::vector<platform::Handle<platform::Object>>&> OnScrollerChanged;
    bool IsOpened() const { return false; }
    void Close() {}
};

} // namespace quelt
