/*
 * Ties the two texts and the buy button to their names, all of them required; GoldStoreView fills
 * them directly, so there is no further logic here.
 */
#include "screens/store/StoreCurrencyView.h"

#include "platform/ui/Button.h"
#include "platform/ui/Label.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&StoreCurrencyView::CountText>("CountText")),
    Required(Field<&StoreCurrencyView::PriceText>("PriceText")),
    Required(Field<&StoreCurrencyView::buyBtn>("buyBtn")),
};

} // namespace

const zub::MemberTable StoreCurrencyView::Members{"StoreCurrencyView", &Component::Members, members};

} // namespace quelt
