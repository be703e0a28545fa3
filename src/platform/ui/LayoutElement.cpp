/*
 * Replaces parts of a measured size with the values set on the component, and offers those values
 * by name through the member table. Override works on a copy of the given size and picks the
 * fields of one axis, so each part that is not set passes through as measured.
 */
#include "platform/ui/LayoutElement.h"

#include <algorithm>

namespace platform {

namespace {

const zub::Member members[] = {zub::Field<&LayoutElement::MinWidth>("minwidth"),
                               zub::Field<&LayoutElement::MinHeight>("minheight"),
                               zub::Field<&LayoutElement::PreferredWidth>("preferredwidth"),
                               zub::Field<&LayoutElement::PreferredHeight>("preferredheight"),
                               zub::Field<&LayoutElement::MaxHeight>("maxheight"),
                               zub::Field<&LayoutElement::FlexibleWidth>("flexiblewidth"),
                               zub::Field<&LayoutElement::FlexibleHeight>("flexibleheight"),
                               zub::Field<&LayoutElement::IsIgnored>("ignorelayout")};

} // namespace

const zub::MemberTable LayoutElement::Members{"LayoutElement", &Component::Members, members};

LayoutSize LayoutElement::Override(LayoutSize size, LayoutAxis axis) const {
    bool isWidth = axis == LayoutAxis::Width;
    float min = isWidth ? MinWidth : MinHeight;
    float preferred = isWidth ? PreferredWidth : PreferredHeight;
    float flexible = isWidth ? FlexibleWidth : FlexibleHeight;
    // Zero counts as set: a minimum of 0 replaces a measured minimum of 30, while -1 leaves the
    // 30.
    if (min >= 0) size.Min = min;
    if (preferred >= 0) size.Preferred = preferred;
    // This comes after the preferred size is replaced, so it caps the component's own
    // PreferredHeight as well as the content's: 100 with a MaxHeight of 40 becomes 40. Min is not
    // capped.
    if (!isWidth && MaxHeight >= 0) size.Preferred = std::min(size.Preferred, MaxHeight);
    if (flexible >= 0) size.Flexible = flexible;
    return size;
}

} // namespace platform
