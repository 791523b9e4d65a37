#include "guild/help/UIConfirmList.h"

#include <algorithm>
#include <span>
#include <utility>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/FlyToRequests.h"
#include "events/GuildEvents.h"
#include "events/SocialEvents.h"
#include "player/PlayerData.h"
#include "player/cards/MeishiManager.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/ProfilePicture.h"
#include "player/guild/GuildData.h"
#include "player/guild/GuildHelp.h"
#include "player/guild/GuildRequests.h"
#include "player/guild/GuildShareRequests.h"
#include "player/items/ItemRoom.h"
#include "session/clock/Countdown.h"
#include "ui/look/IconManager.h"

COMPONENT(UIConfirmListItem);
COMPONENT(UIConfirmList);

static const GuildHelpItemData* OwnRequest() {
    return PlayerData::Of<GuildHelp>().SelfGuildHelpData();
}

// A giver

void UIConfirmListItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, TxtPlayerName, TxtDonateCount, TxtPlayerLv, ImgPlayerIcon, GoTakeMask);
}

void UIConfirmListItem::SetInfo(const UIConfirmListData& data) {
    constexpr std::int32_t gave = 1811346;
    TxtDonateCount->SetText(StringReader::GetString(gave, data.donateCount));
    TxtPlayerName->SetText(data.playerName);
    IconManager::GetRawImageIcon(ImgPlayerIcon, data.playerProfileKey);
    TxtPlayerLv->SetText(std::to_string(data.playerLv));
    GoTakeMask->SetActive(data.take);
}

// The window

void UIConfirmList::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, ImgItemIcon, Slider, TxtProgress, TxtEndTime, Scroll, RTItemPrototype, GoEmpty, BtnGet);
    BIND_HANDLERS(bind, BtnClick_Get, BtnClick_Close);
}

void UIConfirmList::Init() {
    Scroll.SetUp(this, RTItemPrototype, &UIConfirmList::Delegate_OnItemUpdated);
}

void UIConfirmList::RegisterEvent() {
    Listen<OnFinishBaseGuildMember>(&UIConfirmList::Event_OnFinishBaseGuildMember);
    Listen<OnUpdateUIGuildMember>(&UIConfirmList::Event_OnUpdateUIGuildMember);
    Listen(&UIConfirmList::Event_OnHelpDataUpdate);
    Listen<OnTakeHelpItem>(&UIConfirmList::Event_OnTakeHelpItem);
    Listen<OnGetMeishi>(&UIConfirmList::Event_OnGetMeishi);
    Listen<OnGuildGone>(&UIConfirmList::BtnClick_Close);
    _givers.clear();
    requestGuildPlayerIDs.clear();
    _donateDataList.clear();
    _helpId = 0;
    _taking = {};
    SetInfo();
}

void UIConfirmList::SetInfo() {
    const GuildHelpItemData* help = OwnRequest();
    if (!help) return SetAllTake();
    _helpId = help->helpId;
    SetTitleInfo(*help);
    SetList(*help);
    BtnGet->SetUsable(help->CanTake());
}

/// The request is over: all that came has been taken.
void UIConfirmList::SetAllTake() {
    for (UIConfirmListData& data : _donateDataList)
        data.take = true;
    Scroll.Change(_donateDataList);
    BtnGet->SetUsable(false);
}

void UIConfirmList::SetTitleInfo(const GuildHelpItemData& help) {
    const std::int32_t given = help.donateCount, asked = help.data.ItemCount;
    TxtProgress->SetText(fmt::format("{}/{}", given, asked));
    Slider->SetValueQuietly(asked == 0 ? 0 : static_cast<float>(given) / static_cast<float>(asked));
    Countdown::Show(TxtEndTime, help.data.EndTime);
    if (const auto row = GameDataManager::GetData<Itemlist>(help.data.ItemPKey, Key::Full))
        IconManager::GetRawImageIcon(ImgItemIcon, row->ItemIcon._String());
}

// Who gave

void UIConfirmList::SetList(const GuildHelpItemData& help) {
    ProcessHelpData(help);
    GoEmpty->SetActive(_donateDataList.empty());
    Scroll.Show(_donateDataList);
}

/// What was taken, and what wasn't yet, are rows of their own.
void UIConfirmList::ProcessHelpData(const GuildHelpItemData& help) {
    _donateDataList.clear();
    const std::size_t membersAsked = requestGuildPlayerIDs.size();
    const auto& places = help.data.DonateList;
    for (const auto& giver :
         std::span(places).first(std::min<std::size_t>(help.data.DonateListCount, places.size()))) {
        if (giver.TakeCount > 0) AddDonateData(giver.DonateMemberId, giver.TakeCount, true);
        if (giver.DonateCount > giver.TakeCount)
            AddDonateData(giver.DonateMemberId, giver.DonateCount - giver.TakeCount, false);
    }
    if (requestGuildPlayerIDs.size() > membersAsked) ZORProtocol::Request_Q_GetMemberList();
    if (!requestPlayerIDs.empty())
        SendServerToGetGeneric(eMeishiGenericType::GetMeishi, std::exchange(requestPlayerIDs, {}));
}

/// What was known of a giver stays: cards are kept for minutes only.
void UIConfirmList::AddDonateData(std::uint32_t player, std::int32_t count, bool isTaken) {
    const auto [place, isNew] = _givers.try_emplace(player);
    UIConfirmListData& data = place->second;
    data.take = isTaken;
    data.donateCount = count;
    const GuildMember* member = PlayerData::Of<GuildData>().GetGuildMemberByPID(player);
    if (member && !member->RoleName.empty()) {
        data.playerName = member->RoleName;
        data.playerProfileKey = member->PKeyProfile;
        data.playerLv = member->PlayerLevel;
    } else if (const auto card = MeishiManager::Instance().GetMeishiInCache(player);
               card.PlayerId == player) {
        data.playerName = card.RoleName;
        data.playerProfileKey = AddressOfProfile(card.PKeyProfile);
        data.playerLv = card.PlayerLevel;
    }
    if (data.playerName.empty() && isNew)
        (member ? requestGuildPlayerIDs : requestPlayerIDs).push_back(player);
    _donateDataList.push_back(data);
}

void UIConfirmList::Event_OnFinishBaseGuildMember() {
    if (!requestGuildPlayerIDs.empty())
        SendServerToGetGeneric(eMeishiGenericType::GuildMember, std::exchange(requestGuildPlayerIDs, {}));
}

// Taking

void UIConfirmList::BtnClick_Get() {
    const GuildHelpItemData* help = OwnRequest();
    if (!help || !help->CanTake()) return;
    const auto item = static_cast<std::int32_t>(help->data.ItemPKey);
    const std::int32_t count = help->donateCount - help->takeCount;
    if (!ItemRoom::CheckStorageSizeEnought(item, count, true)) return;
    _taking = {item, count};
    ZORProtocol::Request_Q_TakeHelpItem(help->helpId);
}

void UIConfirmList::Event_OnTakeHelpItem() {
    const auto [item, count] = std::exchange(_taking, {});
    if (item != 0) {
        RequestFlyObjectByRewards things;
        things.Rewards = {{eRewardType::Item, item, count}};
        things.FlyObjPositionType = eFlyObjPositionType::UIObj;
        things.FromPositions = {BtnGet->object->transform.Position()};
        ZOREvent::Raise(things);
    }
    SetInfo();
}

void UIConfirmList::Event_OnHelpDataUpdate(const OnHelpDataUpdate& update) {
    if (_helpId != 0 && update.helpID == _helpId) SetInfo();
}
