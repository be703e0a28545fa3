/*
 * Keeps one table of component classes by name, which Add fills and both searches read. The
 * pointers they return lead into the table itself.
 */
#include "platform/core/scene/ComponentFactory.h"

#include <algorithm>
#include <map>

namespace platform {

namespace {

std::map<std::string_view, ComponentClass>& classes() {
    static std::map<std::string_view, ComponentClass> classes;
    return classes;
}

} // namespace

void ComponentFactory::Add(std::initializer_list<ComponentClass> added) {
    // A later class of the same name replaces the earlier one.
    for (const ComponentClass& one : added) classes()[one.Name()] = one;
}

const ComponentClass* ComponentFactory::Find(std::string_view name) {
    auto found = classes().find(name);
    return found == classes().end() ? nullptr : &found->second;
}

const ComponentClass* ComponentFactory::FindForAttribute(std::string_view attribute) {
    // Goes in order of name, so of two classes with this attribute the first by name wins.
    for (const auto& [name, one] : classes())
        if (std::find(one.AddedFor.begin(), one.AddedFor.end(), attribute) != one.AddedFor.end()) return &one;
    return nullptr;
}

} // namespace platform
