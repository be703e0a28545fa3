/*
 * Passes text, colour, size and icon on to the objects inside and keeps no copy of them. Each call
 * looks the targets up again, so they may be exchanged in between. Where one is missing, the
 * getters give an empty string, White, 0 or null, and the setters do nothing.
 */
#include "platform/ui/Caption.h"

namespace platform {

// What belongs to the objects inside is copied with them.
const zub::Member Caption::members_[] = {
    Uncopied(Property<&Caption::Text, &Caption::SetText>("text")),
    Uncopied(Property<&Caption::TextColor, &Caption::SetTextColor>("text.color")),
    Uncopied(Property<&Caption::TextSize, &Caption::SetTextSize>("text.size")),
    Uncopied(Property<&Caption::Icon, &Caption::SetIcon>("icon"))};
const zub::MemberTable Caption::Members{"Caption", &Component::Members, members_};

std::string Caption::Text() const {
    Handle<TextGraphic> label = Words();
    return label ? label->Text() : std::string();
}

void Caption::SetText(std::string text) {
    if (Handle<TextGraphic> label = Words()) label->SetText(std::move(text));
}

platform::Color Caption::TextColor() const {
    Handle<TextGraphic> label = Words();
    return label ? label->Color() : White;
}

void Caption::SetTextColor(platform::Color color) {
    if (Handle<TextGraphic> label = Words()) label->SetColor(color);
}

float Caption::TextSize() const {
    Handle<TextGraphic> label = Words();
    return label ? label->FontSize() : 0;
}

void Caption::SetTextSize(float size) {
    if (Handle<TextGraphic> label = Words()) label->SetFontSize(size);
}

Handle<Image> Caption::Picture() const {
    Handle<Object> object = Owner().Child("Icon");
    return object ? object->Get<Image>() : nullptr;
}

SpritePtr Caption::Icon() const {
    Handle<Image> image = Picture();
    return image ? image->Sprite() : nullptr;
}

void Caption::SetIcon(SpritePtr icon) {
    Handle<Image> image = Picture();
    if (!image) return;
    // Comes before the move, after which the icon can no longer be tested. The lookup in Picture
    // has to find the child while it is inactive too, or a later icon could not bring it back.
    image->Owner().SetActive(icon != nullptr);
    image->SetSprite(std::move(icon));
}

} // namespace platform
