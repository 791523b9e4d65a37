/*
 * Fills the parts that chat lines have in common and ties an item to the list that borrows it. The
 * list gives an ID, SetInfo fetches the line from the window, lets the subclass show it and lays
 * it out, and only then does GetHeight fit the line. Taps go on to the window's page box with the
 * rectangle that was tapped. Apart from OnRecycle, the methods that use the window need it to
 * exist.
 */
#include "social/chat/items/UIChatItem.h"

#include <fmt/format.h>

#include "data/StringReader.h"
#include "engine/system/Device.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "player/cards/ProfilePicture.h"
#include "protocol/Constant.h"
#include "session/TimeComponent.h"
#include "social/chat/window/UIChat.h"
#include "social/chat/window/UIChatPageBox.h"
#include "ui/look/IconManager.h"
#include "ui/look/TextUtil.h"

void UIChatItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, itemType, textWidth, TxtPlayerName, ImgVip, TxtVipLv, TxtTime, ImgPlayerIcon,
                TxtPlayerLv, TextMsg, TalkRectTrans);
    BIND_HANDLERS(bind, BtnClick_SelectItem, BtnClick_SelectPlayerIcon);
}

// In the list

void UIChatItem::SetParent(Object& place) {
    object->SetParent(&place);
    object->SetActive(true);
}

void UIChatItem::SetInfo(int dataID) {
    const Line line = UIChat::instance()->GetChatItemData(dataID);
    // A line that the window doesn't hold leaves the item as it was.
    if (!line) return;
    // exchange gives the line from before, so ShowLine runs only when the line changes, and
    // Refresh at each call.
    const bool isAnother = std::exchange(data, line) != line;
    if (isAnother) ShowLine();
    Refresh();
    Interface::LayoutNow(*TalkRectTrans->object);
}

float UIChatItem::GetHeight() const {
    return TalkRectTrans->Size().y;
}

void UIChatItem::OnRecycle() {
    object->SetActive(false);
    if (const UIChat* window = UIChat::instance()) object->SetParent(window->object);
}

// Who, and when

void UIChatItem::SetPlayerNameAndIcon() {
    const ChatItemData::ChatInfo& sender = data->data();
    SetPlayerNameAndIcon(sender.strRoleName, sender.nVIPLevel, sender.nThatTime, sender.nLevel,
                         sender.PKeyProfile);
}

void UIChatItem::SetPlayerNameAndIcon(const std::string& name, std::uint32_t vipLv, std::uint64_t timeStamp,
                                      std::uint32_t lv, std::int32_t playerIcon) {
    constexpr std::int32_t firstPicture = 1;
    TxtPlayerName->SetText(name);
    ImgVip->SetActive(vipLv >= Protocol::Constant::ShowVipLeastLevel);
    TxtVipLv->SetText(StringReader::GetVipLevel(vipLv));

    // Shifts the server's stamp by the difference between the clocks, in milliseconds: with UTC
    // time 5000 ahead of server time, a stamp of 60000 becomes 65000, thus 65 seconds.
    const auto ahead =
        static_cast<std::int64_t>(TimeComponent::GetUTCTime() - TimeComponent::GetServerTime());
    const std::tm time = Device::LocalTime((static_cast<std::int64_t>(timeStamp) + ahead) / 1000);
    TxtTime->SetText(fmt::format("{:04}/{:02}/{:02} {:02}:{:02}", time.tm_year + 1900, time.tm_mon + 1,
                                 time.tm_mday, time.tm_hour, time.tm_min));
    // A picture of 0 falls back to picture 1.
    IconManager::GetRawImageIcon(ImgPlayerIcon, ProfileIconOf(playerIcon == 0 ? firstPicture : playerIcon));
    TxtPlayerLv->SetText(std::to_string(lv));
}

void UIChatItem::ShowWrapped(const std::string& msg) {
    const std::string text = TextUtil::SplitText(msg, textWidth, *TextMsg).text;
    TextMsg->SetText(text);
    // The text's box is sized anew for each message, or it would keep the size of the last one.
    TextMsg->object->Rect()->SetSize(TextMsg->PreferredSizeOf(text, textWidth));
}

// Taps

UIRect& UIChatItem::Bubble() const {
    return *TextMsg->object->Parent()->Rect();
}

void UIChatItem::BtnClick_SelectItem() {
    UIChat::instance()->ChatPage->BtnClick_SelectItem(*this, Bubble());
}
void UIChatItem::BtnClick_SelectPlayerIcon() {
    UIChat::instance()->ChatPage->BtnClick_SelectPlayerIcon(*this, *ImgPlayerIcon->object->Rect());
}
