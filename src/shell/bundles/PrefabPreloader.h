#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Makes one copy of each template behind a black cover and removes them again, so that nothing stutters when
// the first real ones come. Goes with its object when it is done.
class PrefabPreloader : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<platform::Handle<platform::Object>> preloads;
    // Covers the screen.
    platform::Handle<platform::Object> blackScreen;

protected:
    void OnStart() override;

private:
    zub::Routine Preload();
};

} // namespace quelt
