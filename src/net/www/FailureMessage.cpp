#include "net/www/FailureMessage.h"

#include "client/LoginInfo.h"
#include "net/login/LoginStarter.h"
#include "shell/nav/Nav2Manager.h"

namespace quelt {

ButtonInfo WayBack(std::string text) {
    return {std::move(text), [] { Nav2Manager::Instance()->PopScreen(); }};
}

PopupMessage FailureMessage(std::string text, ButtonInfo again, ButtonInfo back) {
    if (LoginInfo::HasExpired()) {
        again = {"Sign in", &LoginStarter::SignInAndReturn};
        back = WayBack(back.Text);
    }
    if (back.Text.empty()) back.Text = again.Action ? "Back" : "OK";
    if (!again.Action)
        return {.text = std::move(text),
                .button1Text = std::move(back.Text),
                .button1Click = std::move(back.Action),
                .harmless = PopupAnswer::First};
    return {.text = std::move(text),
            .button1Text = std::move(again.Text),
            .button1Click = std::move(again.Action),
            .button2Text = std::move(back.Text),
            .button2Click = std::move(back.Action),
            .harmless = PopupAnswer::Second};
}

} // namespace quelt
