#include "campaign/cutscenes/CutscenePictures.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/Textures.h"

#include <memory>
#include <regex>
#include <vector>

namespace quelt {

void ReadCutscene(const std::string& name, const platform::StillThere& owner, std::function<void()> then) {
    static const std::regex picture("picture=\"([^\"]+)\"");
    const std::string& text = platform::SceneManager::Current().Texts().Load("templates/" + name);
    // What is read stays until the cutscene shows it.
    const auto pictures = std::make_shared<std::vector<platform::TexturePtr>>();
    const auto all = std::vector<std::smatch>(std::sregex_iterator(text.begin(), text.end(), picture), {});
    if (all.empty()) return then();
    for (const std::smatch& one : all)
        platform::Textures::LoadLater(one.str(1), owner, [=, count = all.size()](platform::TexturePtr read) {
            pictures->push_back(std::move(read));
            if (pictures->size() == count) then();
        });
}

} // namespace quelt
