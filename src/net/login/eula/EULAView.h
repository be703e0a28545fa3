#pragma once

#include "net/login/eula/EULAController.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class TextMesh;
class Toggle;
} // namespace platform

namespace quelt {

class InfoPopupV2;

class EULAView : public platform::Component, public IEULAView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::TextMesh> EULAText;
    platform::Handle<platform::Toggle> toggle;
    platform::Handle<platform::Button> continueBtn;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<platform::Object> loadingSpinner;

    void Setup(EULAViewModel model) override;
    void ShowInfoPopup(PopupMessage message) override;
    void CloseInfoPopup() override;
};

} // namespace quelt
