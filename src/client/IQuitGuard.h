#pragma once

#include <functional>
#include <string>

namespace quelt {

// A component that would lose something if the player were taken away from it now: because the window closes,
// or because a match begins.
class IQuitGuard {
public:
    // Where the player is going.
    struct Leaving {
        // A sentence for whoever asks him; may be empty.
        std::string Reason;
        // On the button that leaves all the same.
        std::string Button;
        // Goes there.
        std::function<void()> Go;
        // Who asks a second time means it: nobody is kept from closing the window.
        bool IsTwiceEnough = false;
        // What he leaves stays as it is below the place where he goes, and is there again when he comes back.
        // But he may go on from there, and then it is lost unseen.
        bool ComesBack = false;

        static Leaving TheProgram();
    };

    virtual ~IQuitGuard() = default;
    // Whether he may go now. Whoever says no asks the player, or calls `Go` himself when he is done. Where
    // twice is enough, he must not say no again before something has changed.
    virtual bool AllowsQuit(const Leaving& leaving) = 0;

    // Asks them all.
    static bool AllAllowQuit(const Leaving& leaving = Leaving::TheProgram());
};

} // namespace quelt
