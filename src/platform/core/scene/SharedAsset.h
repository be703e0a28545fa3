#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/ClassTable.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

// Data that several scenes share and that outlives them: one instance for the whole run. Its file is the text
// resource "assets/<name>", whose root element is named after the class and fills its members. Components
// have it as a member `std::shared_ptr<Nav2Manager>`; scene files write its name.
class SharedAsset : public zub::Bindable {
public:
    // The asset of this name, which is read at the first call. Throws when it is missing, broken, or no T.
    template <class T>
    static std::shared_ptr<T> Load(std::string_view name) {
        auto asset = std::dynamic_pointer_cast<T>(LoadAny(name));
        if (!asset) ThrowWrongClass(name, typeid(T));
        return asset;
    }

    struct Class {
        const zub::MemberTable* Members;
        std::shared_ptr<SharedAsset> (*Make)();
    };
    template <class T>
    static Class ClassOf() {
        return {&T::Members, [] { return std::shared_ptr<SharedAsset>(std::make_shared<T>()); }};
    }
    // The classes that files can name.
    static void Register(std::initializer_list<Class> classes);
    // Forgets what was read; a new FrameLoop begins without assets.
    static void ForgetAll();

protected:
    // Its members are filled.
    virtual void OnLoaded() {}

private:
    static std::shared_ptr<SharedAsset> LoadAny(std::string_view name);
    [[noreturn]] static void ThrowWrongClass(std::string_view name, const std::type_info& type);
};

template <std::derived_from<SharedAsset> T>
const zub::ValueType& ValueTypeOf(std::shared_ptr<T>*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        *static_cast<std::shared_ptr<T>*>(value) = SharedAsset::Load<T>(text);
    });
    return type;
}

} // namespace platform
