/*
 * Shows or hides a button's badge and writes its number.
 */
#include "ui/badges/UIRedPointCount.h"

#include <utility>

#include "engine/ui/graphics/Text.h"

COMPONENT(UIRedPointCount);

void UIRedPointCount::Bind(Binder& bind) {
    BIND_FIELDS(bind, RedPointObj, RedPointCount);
}

void UIRedPointCount::ShowRedPoint(bool isShow, std::string showCountText) {
    RedPointObj->SetActive(isShow);
    // The number's field may be unbound; a hidden badge keeps its old text.
    if (isShow && RedPointCount) RedPointCount->SetText(std::move(showCountText));
}

void UIRedPointCount::ShowResults(RedPointResults results) {
    // A count of 3 gives "3"; 0 or less gives no text.
    const std::int32_t count = results[RedPointSlot::Count];
    ShowRedPoint(results[RedPointSlot::Shown] != 0, count > 0 ? std::to_string(count) : "");
}
