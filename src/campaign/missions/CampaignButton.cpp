#include "campaign/missions/CampaignButton.h"

#include "campaign/core/CampaignScript.h"
#include "cards/XmlLoaders.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Template.h"
#include "platform/core/scene/Transform.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Label.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;

namespace {

const zub::Member roadMembers[] = {Required(zub::Field<&DottedRoad::Dot>("dot")),
                                   zub::Field<&DottedRoad::DotSize>("dotsize"),
                                   zub::Field<&DottedRoad::Step>("step"),
                                   Property<&Graphic::Color, &Graphic::SetColor>("color")};
const zub::Member buttonMembers[] = {
    Required(zub::Field<&CampaignButton::road>("road")),
    Required(zub::Field<&CampaignButton::lamp>("lamp")),
    Required(zub::Field<&CampaignButton::count>("count")),
    Required(zub::Field<&CampaignButton::all>("all")),
    Required(zub::Field<&CampaignButton::next>("next")),
};

// A soft bend through b and c, on the way from a to d.
Vector2 bend(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) +
            (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}

} // namespace

const zub::MemberTable DottedRoad::Members{"DottedRoad", &Graphic::Members, roadMembers};
const zub::MemberTable CampaignButton::Members{"CampaignButton", &Component::Members, buttonMembers};

void DottedRoad::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    std::vector<Vector2> stops;
    for (const Handle<Object>& stop : Owner().Children())
        stops.push_back(stop->Box().RectInParent().Center() + Vector2{place.x, place.y});
    const auto stop = [&](std::size_t i) { return stops[std::min(i, stops.size() - 1)]; };
    for (std::size_t i = 0; i + 1 < stops.size(); ++i) {
        const int dots = std::max(
            1, static_cast<int>(std::hypot(stops[i + 1].x - stops[i].x, stops[i + 1].y - stops[i].y) /
                                Step));
        for (int dot = 0; dot < dots; ++dot) {
            const Vector2 at = bend(stop(i > 0 ? i - 1 : 0), stop(i), stop(i + 1), stop(i + 2),
                                    static_cast<float>(dot) / static_cast<float>(dots));
            context.List.DrawPicture(Dot, {at.x - DotSize / 2, at.y - DotSize / 2, DotSize, DotSize},
                                     context.Tint);
        }
    }
}

void CampaignButton::ShowProgress(const std::string& campaignId) {
    using namespace QueltCampaignCore;
    QueltServerCore::OrvelXmlLoader loader;
    CampaignScript script = CampaignScript::Of(campaignId, loader);
    const zub::Exceptional<CampaignState> state = CampaignStorage().Load(campaignId);
    const int missions = script.StepsCount(), won = state.IsException() ? 0 : state.Value().MissionsWon();
    const bool isWon = CampaignStorage::WonToTheEnd(campaignId).Value();
    won_ = static_cast<std::size_t>(isWon ? missions : std::clamp(won, 0, missions));
    all->SetText("/ " + std::to_string(missions));
    count->SetText(std::to_string(won_));

    const CampaignStepPtr step = script.NextStep(static_cast<int>(won_) + 1);
    const auto* mission = dynamic_cast<const CampaignStepEncounter*>(step.get());
    next->SetText(mission ? "Next: " + mission->Name.substr(mission->Name.find(':') + 1) : "Won");

    for (std::size_t i = lamps_.size(); i < static_cast<std::size_t>(road->ChildCount()); ++i)
        lamps_.push_back(Copy(lamp, road->Child(static_cast<int>(i))));
    for (std::size_t i = 0; i < lamps_.size(); ++i) {
        lamps_[i]->SetActive(true);
        lamps_[i]->Child("Won")->SetActive(i < won_);
        lamps_[i]->Child("Next")->SetActive(i == won_);
        lamps_[i]->Child("ToCome")->SetActive(i > won_);
        lamps_[i]->Child("Next/Number")->Need<Label>().SetText(std::to_string(i + 1));
    }
}

void CampaignButton::OnPointerEnter(PointerRecord&) {
    if (!wave_.IsDone()) return;
    constexpr double each = 0.05;
    Sequence wave;
    for (std::size_t i = 0; i < std::min(won_ + 1, lamps_.size()); ++i)
        wave.Call([lamp = lamps_[i]] {
                if (lamp) Animate(PunchScale(*lamp, {0.3f, 0.3f, 0}, 3, 0.3f), 0.4);
            })
            .Wait(each);
    wave_ = wave.Start();
}

} // namespace quelt
