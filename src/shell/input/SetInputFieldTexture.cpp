/*
 * Takes the texture off the caret of a text field, in a routine started with the component. A
 * missing field or caret ends the routine without a log line.
 */
#include "shell/input/SetInputFieldTexture.h"

#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/InputField.h"
#include "platform/ui/RawImage.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&SetInputFieldTexture::inputField>("inputField")};

} // namespace

const zub::MemberTable SetInputFieldTexture::Members{"SetInputFieldTexture", &Component::Members, members};

void SetInputFieldTexture::OnStart() {
    StartRoutine(PaintCaret());
}

zub::Routine SetInputFieldTexture::PaintCaret() {
    // The caret is looked up once, a frame after the start; one that appears later keeps its
    // texture.
    co_await zub::NextFrame();
    if (!inputField) inputField = Owner().Get<platform::InputField>();
    if (!inputField) co_return;
    const platform::Object& field = inputField->Owner();
    // The caret is found by name: for a field called "Mail" the child must be called "Mail Input
    // Caret".
    const platform::Handle<platform::Object> caret = field.Child(field.Name() + " Input Caret");
    if (!caret) co_return;
    // Without a texture it is plain colour.
    if (const auto image = caret->Get<platform::RawImage>()) image->Texture = nullptr;
    zub::ZubLogger::Log("[SetInputFieldTexture] caretGO = " + caret->Name());
}

} // namespace quelt
