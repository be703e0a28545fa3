#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Label;
}

namespace quelt {

class SunSkySystem;

// How much memory the program uses, and what share of the machine's that is.
class RAMIndicator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> ramCountMBText, ramPercentMBText;

    void Show(int usedMegabytes, int totalRAM);

protected:
    void OnWake() override;
};

// How many frames come in a second: the mean of the last ones.
class FrameCounter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> text;
    int printEvery = 30;

protected:
    void OnFrame() override;

private:
    double fpsHistory = 0;
    int counter = 0;
};

// The time of day on the board.
class DebugText : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<SunSkySystem> debugSky;
    platform::Handle<platform::Label> outText;

protected:
    void OnFrame() override;
};

} // namespace quelt
