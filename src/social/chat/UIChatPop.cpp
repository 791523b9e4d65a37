/*
 * Shows either a sticker or a text in the bubble: each method hides the other's element and sizes
 * the layout's cell to its own content.
 */
#include "social/chat/UIChatPop.h"

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "ui/look/IconManager.h"
#include "ui/look/TextUtil.h"

COMPONENT(UIChatPop);

void UIChatPop::Bind(Binder& bind) {
    BIND_FIELDS(bind, TextMsg, RawImageSticker, LayoutGroup);
}

void UIChatPop::ShowSticker(std::int32_t stickerId) {
    TextMsg->object->SetActive(false);
    RawImageSticker->object->SetActive(true);
    LayoutGroup->SetCell(StickerSize);
    const auto sticker = GameDataManager::GetData<ChatStickerList>(stickerId, Key::Any);
    // An id without a row gives an empty icon name instead of reading through null.
    IconManager::GetRawImageIcon(RawImageSticker, sticker ? sticker->ItemIcon._String() : "");
}

void UIChatPop::ShowMsg(const std::string& msg) {
    RawImageSticker->object->SetActive(false);
    TextMsg->object->SetActive(true);
    // Measured without a limit of width, to see whether the text fits on one line; a width of
    // exactly `MaxTextWidth` is already split.
    const float width = TextMsg->PreferredSizeOf(msg).x;
    if (width < MaxTextWidth) {
        TextMsg->SetText(msg);
        return LayoutGroup->SetCell({std::max(MinTextWidth, width), leastHeight});
    }
    const TextUtil::Lines lines = TextUtil::SplitText(msg, MaxTextWidth, *TextMsg);
    TextMsg->SetText(lines.text);
    // The cell takes the measured width of the split text, which may be less than the maximum, and
    // a height by lines: three make 3 * `LineHeight`.
    LayoutGroup->SetCell(
        {TextMsg->PreferredSizeOf(lines.text, MaxTextWidth).x, LineHeight * static_cast<float>(lines.count)});
}
