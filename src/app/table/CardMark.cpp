#include "app/table/CardMark.h"

#include "app/table/TableCard.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/world/WorldRenderer.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

const zub::Member members[] = {Field<&CardMark::Halo>("halo"), Field<&CardMark::Tint>("tint"),
                               Operation<&CardMark::Mark>("Mark")};

} // namespace

const zub::MemberTable CardMark::Members{"CardMark", &Component::Members, members};

void CardMark::Mark(Handle<Object> card) {
    card->Need<TableCard>().SetHalo(Halo);
    card->Need<TableCard>().Face->Need<WorldRenderer>().SetColor(Tint);
}

} // namespace quelt
