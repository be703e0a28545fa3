#pragma once

#include "platform/core/LuaBinding.h"
#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/Handle.h"

// How scripts see scenes. They get handles, since they go on when a scene has gone: using what is missing
// fails.
//
//     button.Owner.Name              of every component
//     lobby.VsAiClick()              its operations, with one value or none
//     label.text, label.text = "A"   what scene files can set
namespace platform {

const LuaClass<Handle<Object>>& LuaTypeOf(const Handle<Object>*);
const LuaClass<Handle<Component>>& LuaTypeOf(const Handle<Component>*);
const LuaClass<ComponentClass>& LuaTypeOf(const ComponentClass*);

} // namespace platform
