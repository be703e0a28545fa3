#pragma once

#include "uikit/cards/ZubBaseScroller.h"

namespace quelt {

// Slots that stay: a card that goes leaves its slot empty, and a new one fills the slot that it is given.
class FixedScroller : public ZubBaseScroller {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Those of the direct children when left empty.
    std::vector<platform::Handle<platform::Object>> startLocs;

    void InitializeScroller() override;
    TransformStruct GetLoc(int idx) override { return mLocs.at(idx); }
    void SetLoc(int idx, const TransformStruct& loc) override { mLocs.at(idx) = loc; }
    // Below 0 means a slot after the last element.
    void AddElement(platform::Handle<platform::Object> el, int idx = -1) override;
    void RemoveElementAt(int idx) override { Fill(idx, nullptr); }

private:
    void Fill(int idx, platform::Handle<platform::Object> el);

    std::vector<TransformStruct> mLocs;
};

} // namespace quelt
