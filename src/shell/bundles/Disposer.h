#pragma once

#include "platform/core/scene/Component.h"

#include <memory>
#include <vector>

namespace quelt {

// Something that gives back what it holds when told to, and can be told twice.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

// Ends things together with the scene object that it sits on.
class Disposer : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // They are disposed in this order when the owner's object is destroyed.
    static void DisposeOnDestroy(platform::Component& owner,
                                 const std::vector<std::shared_ptr<IDisposable>>& disposables);

    std::vector<std::shared_ptr<IDisposable>> toDispose;

protected:
    void OnDestroyed() override;
};

} // namespace quelt
