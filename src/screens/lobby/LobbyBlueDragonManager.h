#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

class LightningLine;

// Lets lightning flash over the lobby now and then.
class LobbyBlueDragonManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Vector3 lightningStartPoint;
    platform::Handle<LightningLine> line;
    // The line joins these two.
    platform::Handle<platform::Object> startPoint;
    platform::Handle<platform::Object> endPoint;
    float startTimeMulty = 1;
    float sizeMulty = 1;

protected:
    void OnStart() override;
    void OnDisabled() override;

private:
    void Bolt();
    zub::Routine Flash();
    void SetAlpha(float alpha);
    void ScheduleBolt(float from, float flashSeconds);
};

} // namespace quelt
