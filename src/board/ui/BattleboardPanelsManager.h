#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class AIDebugCardActionsPanel;
class GameEndPanel;
class PanelBase;

// The panels of the board.
class BattleboardPanelsManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // These may be missing: they belong to the player's input.
    platform::Handle<PanelBase> cardZoomPanel, cardPowersPanel;
    platform::Handle<AIDebugCardActionsPanel> aiDebugCardActionsPanel;
    platform::Handle<PanelBase> cardViewPanel;
    platform::Handle<GameEndPanel> gameEndPanel;
    platform::Handle<platform::Object> infoUILayer;

    void SwitchInfoUILayer(bool on);
};

} // namespace quelt
