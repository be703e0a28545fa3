#pragma once

#include "platform/core/scene/Component.h"
#include "screens/store/GoldStoreController.h"

namespace quelt {

class GoldStoreNetController;
class GoldStoreView;

class GoldStoreStart : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<GoldStoreView> view;
    platform::Handle<GoldStoreNetController> net;

    // Whoever is not signed in does so on the way.
    static void Open(PageType firstPage);
    // For a scene that nobody has opened with a page.
    void EditorStart() { StartScreen(PageType::ItemsMain); }

private:
    void StartScreen(PageType firstPage);

    GoldStoreController controller_;
};

} // namespace quelt
