/*
 * Turns the XML of a scene or template into objects in two passes. The first goes down the
 * elements, makes or copies objects and components, names them and queues the rest in fillings_;
 * the second runs that queue, so an attribute can refer to an object further down. Errors in
 * single elements or attributes are gathered with their lines while the work goes on. A scene is
 * then checked for required members and torn down if some are missing; a template is not. The
 * queue is not emptied, so an instance serves for one reading.
 */
#include "platform/core/scene/SceneFile.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Attributes.h"
#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/ContentHolder.h"
#include "platform/core/scene/Placeholder.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/ThemeValues.h"
#include "platform/core/TextResources.h"

#include <algorithm>
#include <fmt/format.h>
#include <pugixml.hpp>

namespace platform {

namespace {

// An object of a template that an element changes, instead of making a new one.
bool isPart(const pugi::xml_node& element) {
    return std::string_view(element.name()) == "Part";
}

std::vector<pugi::xml_node> elementsIn(const pugi::xml_node& element) {
    std::vector<pugi::xml_node> elements;
    for (const pugi::xml_node& child : element.children())
        if (child.type() == pugi::node_element) elements.push_back(child);
    return elements;
}

bool hasBoxAttribute(const pugi::xml_node& element) {
    return std::any_of(element.attributes_begin(), element.attributes_end(),
                       [](const pugi::xml_attribute& attribute) { return IsForBox(attribute.name()); });
}

} // namespace

// path_ is declared before text_, so it is ready when Load needs it. text_ is only a reference:
// the loaded text must outlive this reader.
SceneFile::SceneFile(std::string path)
    : path_(std::move(path)), text_(SceneManager::Current().Texts().Load(path_)),
      document_(std::make_unique<pugi::xml_document>()) {}

SceneFile::~SceneFile() = default;

std::ptrdiff_t SceneFile::LineAt(std::ptrdiff_t offset) const {
    offset = std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text_));
    return 1 + std::count(text_.begin(), text_.begin() + offset, '\n');
}

// What the work did before it threw stays done. Calls nest: an inner one notes its own problem and
// returns normally, so the outer one goes on.
void SceneFile::Try(const pugi::xml_node& element, const std::function<void()>& work) {
    try {
        work();
    } catch (...) {
        problems_.push_back(fmt::format("line {}: {}", LineAt(element.offset_debug()),
                                        zub::MessageOf(std::current_exception())));
    }
}

void SceneFile::Report() const {
    std::vector<std::string> all = missing_;
    all.insert(all.end(), problems_.begin(), problems_.end());
    if (!all.empty()) zub::ZubLogger::LogError(fmt::format("{}:\n    {}", path_, zub::Join(all, "\n    ")));
}

bool SceneFile::Parse() {
    pugi::xml_parse_result result = document_->load_buffer(text_.data(), text_.size());
    if (!result) problems_.push_back(fmt::format("line {}: {}", LineAt(result.offset), result.description()));
    return result;
}

bool SceneFile::ReadInto(Scene& scene) {
    bool isUsable = Parse();
    if (isUsable) {
        for (const pugi::xml_node& element : elementsIn(document_->document_element()))
            MakeObject(element, nullptr);
        // Runs in the order of making: an object's own attributes, then its components and
        // children as they stand in the file. A filling must not queue another one, which could
        // move the vector under this loop.
        for (const auto& fill : fillings_) fill();
        for (const Handle<Object>& root : scene.Roots()) CheckRequired(*root);
    }
    Report();
    isUsable = isUsable && missing_.empty();
    if (!isUsable) {
        // Roots() returns a list of its own, so destroying can change the scene's while this runs.
        // The placeholder comes after, or it would be destroyed too.
        for (const Handle<Object>& root : scene.Roots()) root->Destroy();
        Placeholder::Make(path_, nullptr);
    }
    return isUsable;
}

Handle<Object> SceneFile::ReadTemplate() {
    if (!Parse()) {
        Report();
        return Placeholder::Make(path_, nullptr);
    }
    // The document element is the object itself here, while in a scene it is only the bracket
    // around the roots.
    pugi::xml_node element = document_->document_element();
    Handle<Object> root = MakeObject(element, nullptr);
    // "templates/ui/Button" gives "Button"; without a slash, npos + 1 is 0 and the whole path
    // stays. Set before the fillings, so that references find the name.
    if (!element.attribute("name")) root->SetName(path_.substr(path_.rfind('/') + 1));
    for (const auto& fill : fillings_) fill();
    Report();
    return root;
}

Handle<Object> SceneFile::MakeObject(const pugi::xml_node& element, Object* parent) {
    Handle<Object> object;
    // When this throws, object stays missing and a placeholder takes its place, so the elements
    // inside still have a parent.
    Try(element, [&] { object = MakeBare(element, parent); });
    if (!object) object = Placeholder::Make(element.name(), parent);
    // Before MakeInside, since the making of children asks the parent for HasBox().
    if ((parent && parent->HasBox()) || hasBoxAttribute(element)) object->Box();
    // Names first: references in the attributes of any element need them.
    if (!isPart(element) && element.attribute("name")) object->SetName(element.attribute("name").value());
    fillings_.push_back([this, object, element] { FillObject(*object, element); });
    MakeInside(element, *object);
    return object;
}

