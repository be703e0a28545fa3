#include "client/OnlineGameType.h"

namespace quelt {

zub::EnumNames NamesOf(OnlineGameType) {
    using enum OnlineGameType;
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

} // namespace quelt
