#pragma once

#include "uikit/input/ClickHandler.h"

namespace quelt {

class Battleboard;

// A click on a discard pile opens it; any other one is told to the scene.
class QueltClickHandler : public ClickHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one around it when left empty.
    platform::Handle<Battleboard> battleboard;

    void OnLeftClick(platform::PointerRecord& record) override;

protected:
    void OnWake() override;
};

} // namespace quelt
