/*
 * Shows plain messages, stickers, system news and new VIP levels. A talk item serves for both text
 * and sticker: ShowLine settles which, and the tapped area, the height and the copied text follow
 * from that until another line comes. System and VIP lines fill only some of the common parts.
 */
#include "social/chat/items/UIChatTalkItems.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/SystemRows.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "social/chat/window/UIChat.h"
#include "ui/look/IconManager.h"

COMPONENT(UIChatItemMeTalk);
COMPONENT(UIChatItemOtherTalk);
COMPONENT(UIChatItemSystemTalk);
COMPONENT(UIChatItemVipInform);

// Texts and stickers

void UIChatItemMeTalk::Bind(Binder& bind) {
    UIChatItem::Bind(bind);
    BIND_FIELDS(bind, RawImageSticker, TalkImage);
}

void UIChatItemMeTalk::ShowLine() {
    SetPlayerNameAndIcon();
    SetMsgAndSticker(data->msgType == ChatMsgType::Sticker, data->msg, data->intValue1);
}

void UIChatItemMeTalk::SetMsgAndSticker(bool sticker, const std::string& msg, std::int32_t stickerId) {
    isSticker = sticker;
    TalkImage->SetActive(!sticker);
    RawImageSticker->object->Parent()->SetActive(sticker);
    // Only text is wrapped and measured; a sticker's line has a fixed height instead.
    if (!sticker) return ShowWrapped(msg);
    const auto row = GameDataManager::GetData<ChatStickerList>(stickerId, Key::Any, false);
    IconManager::GetRawImageIcon(RawImageSticker, row ? row->ItemIcon._String() : "");
}

UIRect& UIChatItemMeTalk::Bubble() const {
    return isSticker ? *RawImageSticker->object->Parent()->Rect() : UIChatItem::Bubble();
}

float UIChatItemMeTalk::GetHeight() const {
    return isSticker ? StickerStateHeight : UIChatItem::GetHeight();
}

std::string UIChatItemMeTalk::GetCopyMsg() const {
    // A sticker is copied as its number: 12 gives the text 12.
    return isSticker ? std::to_string(data->intValue1) : data->msg;
}

void UIChatItemOtherTalk::BtnClick_Translate() {
    UIChat::instance()->TranslateItem(data->dataID);
}

// News

void UIChatItemSystemTalk::ShowLine() {
    // The sender's level and picture are 0 here, and SetPlayerNameAndIcon turns the latter into
    // picture 1.
    SetPlayerNameAndIcon("系统消息通知", 0, data->data().nThatTime, 0, 0);
    ShowWrapped(data->msg);
}

void UIChatItemVipInform::ShowLine() {
    TxtPlayerName->SetText(data->data().strRoleName);
    TxtVipLv->SetText(StringReader::GetVipLevel(data->data().nVIPLevel));
}
