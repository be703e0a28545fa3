#pragma once

#include "platform/core/scene/Component.h"
#include "shell/widgets/IScreenPage.h"

namespace quelt {

struct LoadingScreenPageData {
    explicit LoadingScreenPageData(bool isLoading) : IsLoading(isLoading) {}

    bool IsLoading;
};

// What a screen shows while its data is on the way.
class LoadingScreenPage : public platform::Component, public IScreenPage<LoadingScreenPageData> {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> loadingWheel;

    void Setup(const LoadingScreenPageData& data) override;
    void Clear() override;
};

} // namespace quelt
