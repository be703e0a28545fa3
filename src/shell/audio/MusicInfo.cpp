/*
 * Binds a track's id, clip and volume to the names that data uses for them.
 */
#include "shell/audio/MusicInfo.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {Field<&MusicInfo::id>("id"), Field<&MusicInfo::clip>("clip"),
                               Field<&MusicInfo::volume>("volume")};

} // namespace

const zub::MemberTable MusicInfo::Members{"MusicInfo", nullptr, members};

} // namespace quelt
