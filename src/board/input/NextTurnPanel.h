#pragma once

#include "shell/popups/PanelBase.h"

namespace quelt {

class Battleboard;

// A button beside the table that passes, as the pass button does.
class NextTurnPanel : public PanelBase {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard; // the one around it when left empty

    void OnNextButtonClick();

protected:
    void OnWake() override;
};

} // namespace quelt
