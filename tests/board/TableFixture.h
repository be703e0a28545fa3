#pragma once

#include "board/BoardComponents.h"
#include "board/cards/BoardTable.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "client/ClientComponents.h"
#include "platform/core/Folders.h"
#include "platform/core/TextResources.h"
#include "platform/sound/SoundSource.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/ShellComponents.h"
#include "support/ScreenFixture.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/cards/ZubBaseScroller.h"
#include "uikit/input/InputComponents.h"

// A table without a board around it, which shows whatever a view tells it.
class TableFixture : public ScreenFixture {
protected:
    TableFixture() {
        platform::RegisterSound();
        quelt::RegisterClientComponents();
        quelt::RegisterAnimComponents();
        quelt::RegisterCardComponents();
        quelt::RegisterInputComponents();
        quelt::RegisterShellComponents();
        quelt::RegisterBoard();
        std::vector<std::filesystem::path> folders = platform::Folders::Resources();
        folders.emplace_back(QUELT_SOURCE_DIR "/tests/board/resources");
        texts_ = std::make_unique<platform::TextResources>(folders);
        Loop.Scenes().SetTexts(*texts_);
        Open("TestTable");
        Table = Get<quelt::BoardTable>("Table");
        quelt::BundleCachePtr bundles = quelt::BundlesFactory::CreateStreamingAssetsCache(*Table);
        Table->StartRoutine(bundles->PreloadBundlesAsync(*Table, {}, {}, {"environments", "avatars"}));
        Table->StartRoutine(quelt::ImageCache::LoadAsync(
            *Table, [this](quelt::ImageCachePtr loaded) { images_ = loaded; }, {}));
        for (int i = 0; i < 20000 && (!images_ || !bundles->GetBundle("avatars")); ++i) Frame(1 / 60.);
        Table->UseArt(images_, bundles);
        Table->Watch(View);
    }
    // Until nothing waits in the queue.
    void Finish(double frame = 1 / 20.) {
        for (int i = 0; i < 4000 && quelt::ZubAnimController::Primary().IsAnimating(); ++i) Frame(frame);
    }

    QueltServerCore::ViewBase View;
    platform::Handle<quelt::BoardTable> Table;

private:
    quelt::ImageCachePtr images_;
    std::unique_ptr<platform::TextResources> texts_;
};
