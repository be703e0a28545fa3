#pragma once

#include "platform/core/scene/Tween.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// What an Animator plays: states, what moves in each of them, and the ways between them. The text resource
// "animations/<name>":
//
//     <Animation>
//         <State name="Closed"/>
//         <State name="Opening" length="0.8" next="Open">
//             <Track part="Lid" of="rotation" keys="0:0,0,0+0.6:-110,0,0+0.8:-100,0,0" ease="OutQuad"/>
//             <Track part="Lid/Glow" of="color" keys="0.3:#FFE0A000+0.8:#FFE0A0FF"/>
//             <Call at="0.4" do="#Sparks.Emit(30)"/>
//         </State>
//         <State name="Open" length="2" loops="true"/>
//         <Way from="Closed" to="Opening" when="Open"/>
//         <Way to="Closed" when="!Ready,Level&lt;2"/>
//     </Animation>
//
// The first state is the one at the start. A state without length has one of 0. At its end it begins anew if
// it loops, goes on to `next` if there is one, and stays as it is otherwise.
//
// A track changes an attribute of the animator's object, or of the part below it with this path: any that
// scene files can write and that is made of numbers. Keys are time:value. Without a key at 0 it begins with
// the value that it finds.
//
// A way without `from` leads there from every other state. All conditions must hold: a trigger or bool by its
// name, "!" before it for the opposite, numbers with =, < and >. `atend` waits until the state is over.
struct Animation {
    struct Key {
        float Time = 0;
        // As written in the file.
        std::string Value;
    };
    struct Track {
        std::string Part;
        std::string Attribute;
        platform::Ease Ease = platform::Ease::Linear;
        std::vector<Key> Keys;
    };
    struct Call {
        float Time = 0;
        // "#Sparks.Emit(30)"
        std::string Operation;
    };
    struct State {
        std::string Name;
        float Length = 0;
        bool Loops = false;
        std::string Next;
        std::vector<Track> Tracks;
        // In order of time.
        std::vector<Call> Calls;
    };
    struct Condition {
        std::string Parameter;
        // '=', '<' or '>'; '!' for a flag that must be off, ' ' for one that must be on.
        char Kind = ' ';
        int Number = 0;
    };
    struct Way {
        // Empty for any state.
        std::string From;
        std::string To;
        std::vector<Condition> Conditions;
        bool IsAtEnd = false;
    };

    std::vector<State> States;
    // The first one whose conditions hold is taken.
    std::vector<Way> Ways;

    // Throws a FormatError that tells what is wrong, also for ways to states that are not there.
    static Animation Parse(std::string_view xml);

    // Its number; -1 when there is none.
    int Find(std::string_view state) const;
};

} // namespace platform
