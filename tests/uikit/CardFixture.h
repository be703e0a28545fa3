#pragma once

#include "AnimFixture.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/cards/ZubBaseScroller.h"

#include <cmath>

// Zones with cards that are called "0", "1" and so on, or by letters.
class CardFixture : public AnimFixture {
protected:
    using Card = platform::Handle<platform::Object>;
    using Cards = quelt::ZubBaseScroller::ElementList;

    explicit CardFixture(const std::string& scene = "") {
        quelt::RegisterCardComponents();
        if (!scene.empty()) AddScene(scene);
    }

    Cards MakeCards(int count) {
        Cards cards;
        for (int i = 0; i < count; ++i) cards.push_back(platform::Object::Make(std::to_string(i)));
        return cards;
    }
    quelt::ZubBaseScroller& Zone(std::string_view name) { return *At(name).Get<quelt::ZubBaseScroller>(); }

    // "0:1,2 1:3,4": where the cards of a zone are, without the z axis.
    static std::string Places(quelt::ZubBaseScroller& zone) {
        std::string all;
        for (const Card& card : zone.elements()) {
            if (!all.empty()) all += " ";
            all += card ? card->Name() + ":" + TextOf(card->Place().Position()) : "-";
        }
        return all;
    }
    static std::string Names(quelt::ZubBaseScroller& zone) {
        std::string all;
        for (const Card& card : zone.elements()) all += card ? card->Name() : "-";
        return all;
    }
    // Of the slots in order, by index.
    static std::string Slots(quelt::ZubBaseScroller& zone) {
        std::string all;
        for (int i = 0; i < zone.Count(); ++i)
            all += (i ? " " : "") + TextOf(zone.GetLoc(i).position) + (zone.IsInView(i, true) ? "" : "*");
        return all;
    }
    // The same by count; those out of view have a star.
    static std::string Slots(quelt::ZubBaseScroller& zone, int count, int scrollPos) {
        std::string all;
        for (const quelt::ScrollerInfoItem& item : zone.GetScrollerInfo(count, scrollPos))
            all += (all.empty() ? "" : " ") + TextOf(item.Loc.position) + (item.IsInView ? "" : "*");
        return all;
    }
    static std::string TextOf(platform::Vector3 point) {
        return zub::Format("{0},{1}", Round(point.x), Round(point.y));
    }
    static double Round(double value) { return std::round(value * 100) / 100 + 0.0; }
};
