#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Component.h"
#include "engine/math/Vector.h"

class GridLayout;
class Picture;
class Text;

/// A speech bubble with one text or one sticker, as large as that needs.
class UIChatPop : public Component {
public:
    void ShowSticker(std::int32_t stickerId);
    void ShowMsg(const std::string& msg);

    void Bind(Binder& bind) override;

private:
    static constexpr float MaxTextWidth = 314, MinTextWidth = 50, leastHeight = 40, LineHeight = 27;
    static constexpr Vector2 StickerSize{108, 108};

    Ref<Text> TextMsg;
    Ref<Picture> RawImageSticker;
    Ref<GridLayout> LayoutGroup;  // its one cell makes the size
};
