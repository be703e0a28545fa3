/*
 * Loads the text resource named by Page on waking and stores it as the start content of the
 * UxmlBrowser that its own object must have.
 */
#include "uikit/markup/OwnPage.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/core/TextResources.h"
#include "uikit/markup/UxmlBrowser.h"

namespace quelt {

namespace {

const zub::Member members[] = {platform::Required(zub::Field<&OwnPage::Page>("Page"))};

} // namespace

const zub::MemberTable OwnPage::Members{"OwnPage", &Component::Members, members};

void OwnPage::OnWake() {
    Owner().Need<UxmlBrowser>()._startContent = platform::SceneManager::Current().Texts().Load(Page);
}

} // namespace quelt
