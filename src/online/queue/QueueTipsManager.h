#pragma once

#include "client/OnlineGameType.h"
#include "foundation/Members.h"

#include <string>

namespace QueltServerCore {
class IXmlLoader;
}

namespace quelt {

// Something to read for whoever waits for an opponent.
struct QueueTip : zub::Bindable {
    const zub::MemberTable& GetMembers() const override;

    // Whose face stands beside it.
    std::string CardId;
    // Rich text, "<p>" begins a new paragraph.
    std::string Tip;
};

struct QueueTipsManager {
    // What the player waits for.
    static QueueTip GetDefaultTip(OnlineGameType gameType);
    // One of the text resource "tips".
    static QueueTip Random(QueltServerCore::IXmlLoader& loader);
};

} // namespace quelt
