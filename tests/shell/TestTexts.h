#pragma once

#include "platform/core/Folders.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"

// The game's own resources and, beside them, the scenes of these tests. Lives as long as the test.
class TestTexts {
public:
    TestTexts() : texts_(folders()) { platform::SceneManager::Current().SetTexts(texts_); }

private:
    static std::vector<std::filesystem::path> folders() {
        auto all = platform::Folders::Resources();
        all.emplace_back(QUELT_SOURCE_DIR "/tests/shell/resources");
        return all;
    }

    const platform::TextResources texts_;
};
