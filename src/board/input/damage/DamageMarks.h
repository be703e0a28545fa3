#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

class AssignDamageState;

// Shows on the table how damage is shared out: what each source has left, what each target takes, and a line
// from one to the other.
class DamageMarks : public platform::Component {
public:
    using Object = platform::Handle<platform::Object>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Templates with a SourceDamageAssignmentManager or a TargetDamageAssignmentManager.
    Object sourceMark, targetMark, avatarMark;
    // Templates with a ThreePointLine: for what is settled, and for the pair that is being changed.
    Object settledLine, changingLine;

    void Show(const AssignDamageState& state);
    void Clear();

protected:
    void OnDestroyed() override { Clear(); }

private:
    void Draw(const Object& from, const Object& to, bool isChanging);

    std::vector<Object> shown_;
};

} // namespace quelt
