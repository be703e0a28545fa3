#pragma once

#include "platform/core/TextResources.h"
#include "platform/world/World.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

#include <fstream>

// Scenes with files of their own.
class WorldFixture : public SceneFixture {
protected:
    WorldFixture() { platform::RegisterWorld(); }

    // A text resource, for the scenes loaded from now on.
    void Write(const std::string& name, const std::string& text) {
        std::filesystem::path file = folder_.Path() / (name + ".xml");
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    void LoadScene(const std::string& content) {
        Write("scenes/Test", "<Scene>" + content + "</Scene>");
        // What was read once is kept.
        texts_.push_back(std::make_unique<platform::TextResources>(std::vector{folder_.Path()}));
        Loop.Scenes().SetTexts(*texts_.back());
        Loop.Scenes().Load("Test");
        Frame(0);
    }
    platform::Object& Named(std::string_view name) { return *Loop.Scenes().FindObject(name); }

private:
    TemporaryFolder folder_;
    std::vector<std::unique_ptr<platform::TextResources>> texts_;
};
