#pragma once

#include "platform/core/scene/Component.h"
#include "uikit/anim/IZubAnim.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

// A value that code hands to an animation of a scene: the card it is for, a text it shows.
class ZubAnimParameter : public zub::Bindable {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string name;
    platform::Handle<platform::Object> objectValue;
    std::optional<std::string> stringValue;
};

// An animation that is set up in a scene rather than in code. Code fills in its parameters and asks it for a
// fresh animation, or to play one:
//
//     damageAnim->SetTargetParameter(card);
//     damageAnim->SetStringValueParameter("3");
//     damageAnim->PlayAnim();
class ZubAnim : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    ZubAnimHelper controller;
    // When set, the parameters of that one count, and this one can be given none.
    platform::Handle<ZubAnim> parameterSource;
    std::vector<ZubAnimParameter> parameters;

    // Null when there is none; with `create` a new one then. Good until the next one is created.
    ZubAnimParameter* GetParameter(const std::string& name, bool create);
    void SetObjectParameter(const std::string& name, platform::Handle<platform::Object> value);
    platform::Handle<platform::Object> GetObjectParameter(const std::string& name);
    void SetStringParameter(const std::string& name, std::optional<std::string> value);
    std::optional<std::string> GetStringParameter(const std::string& name);

    // The parameters "target" and "stringValue".
    void SetTargetParameter(platform::Handle<platform::Object> target);
    platform::Handle<platform::Object> GetTargetParameter();
    void SetStringValueParameter(std::string text);
    std::optional<std::string> GetStringValueParameter();

    // A new animation from what the fields and parameters say now.
    virtual AnimPtr CreateAnim();
    void PlayAnim();
};

// The base of those whose animation changes one object.
class ZubTargetAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float duration = 0.5f;
    platform::Handle<platform::Object> target;
    // When this is the name of a parameter, its object takes the place of `target`.
    std::string targetParameter;

    void SetTarget(platform::Handle<platform::Object> object) { target = object; }

protected:
    platform::Handle<platform::Object> FindTarget();
};

} // namespace quelt
