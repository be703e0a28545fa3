#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// A visual effect as scene data tells it: what, when, where, and over or under which other things. The
// Foldout flags only serve those who edit it.
struct EffectData : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    bool m_bFoldoutOpen = true;
    float m_fTimeSec = 0;
    platform::Handle<platform::Object> m_goEffect;
    bool m_bTransformFoldout = true;
    platform::Vector3 m_goPos;
    platform::Vector3 m_goRotation;
    platform::Vector3 m_goScale{1, 1, 1};
    bool m_bSortingFoldout = true;
    int m_SortingLayerID = 0;
    int m_SortingOrder = 0;
};

} // namespace quelt
