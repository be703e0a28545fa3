#pragma once

#include <utility>

namespace quelt {

// Lets one answer through for each question of the game: the rules take every pass, so a second click would
// pass for the opponent, too. Whatever puts a phase or a prompt to the player opens it, the modes without
// input close it, and whoever has an answer to send, in whatever way, takes it first:
//
//     if (!battleboard->Answers.Take()) return;
class AnswerGate {
public:
    enum class Question { None, Phase, Fighters, Prompt };

    void Open(Question question) { question_ = question; }
    void Close() { question_ = Question::None; }
    bool IsOpen() const { return question_ != Question::None; }
    // Nothing waits but the phase itself: cards can be played, and a pass ends it.
    bool IsPhase() const { return question_ == Question::Phase; }
    // Champions can step into the fight: in a phase that has them, and once some have been gathered. Then
    // they are sent or taken back first, whatever else the phase would allow.
    bool TakesFighters() const { return IsPhase() || question_ == Question::Fighters; }
    // True once for each question.
    bool Take() { return std::exchange(question_, Question::None) != Question::None; }
    bool TakePhase() { return IsPhase() && Take(); }

private:
    Question question_ = Question::None;
};

} // namespace quelt
