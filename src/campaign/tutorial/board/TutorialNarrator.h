#pragma once

#include "shell/audio/Narrator.h"

namespace quelt {

// Speaks the words of the tutorials, as far as there are recordings.
class TutorialNarrator : public Narrator {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Only this clip, whatever else was to be said.
    void Play(int tutorialNumber, int clipNumber);

protected:
    void LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) override;
};

} // namespace quelt
