#include "campaign/tutorial/view/BbUiAnimation.h"

namespace quelt {

void BbCardSettings::AddProperty(CardPropertyType property) {
    if (!Properties) CleanProperties();
    Properties->push_back(property);
}

void BbCardSettings::AddIndicator(CardIndicatorType indicator) {
    if (!Indicators) CleanIndicators();
    Indicators->push_back(indicator);
}

} // namespace quelt
