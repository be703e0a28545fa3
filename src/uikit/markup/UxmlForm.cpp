#include "uikit/markup/UxmlForm.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Dropdown.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Toggle.h"

namespace quelt {

using namespace platform;

WebPairs UxmlForm::GetFormParameters(const Object& target) {
    WebPairs pairs;
    if (!target.IsActiveSelf()) return pairs;
    if (const auto field = target.Get<InputField>()) pairs.emplace_back(target.Name(), field->Text());
    if (const auto choice = target.Get<Dropdown>())
        pairs.emplace_back(target.Name(), std::to_string(choice->Value()));
    if (const auto toggle = target.Get<Toggle>())
        pairs.emplace_back(target.Name(), toggle->IsOn() ? "True" : "False");
    for (const Handle<Object>& child : GetChildren(target)) {
        const WebPairs inner = GetFormParameters(*child);
        pairs.insert(pairs.end(), inner.begin(), inner.end());
    }
    return pairs;
}

std::vector<Handle<Object>> UxmlForm::GetChildren(const Object& object) {
    return object.Children();
}

} // namespace quelt
