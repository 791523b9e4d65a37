/*
 * Shows chat lines that share a place, ask for help with an order or ask the guild for goods.
 * ShowLine clears what the reused item had from its last line; Refresh then switches on the part
 * for the message type and fills it with current numbers, often many times for one line. Others'
 * lines add buttons that depend on those numbers. A gift is requested from the button, and an
 * event later makes the rewards fly from the item's picture.
 */
#include "social/chat/items/UIChatHelpItems.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/guild/GuildShareRequests.h"
#include "player/items/PlayerStorage.h"
#include "social/chat/window/UIChat.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/look/IconManager.h"

COMPONENT(UIChatItemMeHelp);
COMPONENT(UIChatItemOtherHelp);

static void ShowProgress(Slider& bar, Text& text, std::int32_t done, std::int32_t needed) {
    text.SetText(fmt::format("{}/{}", done, needed));
    // 3 of 12 gives 0.25; a need of 0 or less gives an empty bar in place of a division by zero.
    bar.SetValueQuietly(needed <= 0 ? 0 : static_cast<float>(done) / static_cast<float>(needed));
}

void UIChatItemMeHelp::Bind(Binder& bind) {
    UIChatItem::Bind(bind);
    BIND_FIELDS(bind, GoCrop, Go_, GoCoordinate, ImgItem, TxtHave, Slider1, TxtProgress1, RTransSelectFrame,
                Slider2, TxtProgress2, TxtPointName, TxtPointLocation);
}

void UIChatItemMeHelp::ShowLine() {
    SetPlayerNameAndIcon();
    TextMsg->SetText(data->msg);
    // SetCrops takes an empty helpData as the sign of a new line and loads the picture only then.
    // A copy left from the last line would keep the old picture and could show the old numbers.
    helpData.reset();
    IconManager::GetRawImageIcon(ImgItem, "");
    for (Text* text : {TxtHave.Get(), TxtProgress1.Get()})
        text->SetText("");
    Slider1->SetValueQuietly(0);
    showJumpTip = data->msgType == ChatMsgType::Coordinate;
}

void UIChatItemMeHelp::Refresh() {
    using enum ChatMsgType;
    RTransSelectFrame->SetActive(data->select);
    GoCoordinate->SetActive(data->msgType == Coordinate);
    Go_->SetActive(data->msgType == Help_);
    GoCrop->SetActive(data->msgType == Help_Crops);
    if (data->msgType == Coordinate) SetCoordinate();
    if (data->msgType == Help_) Set_();
    if (data->msgType == Help_Crops) SetCrops();
}

void UIChatItemMeHelp::SetCoordinate() {
    constexpr std::int32_t iAmHere = 1811299;
    TextMsg->SetText(StringReader::GetString(iAmHere));
    TxtPointName->SetText(data->stringValue1);
    // Places count from 0 in the data and from 1 on screen: (11, 24) reads X:12,Y:25.
    TxtPointLocation->SetText(
        fmt::format("#{} X:{},Y:{}", data->intValue1, data->vec2Value.x + 1, data->vec2Value.y + 1));
}

void UIChatItemMeHelp::Set_() {
    ShowProgress(*Slider2, *TxtProgress2, data->intValue3, data->intValue4);
}

std::int32_t UIChatItemMeHelp::SetCrops() {
    constexpr std::int32_t askedFor = 1810840, owned = 1810841;
    TextMsg->SetText(StringReader::GetString(askedFor));
    const bool isFirst = !helpData;
    // When the guild no longer has the request, the copy from an earlier look stays and is shown.
    // With no copy there is nothing to fill, and the result is 0.
    if (const auto* help =
            PlayerData::Of<GuildHelp>().GetHelpData(static_cast<std::uint32_t>(data->intValue1)))
        helpData = *help;
    if (!helpData) return 0;

    const auto item = static_cast<std::int32_t>(helpData->data.ItemPKey);
    const std::int32_t have = PlayerData::Of<PlayerItems>().GetSingleStorageItem(item).Num;
    TxtHave->SetText(StringReader::GetString(owned, have));
    ShowProgress(*Slider1, *TxtProgress1, helpData->donateCount, helpData->data.ItemCount);
    if (!isFirst) return have;
    if (const auto row = GameDataManager::GetData<Itemlist>(item, Key::Full))
        IconManager::GetRawImageIcon(ImgItem, row->ItemIcon._String());
    return have;
}

