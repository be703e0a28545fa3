#pragma once

#include "foundation/Settings.h"
#include "platform/core/DataFiles.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

// Tests that save games: each begins with an empty folder and empty settings.
struct SavesFixture : testing::Test {
    SavesFixture() {
        Files();
        std::filesystem::remove_all(folder().Path() / "gamestates");
        zub::Settings::Close();
    }
    static platform::DataFiles& Files() {
        setenv("QUELT_DATA", folder().Path().c_str(), 1);
        return platform::DataFiles::Shared();
    }

private:
    static const TemporaryFolder& folder() {
        static const TemporaryFolder folder;
        return folder;
    }
};
