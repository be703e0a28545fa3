/*
 * Supplies the enum names for indicators, camera positions and effects, and fills the optional
 * lists of a card's settings.
 */
#include "campaign/tutorial/view/BbUiAnimation.h"

namespace quelt {

namespace {

// Each number must equal its enumerator's value in CardIndicatorType.
constexpr zub::EnumName indicatorNames[] = {
    {"Sleep", 0}, {"Damage", 1}, {"Offense", 2}, {"CardHighlight", 3}, {"Defense", 4}};
constexpr zub::EnumName cameraNames[] = {{"Default", 0}, {"ZoomAttack", 1}};
constexpr zub::EnumName effectNames[] = {{"Remove", 0}, {"Damage", 1}, {"Combat", 2}};

} // namespace

zub::EnumNames NamesOf(CardIndicatorType) {
    return indicatorNames;
}
zub::EnumNames NamesOf(CameraPosition) {
    return cameraNames;
}
zub::EnumNames NamesOf(BbTutorialEffect) {
    return effectNames;
}

void BbCardSettings::AddProperty(CardPropertyType property) {
    // A missing list means no change, so the first property creates the list. Later calls append
    // to it and keep what is there.
    if (!Properties) CleanProperties();
    Properties->push_back(property);
}

void BbCardSettings::AddIndicator(CardIndicatorType indicator) {
    if (!Indicators) CleanIndicators();
    Indicators->push_back(indicator);
}

} // namespace quelt
