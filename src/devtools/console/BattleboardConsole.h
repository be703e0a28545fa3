#pragma once

#include "client/ConsoleInput.h"

namespace quelt {

class Battleboard;

// What developers can type on the board to change a running game. Card names are those that players read, or
// their ids.
class BattleboardConsole : public zub::diag::ConsoleInput {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;

    // Every line; the commands listed beside it only explain them.
    void HandleText(const std::string& text);
};

} // namespace quelt
