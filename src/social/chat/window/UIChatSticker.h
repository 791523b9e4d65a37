#pragma once

#include <map>
#include <vector>

#include "data/rows/SystemRows.h"
#include "engine/core/Binder.h"
#include "ui/look/CloneList.h"

class Picture;
class Text;
class Toggle;

/// One sticker. Some are only for players of a VIP level.
class UIChatStickerItem : public Component {
public:
    void SetInfo(const ChatStickerList& row);
    void Bind(Binder& bind) override;

private:
    void BtnClick_Select();

    Ref<Picture> ImgSticker;
    Ref<Text> TxtVipUnlock;
    Ref<Object> GoVipUnlock;
    std::int32_t _sticker = 0;
    bool isLock = false;
};

/// The stickers, a tab for each group of them.
class UIChatSticker : public Component {
public:
    /// `send` gets the chosen sticker's id.
    void Init(Callback<void(std::int32_t)> send);
    /// It always opens with the first group.
    void SetActive(bool active);
    void Select(std::int32_t sticker);

    void Bind(Binder& bind) override;

private:
    struct Group {
        std::int32_t number;
        std::vector<ChatStickerList> stickers;
        Ref<Toggle> tab{};
    };
    void SetItemList(const Group& group);

    CloneList<UIChatStickerItem> ItemPrototype;
    Ref<Toggle> FirstToggle;  // the first tab, of which the others are copies
    Callback<void(std::int32_t)> SendMsgDelegate;
    std::vector<Group> groupStickersDic;
};
