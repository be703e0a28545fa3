#pragma once

#include "net/www/HttpStatusException.h"
#include "platform/core/scene/Handle.h"
#include "shell/popups/PopupMessage.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

// What the licence screen shows.
struct EULAViewModel {
    bool IsLoading = false;
    std::string EULAText = {};
    std::function<void()> OnContinueClick = [] {};
    std::function<void(bool)> OnToggleChanged = [](bool) {};
    bool IsContinueButtonInteractable = false;
};

class IEULAView {
public:
    virtual ~IEULAView() = default;
    virtual void Setup(EULAViewModel model) = 0;
    virtual void ShowInfoPopup(PopupMessage message) = 0;
    virtual void CloseInfoPopup() = 0;
};

// Where the licence comes from.
class IEULANet {
public:
    virtual ~IEULANet() = default;
    virtual void FetchEULAData(std::function<void(const std::string&)> onSuccess,
                               std::function<void(const HttpStatusException&)> onError) = 0;
};

// Nobody goes on without having agreed.
class EULAController : public std::enable_shared_from_this<EULAController> {
public:
    void Startup(platform::Handle<IEULAView> view, IEULANet& net, std::function<void()> onApply);

private:
    void ShowText(const std::string& text, bool isAgreed);
    void OnContinue();

    platform::Handle<IEULAView> view_;
    std::function<void()> onApply_;
};

} // namespace quelt
