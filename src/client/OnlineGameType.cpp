/*
 * Names the game types and finds a type by its name.
 */
#include "client/OnlineGameType.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

namespace quelt {

zub::EnumNames NamesOf(OnlineGameType) {
    using enum OnlineGameType;
    // Static, so the table outlives the call and the result may refer to it.
    static constexpr zub::EnumName names[] = {{"none", int(none)},
                                              {"Beginner", int(Beginner)},
                                              {"Constructed", int(Constructed)},
                                              {"Sealed", int(Sealed)},
                                              {"GloamDraft", int(GloamDraft)},
                                              {"Random30", int(Random30)},
                                              {"ExtendedConstructed", int(ExtendedConstructed)},
                                              {"QuickMatch", int(QuickMatch)},
                                              {"Thistle", int(Thistle)}};
    return names;
}

OnlineGameType OnlineGameTypeHelper::Parse(std::string_view text) {
    using enum OnlineGameType;
    // Six of the nine types are tried. "none", "ExtendedConstructed" and "QuickMatch" have names
    // in the table above but are left out here, so they throw like an unknown text, while "sealed"
    // gives Sealed.
    for (OnlineGameType type : {Random30, Beginner, Thistle, Constructed, Sealed, GloamDraft})
        if (zub::EqualsIgnoreCase(zub::ToText(type), text)) return type;
    throw zub::ArgumentError(std::string(text));
}

} // namespace quelt
