#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"

#include <string_view>

namespace platform {

class Object;

// A template is an object that sleeps, with all its children and components: made once, copied often. Members
// that name one are plain `Handle<Object>`, so that any object of a scene can serve as a template, too.
class Template {
public:
    // The template from the text resource of this path. Missing when there is none, which is for the caller
    // to tell; a broken one is told in the log, and a visible placeholder stands for it.
    static Handle<Object> Load(std::string_view path);
    // As Load, but a missing one is an error in the log, and the placeholder stands for it.
    static Handle<Object> Need(std::string_view path);
};

// Copies an object, asleep or alive, with everything below it, as the last child of the parent, keeping its
// local placement; without parent as a root of the active scene. The members that scene files can fill are
// copied; references to objects within the tree lead to their copies. The copy is named like its source with
// "(Clone)" behind, has its active flag, and wakes inside this call.
Handle<Object> Copy(Handle<Object> source, Handle<Object> parent = {});
Handle<Object> CopyAt(Handle<Object> source, Vector3 position, Quaternion rotation,
                      Handle<Object> parent = {});

} // namespace platform
