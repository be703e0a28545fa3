/*
 * Fills one tile of a tournament list from a record and a picture name. Setup writes the texts and
 * the click action at once, while the picture arrives later through a callback that reveals the
 * background. For a tournament that has not started, a timer subscription writes the description
 * anew, through the same Describe that filled it first.
 */
#include "online/tournaments/TournamentTile.h"

#include "online/tournaments/ITournamentSelectionView.h"
#include "online/tournaments/TournamentUtils.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using This = TournamentTile;

namespace {

const zub::Member members[] = {
    Required(Field<&This::nameTxt>("nameTxt")),
    Required(Field<&This::descriptionTxt>("descriptionTxt")),
    Required(Field<&This::background>("background")),
    Required(Field<&This::button>("button")),
    Required(Field<&This::glow>("glow")),
};

} // namespace

const zub::MemberTable This::Members{"TournamentTile", &Component::Members, members};

void This::Setup(const TileData& data, const std::string& picture) {
    nameTxt->SetText(data.Name);
    FlexEvents::SetAction(button->OnClick, data.OnClick);
    glow->SetActive(data.Status == TileViewStatus::Running);
    // Hidden until the texture arrives, so a tile that is set up again does not show its former
    // picture meanwhile.
    background->Owner().SetActive(false);
    platform::Textures::LoadLater(picture, WhileAlive(), [this](platform::TexturePtr texture) {
        background->Texture = std::move(texture);
        background->Owner().SetActive(true);
    });
    descriptionTxt->SetText(Describe(data));
    // The callback keeps its own copy of the data and a handle that it tests, since the timer may
    // fire after the tile is gone.
    if (data.Status == TileViewStatus::NotStarted)
        data.SubscribeOnTimerAction([self = platform::Handle<This>(this), data] {
            if (self) self->descriptionTxt->SetText(Describe(data));
        });
}

std::string This::Describe(const TileData& data) {
    const std::string status = data.Status == TileViewStatus::NotStarted
                                   ? TournamentUtils::StatusTextWhenTournamentNotStarted(data.StartDate)
                                   : zub::ToText(data.Status);
    return status + "\n" + data.Format;
}

} // namespace quelt
