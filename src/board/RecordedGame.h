#pragma once

#include "engine/Scenario.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <memory>
#include <string>

namespace quelt {

class Battleboard;

// Plays a game that was written down on the board of its scene, for both players: to watch it, to test the
// board and to measure it. The local player moves when all that came before has been seen, the other one at
// once, as computer players do.
class RecordedGame : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Battleboard> battleboard;
    std::string game; // of the text resources in "games/"
    int localPlayerId = 0;
    // So many moves are over when the board opens.
    int firstMove = 0;
    // Before each move of the local player, and for cards that he is shown.
    float pauseSeconds = 0.5f;

    void Play();
    void Play(QueltServerCore::Scenario scenario, std::shared_ptr<QueltServerCore::CardLibrary> library);

    // How many moves have been made, those before the start included.
    int MovesMade() const { return next_; }
    // All moves have been made and seen.
    bool IsOver() const;

protected:
    void OnFrame() override;

private:
    void MakeMove();

    std::shared_ptr<QueltServerCore::CardLibrary> library_;
    QueltServerCore::Scenario scenario_;
    int next_ = 0;
    double idleSeconds_ = 0;
    // Set while the board waits for the other player.
    std::function<void(QueltServerCore::GameMovePtr)> answer_;
};

} // namespace quelt
