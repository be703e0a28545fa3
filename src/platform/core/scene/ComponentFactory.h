#pragma once

#include "platform/core/scene/Component.h"

#include <initializer_list>
#include <memory>
#include <string_view>
#include <vector>

namespace platform {

// A class of components that scene files can name.
struct ComponentClass {
    const zub::MemberTable* Members = nullptr;
    ComponentMaker Make = nullptr;
    // Attributes that add such a component to an object that has none.
    std::vector<std::string_view> AddedFor = {};

    std::string_view Name() const { return Members->ClassName; }
};

template <class T>
ComponentClass ClassOf(std::vector<std::string_view> addedFor = {}) {
    return {&T::Members, &MakeComponent<T>, std::move(addedFor)};
}

// Makes components by class name. Each part of the program has one function that lists its classes, called
// once at the start:
//
//     void RegisterWidgets() {
//         ComponentFactory::Add({ClassOf<Button>(), ClassOf<Label>()});
//     }
class ComponentFactory {
public:
    static void Add(std::initializer_list<ComponentClass> classes);
    // Null when no class has this name; letter case counts.
    static const ComponentClass* Find(std::string_view name);
    // The class that is added for this attribute, null when there is none.
    static const ComponentClass* FindForAttribute(std::string_view attribute);
};

} // namespace platform
