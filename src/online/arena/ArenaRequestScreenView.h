#pragma once

#include "online/arena/IArenaRequestScreenView.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"
#include "shell/bundles/AssetBundleCache.h"

namespace platform {
class Button;
class Label;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class NavigatePopup;

class ArenaRequestScreenView : public platform::Component, public IArenaRequestScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    template <class T>
    using Handle = platform::Handle<T>;

    Handle<platform::Object> content;
    Handle<platform::TextMesh> descriptionText;
    Handle<platform::Label> expansionsText;
    Handle<platform::Object> statistics;
    // One line for each number, beside their names.
    Handle<platform::TextMesh> statisticsText;
    Handle<platform::Object> prizesContainer;
    // A template with a part "Picture".
    Handle<platform::Object> prizePrefab;
    Handle<platform::Button> mainButton, deckButton, leaderboardButton;
    Handle<platform::RawImage> avatarImage;
    Handle<InfoPopupV2> infoPopup;
    Handle<NavigatePopup> navigatePopup;

    // The player's portrait; without it nothing follows.
    void LoadAvatar(Action onReady);

    void Setup(const ArenaRequestScreenViewModel& model) override;
    void ShowInfoBox(const std::string& text, int screensToPop) override;
    void ShowNavigatePopup(const std::string& description, const std::string& buttonText, Action navigate,
                           Action cancel) override;

protected:
    void OnWake() override;

private:
    BundleCachePtr bundles_;
    // While something is on its way.
    std::vector<platform::ControlLock> locks_;
    // Whoever clicks twice does not mean what the button says next.
    platform::ControlLock pause_;
};

} // namespace quelt
