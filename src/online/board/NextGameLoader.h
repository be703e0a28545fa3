#pragma once

#include "online/board/INextGameLoader.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace platform {
class Button;
class CanvasGroup;
} // namespace platform

namespace quelt {

class InfoPopupV2;
class ListGameItem;
class Nav2Screen;
class WwwCall;
class WwwCallPopupV2;

class NextGameLoader : public platform::Component, public INextGameLoader {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    // Covers the change; may be missing.
    platform::Handle<platform::CanvasGroup> transitionFade;
    platform::Handle<WwwCall> nextGameData;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<WwwCallPopupV2> wwwPopup;
    platform::Handle<platform::Button> btn;

    void NextGameClick() override;

private:
    void AskServer();
    void Open(const nlohmann::ordered_json& reply);
    void OpenGame(const std::string& gameData);
    void OpenDraft(const ListGameItem& item, const std::string& draftData);
    zub::Routine FadeAction(std::function<void()> action);
};

} // namespace quelt
