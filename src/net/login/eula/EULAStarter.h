#pragma once

#include "net/login/eula/EULAController.h"
#include "platform/core/scene/Component.h"

namespace quelt {

class EULAView;

// Has the text with it: the licence comes with the game.
class EULANet : public IEULANet {
public:
    void FetchEULAData(std::function<void(const std::string&)> onSuccess,
                       std::function<void(const HttpStatusException&)> onError) override;
};

// The licence, which comes before a new account.
class EULAStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<EULAView> view;

    // `onApply` follows when the player has agreed; the next screen takes the place of this one.
    static void Open(std::function<void()> onApply);
    void StartScreen(std::function<void()> onApply);

private:
    EULANet net_;
};

} // namespace quelt
