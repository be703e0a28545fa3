/*
 * Keeps the named parameters of scene animations and turns a component's settings into a queued
 * animation. Parameter setters and getters all end in GetParameter, which searches the component's
 * own list or, when parameterSource is set, that of the source. PlayAnim asks the overridden
 * CreateAnim for an animation and hands it to the controller, so parameters have to be set before
 * it is called.
 */
#include "uikit/anim/ZubAnim.h"

#include "foundation/Errors.h"
#include "platform/core/scene/Object.h"

#include <algorithm>

using platform::Handle;
using platform::Object;
using platform::Operation;
using zub::Field;

namespace quelt {

namespace {

const zub::Member parameterMembers[] = {
    Field<&ZubAnimParameter::name>("name"),
    Field<&ZubAnimParameter::objectValue>("objectValue"),
    Field<&ZubAnimParameter::stringValue>("stringValue"),
};
const zub::Member members[] = {
    Field<&ZubAnim::controller>("controller"),
    Field<&ZubAnim::parameterSource>("parameterSource"),
    Field<&ZubAnim::parameters>("parameters"),
    Operation<&ZubAnim::SetTargetParameter>("SetTargetParameter"),
    Operation<&ZubAnim::SetStringValueParameter>("SetStringValueParameter"),
    Operation<&ZubAnim::PlayAnim>("PlayAnim"),
};
const zub::Member targetMembers[] = {
    Field<&ZubTargetAnim::duration>("duration"),
    Field<&ZubTargetAnim::target>("target"),
    Field<&ZubTargetAnim::targetParameter>("targetParameter"),
    Operation<&ZubTargetAnim::SetTarget>("SetTarget"),
};

} // namespace

const zub::MemberTable ZubAnimParameter::Members{"ZubAnimParameter", nullptr, parameterMembers};
const zub::MemberTable ZubAnim::Members{"ZubAnim", &Component::Members, members};
const zub::MemberTable ZubTargetAnim::Members{"ZubTargetAnim", &ZubAnim::Members, targetMembers};

ZubAnimParameter* ZubAnim::GetParameter(const std::string& name, bool create) {
    // A source may have a source itself, so in nested sequences the search ends at the outermost
    // one. Setting a parameter throws even when the name exists there, because setters pass create
    // as true.
    if (parameterSource) {
        if (create) throw zub::InvalidOperationError("parameterSource must be null to set parameters");
        return parameterSource->GetParameter(name, false);
    }
    auto found = std::find_if(parameters.begin(), parameters.end(),
                              [&name](const ZubAnimParameter& parameter) { return parameter.name == name; });
    if (found != parameters.end()) return &*found;
    if (!create) return nullptr;
    // Growing the vector may move its elements, which is why pointers returned earlier stop being
    // good.
    parameters.emplace_back().name = name;
    return &parameters.back();
}

void ZubAnim::SetObjectParameter(const std::string& name, Handle<Object> value) {
    GetParameter(name, true)->objectValue = value;
}

Handle<Object> ZubAnim::GetObjectParameter(const std::string& name) {
    ZubAnimParameter* parameter = GetParameter(name, false);
    return parameter ? parameter->objectValue : nullptr;
}

void ZubAnim::SetStringParameter(const std::string& name, std::optional<std::string> value) {
    GetParameter(name, true)->stringValue = std::move(value);
}

std::optional<std::string> ZubAnim::GetStringParameter(const std::string& name) {
    ZubAnimParameter* parameter = GetParameter(name, false);
    // Nothing comes back both for an unknown name and for a text never set; an empty text counts
    // as set.
    return parameter ? parameter->stringValue : std::nullopt;
}

void ZubAnim::SetTargetParameter(Handle<Object> target) {
    SetObjectParameter("target", target);
}

Handle<Object> ZubAnim::GetTargetParameter() {
    return GetObjectParameter("target");
}

void ZubAnim::SetStringValueParameter(std::string text) {
    SetStringParameter("stringValue", std::move(text));
}

std::optional<std::string> ZubAnim::GetStringValueParameter() {
    return GetStringParameter("stringValue");
}

AnimPtr ZubAnim::CreateAnim() {
    // Reached when a derived class has no CreateAnim of its own; PlayAnim then throws before
    // anything is queued.
    throw zub::NotImplementedError("Not implememnted");
}

void ZubAnim::PlayAnim() {
    controller.Add(CreateAnim());
}

Handle<Object> ZubTargetAnim::FindTarget() {
    // Looked up on each call, so one component can animate a different object each time it is
    // played.
    if (!targetParameter.empty()) target = GetObjectParameter(targetParameter);
    return target;
}

} // namespace quelt