Handle<Object> SceneFile::MakeBare(const pugi::xml_node& element, Object* parent) {
    std::string kind = element.name();
    if (kind == "Object") {
        Handle<Object> object = Object::Make(kind, parent);
        // Filling the parent is only the start: attributes are set later and can change it.
        if (parent && parent->HasBox()) object->Box().FillParent();
        return object;
    }
    if (isPart(element)) {
        std::string path = element.attribute("name").value();
        Handle<Object> part = parent ? parent->Child(path) : nullptr;
        if (!part) throw zub::KeyNotFoundError(fmt::format("There is no part '{}'", path));
        return part;
    }
    Handle<Object> source = Template::Load(kind);
    if (!source)
        throw zub::KeyNotFoundError(fmt::format("'{}' is no template and no class of components", kind));
    Handle<Object> copy = Copy(*source, parent);
    copy->SetName(source->Name());
    return copy;
}

void SceneFile::MakeInside(const pugi::xml_node& element, Object& object) {
    // Components that the template has brought along and that no element has meant yet.
    std::vector<Handle<Component>> brought = object.Components();
    Handle<ContentHolder> holder = object.Get<ContentHolder>();
    for (const pugi::xml_node& child : elementsIn(element)) {
        const ComponentClass* known = ComponentFactory::Find(child.name());
        if (!known) {
            // Parts are sought from the object itself, where their paths start; other children go
            // to the holder's place.
            MakeObject(child, holder && !isPart(child) ? &holder->ContentPlace() : &object);
            continue;
        }
        // Each brought component can be meant once. If the template brings one VerticalLayout and
        // the element holds two, the first changes it and the second adds another.
        auto same = std::find_if(brought.begin(), brought.end(), [known](const Handle<Component>& component) {
            return &component->GetMembers() == known->Members;
        });
        Component* component = same == brought.end() ? object.AddComponent(known->Make) : same->Get();
        if (same != brought.end()) brought.erase(same);
        // Keeps a plain pointer, so the component must not be removed before the fillings run.
        fillings_.push_back([this, component, child] { FillComponent(*component, child); });
    }
}

void SceneFile::FillObject(Object& object, const pugi::xml_node& element) {
    // That it lacks what the missing template has is no news.
    bool isGap = bool(object.Get<Placeholder>());
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        if (std::string_view(attribute.name()) == "name") continue;
        // One Try for each attribute, so a bad value costs only itself.
        Try(element, [&] {
            try {
                SetAttribute(object, attribute.name(), ThemeValues::Resolve(attribute.value()));
            } catch (const zub::KeyNotFoundError&) {
                if (!isGap) throw;
            }
        });
    }
}

void SceneFile::FillComponent(Component& component, const pugi::xml_node& element) {
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        Try(element, [&] {
            const zub::Member* member = FindAttribute(component, attribute.name());
            if (!member)
                throw zub::KeyNotFoundError(fmt::format("{} has no '{}'", element.name(), attribute.name()));
            GiveMember(component, *member, ThemeValues::Resolve(attribute.value()));
        });
    }
    // A record is no component and knows no owner, so the scope names one while the records are
    // filled, nested ones included.
    ReferringScope scope(component.Owner());
    FillRecords(component, element);
}

void SceneFile::FillRecords(zub::Bindable& target, const pugi::xml_node& element) {
    for (const pugi::xml_node& child : elementsIn(element)) {
        Try(child, [&] {
            const zub::Member* member = FindAttribute(target, child.name());
            if (!member || !member->Type->NextRecord)
                throw zub::KeyNotFoundError(
                    fmt::format("{} has no records '{}'", element.name(), child.name()));
            void* value = member->Address(target);
            // Asked once for each element, so two elements named after one list ask for two
            // records. FillRecord catches errors in attributes itself, so Set still runs
            // afterwards, with what could be filled.
            FillRecord(member->Type->NextRecord(value), child);
            if (member->Set) member->Set(target, value);
        });
    }
}

void SceneFile::FillRecord(zub::Bindable& record, const pugi::xml_node& element) {
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        Try(element, [&] {
            const zub::Member* member = FindAttribute(record, attribute.name());
            if (!member)
                throw zub::KeyNotFoundError(fmt::format("{} has no '{}'", element.name(), attribute.name()));
            zub::SetMember(record, *member, ThemeValues::Resolve(attribute.value()));
        });
    }
    FillRecords(record, element);
}

// Gathers in missing_, which unlike problems_ makes ReadInto give up the scene. Copies of
// templates are checked here too, as ReadTemplate does not do it.
void SceneFile::CheckRequired(const Object& object) {
    for (const Handle<Component>& component : object.Components())
        for (const zub::Member* member : component->MissingMembers())
            missing_.push_back(fmt::format("'{}' lacks '{}' of {}", object.Path(), member->AttributeName(),
                                           component->GetMembers().ClassName));
    for (const Handle<Object>& child : object.Children()) CheckRequired(*child);
}

} // namespace platform
