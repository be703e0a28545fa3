/*
 * Fades through a list of hints in random order for as long as the list is not empty. Rotate runs
 * as a routine from the start of the component and asks Draw for each next index. One round takes
 * about 9 seconds: 0.5 to fade out, 0.5 to fade in and 8 to read.
 */
#include "shell/popups/HintRotation.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/TextMesh.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

constexpr double fadeSeconds = 0.5;
constexpr double readingSeconds = 8;

const zub::Member members[] = {
    Field<&HintRotation::hints>("hints"),
    Required(Field<&HintRotation::text>("text")),
    Required(Field<&HintRotation::cg>("cg")),
};

platform::Tween fade(platform::CanvasGroup& group, float alpha) {
    using platform::CanvasGroup;
    return platform::Animate(platform::Change(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha),
                             fadeSeconds);
}

} // namespace

const zub::MemberTable HintRotation::Members{"HintRotation", &Component::Members, members};

// Draws again until the index differs from the last. A single hint would repeat 0 for ever, hence
// the break. The list must not be empty, which Rotate checks first.
int HintRotation::Draw(int last) const {
    const int count = static_cast<int>(hints.size());
    int drawn = last;
    while (drawn == last) {
        drawn = platform::Random::Range(0, count);
        if (count == 1) break;
    }
    return drawn;
}

zub::Routine HintRotation::Rotate() {
    // No index equals -1, so the first draw may be any hint.
    int shown = -1;
    while (!hints.empty()) {
        shown = Draw(shown);
        const platform::Tween out = fade(*cg, 0);
        co_await out;
        // The text changes only after the fade to 0 has ended, so the swap is not seen.
        text->SetText(hints[static_cast<std::size_t>(shown)]);
        const platform::Tween in = fade(*cg, 1);
        co_await in;
        co_await zub::Seconds(readingSeconds);
    }
}

} // namespace quelt
