#pragma once

#include "platform/core/scene/Handle.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_document;
class xml_node;
} // namespace pugi

namespace zub {
class Bindable;
}

namespace platform {

class Component;
class Object;
class Scene;

// A scene or template file, being made into objects. Scenes are the text resources "scenes/<name>",
// templates "templates/<name>", both in XML:
//
//     <Scene>
//         <Canvas name="Menu">                            a copy of the template "Canvas"
//             <Object name="List" sizedelta="300,-40">    an empty object
//                 <VerticalLayout spacing="8"/>           a component of the object around it
//                 <button name="Play" text="Play" onclick="#Menu.Open(PlayOnline)"/>
//                 <button name="Quit" text="Quit" text.color="$text.muted"/>
//             </Object>
//             <MenuScreen title="#Title" buttons="#Play,#Quit"/>
//             <Part name="Frame/Title" text="Welcome"/>   changes what the template has brought along
//         </Canvas>
//     </Scene>
//
// The name of an element is "Object", "Part", a class of components, or a template, in this order. A template
// file holds one such element, the object itself.
//
// An object takes the attributes that Attributes.h tells: its own, and those of its components. One that only
// a missing component would have, such as "preferredwidth", adds that component. Below a rectangle everything
// is a rectangle; a new "Object" fills its parent, a template keeps its own size.
//
// A component takes its members as attributes; records and lists of records are elements within it, named
// after the member; a map is a list of records that hold their key. When the template has brought along a
// component of that class, that one is meant.
//
// Values are written as SceneValues.h tells; "$name" stands for a colour or size of the theme
// (ThemeValues.h).
// "#Name", or "#Name/Inner", is the nearest object of that name: the element's own object and what is below
// it, else what is below its parent, and so on up.
//
// What is wrong in a file is told in one log entry, with the lines. Wrong values are left out, and a
// Placeholder stands where a template is missing. A file that is no XML, or a scene that leaves out what its
// components must have, gives nothing but a Placeholder.
class SceneFile {
public:
    // Throws a KeyNotFoundError when there is no such text resource.
    explicit SceneFile(std::string path);
    ~SceneFile();

    // Fills a scene that is still asleep. False when only a placeholder came of it.
    bool ReadInto(Scene& scene);
    // The object and all below it, as a root of the scene in which new objects are just being made.
    Handle<Object> ReadTemplate();

private:
    bool Parse();
    Handle<Object> MakeObject(const pugi::xml_node& element, Object* parent);
    Handle<Object> MakeBare(const pugi::xml_node& element, Object* parent);
    void MakeInside(const pugi::xml_node& element, Object& object);
    void FillObject(Object& object, const pugi::xml_node& element);
    void FillComponent(Component& component, const pugi::xml_node& element);
    void FillRecords(zub::Bindable& target, const pugi::xml_node& element);
    void FillRecord(zub::Bindable& record, const pugi::xml_node& element);
    void CheckRequired(const Object& object);

    // Notes the problem when the work throws, and goes on.
    void Try(const pugi::xml_node& element, const std::function<void()>& work);
    std::ptrdiff_t LineAt(std::ptrdiff_t offset) const;
    // Logs all problems; does nothing when there are none.
    void Report() const;

    std::string path_;
    const std::string& text_;
    std::unique_ptr<pugi::xml_document> document_;
    // What gives the objects their attributes, once all of them are there: references can lead anywhere.
    std::vector<std::function<void()>> fillings_;
    std::vector<std::string> problems_;
    // Members that must be given and are not.
    std::vector<std::string> missing_;
};

} // namespace platform
