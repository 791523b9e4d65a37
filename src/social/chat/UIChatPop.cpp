#include "social/chat/UIChatPop.h"

#include <algorithm>

#include "data/GameDataManager.h"
#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "engine/ui/layout/GridLayout.h"
#include "ui/look/IconManager.h"
#include "ui/look/TextUtil.h"
#include "world/labels/CoversNames.h"

COMPONENT(UIChatPop);

void UIChatPop::Bind(Binder& bind) {
    BIND_FIELDS(bind, TextMsg, RawImageSticker, LayoutGroup, tail);
}

/// It steps aside where a panel would cover it. The tail stays over the speaker, as far as it reaches.
void UIChatPop::LateUpdate() {
    constexpr float corner = 32;
    UIRect& bubble = *object->Rect();
    Rect place = bubble.ScreenRect();
    if (place.width <= 0) return;
    const float pixel = bubble.Size().x / place.width;
    place.x -= bubble.AnchoredPosition().x / pixel;
    const float aside = CoversNames::WayAside(place) * pixel;
    bubble.SetAnchoredPosition({aside, bubble.AnchoredPosition().y});
    const float reach = std::max(bubble.Size().x / 2 - corner, 0.0f);
    tail->SetAnchoredPosition({std::clamp(-aside, -reach, reach), tail->AnchoredPosition().y});
}

void UIChatPop::ShowSticker(std::int32_t stickerId) {
    TextMsg->object->SetActive(false);
    RawImageSticker->object->SetActive(true);
    LayoutGroup->SetCell(StickerSize);
    const auto sticker = GameDataManager::GetData<ChatStickerList>(stickerId, Key::Any);
    IconManager::GetRawImageIcon(RawImageSticker, sticker ? sticker->ItemIcon._String() : "");
}

void UIChatPop::ShowMsg(const std::string& msg) {
    RawImageSticker->object->SetActive(false);
    TextMsg->object->SetActive(true);
    const float width = TextMsg->PreferredSizeOf(msg).x;
    if (width < MaxTextWidth) {
        TextMsg->SetText(msg);
        return LayoutGroup->SetCell({std::max(MinTextWidth, width), leastHeight});
    }
    const TextUtil::Lines lines = TextUtil::SplitText(msg, MaxTextWidth, *TextMsg);
    TextMsg->SetText(lines.text);
    LayoutGroup->SetCell(
        {TextMsg->PreferredSizeOf(lines.text, MaxTextWidth).x, LineHeight * static_cast<float>(lines.count)});
}
