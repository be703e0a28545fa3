#pragma once

#include "platform/core/Folders.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"

// The resources of these tests, and behind them the game's own. Lives as long as the test.
class TestTexts {
public:
    TestTexts() : texts_(folders()) { platform::SceneManager::Current().SetTexts(texts_); }

private:
    static std::vector<std::filesystem::path> folders() {
        auto all = platform::Folders::Resources();
        all.emplace(all.begin(), QUELT_SOURCE_DIR "/tests/shell/resources");
        return all;
    }

    const platform::TextResources texts_;
};
