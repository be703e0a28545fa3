/*
 * Lists the fields of EffectData under the names by which they are bound; there is no other logic.
 * The table has no parent because the struct derives from Bindable and not from Component. A new
 * field needs its own entry here.
 */
#include "shell/widgets/EffectData.h"

#include "platform/core/scene/Object.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&EffectData::m_bFoldoutOpen>("m_bFoldoutOpen"),
    Field<&EffectData::m_fTimeSec>("m_fTimeSec"),
    Field<&EffectData::m_goEffect>("m_goEffect"),
    Field<&EffectData::m_bTransformFoldout>("m_bTransformFoldout"),
    Field<&EffectData::m_goPos>("m_goPos"),
    Field<&EffectData::m_goRotation>("m_goRotation"),
    Field<&EffectData::m_goScale>("m_goScale"),
    Field<&EffectData::m_bSortingFoldout>("m_bSortingFoldout"),
    Field<&EffectData::m_SortingLayerID>("m_SortingLayerID"),
    Field<&EffectData::m_SortingOrder>("m_SortingOrder"),
};

} // namespace

const zub::MemberTable EffectData::Members{"EffectData", nullptr, members};

} // namespace quelt
