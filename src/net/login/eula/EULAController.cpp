#include "net/login/eula/EULAController.h"

#include "net/www/FailureText.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

void EULAController::Startup(platform::Handle<IEULAView> view, IEULANet& net, std::function<void()> onApply) {
    view_ = view;
    onApply_ = std::move(onApply);
    view_->Setup({.IsLoading = true});
    const auto self = shared_from_this();
    net.FetchEULAData([self](const std::string& text) { self->ShowText(text, false); },
                      [self](const HttpStatusException& failure) {
                          self->view_->Setup({});
                          self->view_->ShowInfoPopup(
                              {.text = FailureText(failure), .button1Text = "OK", .button1Click = [] {
                                   Nav2Manager::Instance()->PopScreen();
                               }});
                      });
}

void EULAController::ShowText(const std::string& text, bool isAgreed) {
    const auto self = shared_from_this();
    view_->Setup({.EULAText = text,
                  .OnContinueClick = [self] { self->OnContinue(); },
                  .OnToggleChanged = [self, text](bool isOn) { self->ShowText(text, isOn); },
                  .IsContinueButtonInteractable = isAgreed});
}

void EULAController::OnContinue() {
    Nav2Manager::Instance()->SetupPop(1);
    onApply_();
}

} // namespace quelt
