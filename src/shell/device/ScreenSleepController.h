#pragma once

#include "platform/core/scene/SharedAsset.h"
#include "shell/device/ScreenAwake.h"

#include <optional>
#include <vector>

namespace quelt {

// Keeps the screen awake in some scenes, in which players think for a long time.
class ScreenSleepController : public platform::SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<std::string> neverSleepSceneNames;

protected:
    void OnLoaded() override;

private:
    void OnSceneLoaded(const std::string& name);

    std::optional<ScreenAwake> awake_;
    // Tells the scene manager, which may live longer, whether this is still there.
    std::shared_ptr<bool> life_ = std::make_shared<bool>(true);
};

} // namespace quelt
