#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class Battleboard;

// The operations of the board for events in templates that belong to it: "#Actions.ApplyAttack".
class BoardActions : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    void OnWake() override;

private:
    template <auto Operation>
    void Call();
    void Escape();
    template <auto Operation>
    void CallFor(platform::Handle<platform::Object> card);
    static const zub::Member members_[];

    platform::Handle<Battleboard> board_;
};

} // namespace quelt