// Others

void UIChatItemOtherHelp::Bind(Binder& bind) {
    UIChatItemMeHelp::Bind(bind);
    BIND_FIELDS(bind, BtnHelp1, BtnHelp2);
    BIND_HANDLERS(bind, BtnClick_Help1, BtnClick_Help2);
}

void UIChatItemOtherHelp::Set_() {
    UIChatItemMeHelp::Set_();
    BtnHelp2->SetUsable(data->intValue3 < data->intValue4);
}

std::int32_t UIChatItemOtherHelp::SetCrops() {
    const std::int32_t have = UIChatItemMeHelp::SetCrops();
    // The base gives 0 when there is no helpData, so have > 0 also guards the access behind it.
    BtnHelp1->SetUsable(have > 0 && helpData->donateCount < helpData->data.ItemCount);
    return have;
}

void UIChatItemOtherHelp::BtnClick_Help1() {
    constexpr std::int32_t notNeeded = 1900167;
    auto& all = PlayerData::Of<GuildHelp>();
    if (!helpData || !all.requestDonateHelpFinish()) return;
    if (!data->CheckItemDataValid()) return UIPromptMessage::CenterMsg(notNeeded);
    // Event_OnDonateGuildHelp compares with this ID, so it is set before the request goes out.
    all.requestDonateHelpID = helpData->helpId;
    ZORProtocol::Request_Q_DonateHelp(helpData->helpId);
}

void UIChatItemOtherHelp::BtnClick_Help2() {
    ++data->intValue3;
    UIChat::instance()->UpdateItem(data->dataID);
}

void UIChatItemOtherHelp::Listen() {
    // The registration hangs on this object and not on the item, so OnRecycle can end it while the
    // item lives on in the pool.
    _inList.emplace();
    ZOREvent::Register<OnDonateGuildHelp>(
        &*_inList, [this](const OnDonateGuildHelp& eventData) { Event_OnDonateGuildHelp(eventData); });
}

void UIChatItemOtherHelp::OnRecycle() {
    _inList.reset();
    UIChatItemMeHelp::OnRecycle();
}

void UIChatItemOtherHelp::Event_OnDonateGuildHelp(const OnDonateGuildHelp& eventData) {
    // Several items may hear the same event; only one that shows the request asked for last goes
    // on.
    if (!helpData || helpData->helpId != PlayerData::Of<GuildHelp>().requestDonateHelpID) return;
    using enum eRewardType;
    RequestFlyObjectByRewards gains;
    gains.Rewards = {
        {Item, Reward::ROLEEXP_ITEM_PKEY, static_cast<std::int32_t>(eventData.GetExp)},
        {Item, Reward::COIN_ITEM_PKEY, static_cast<std::int32_t>(eventData.GetCoin)},
        {Item, Reward::CHAMBER_COMMERCE_FUNDS_ITEM_PKEY, static_cast<std::int32_t>(eventData.GetGuildCoin)},
        {Item, Reward::CHAMBER_COMMERCE_CONTRIBUTION_ITEM_PKEY, eventData.GetGuildContribution}};
    gains.FlyObjPositionType = eFlyObjPositionType::UIObj;
    // One start for each of the four rewards, all at the item's picture.
    gains.FromPositions.assign(gains.Rewards.size(), ImgItem->object->transform.Position());
    ZOREvent::Raise(gains);
}
