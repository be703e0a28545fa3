/*
 * Switches the loading wheel on or off as the data says. Clear switches it off without data and is
 * in the table for scene events, while Setup is not.
 */
#include "shell/widgets/LoadingScreenPage.h"

#include "platform/core/scene/Object.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&LoadingScreenPage::loadingWheel>("loadingWheel")),
    platform::Operation<&LoadingScreenPage::Clear>("Clear"),
};

} // namespace

const zub::MemberTable LoadingScreenPage::Members{"LoadingScreenPage", &Component::Members, members};

void LoadingScreenPage::Setup(const LoadingScreenPageData& data) {
    loadingWheel->SetActive(data.IsLoading);
}

void LoadingScreenPage::Clear() {
    loadingWheel->SetActive(false);
}

} // namespace quelt
