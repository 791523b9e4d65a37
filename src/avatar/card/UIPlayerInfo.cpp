/*
 * Shows the player's card and holds it open while a new name or picture awaits its answer.
 * RegisterEvent draws it through ShowCard, and events later redraw single parts. Sliding in waits
 * for the picture: its load moves _showInfoStatus from Close to Start_CutIn, and the next Update
 * plays the clip. On the way out the clip comes first, then the closing, and Show runs what was
 * left in actionEnd.
 */
#include "avatar/card/UIPlayerInfo.h"

#include "avatar/UIAvatarSet.h"
#include "avatar/card/InfoAnimControl.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "engine/system/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "events/WorldEvents.h"
#include "farm/FarmInteractService.h"
#include "farm/tools/UIToolsLevel.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerRequests.h"
#include "player/cards/PlayerLikes.h"
#include "player/cards/ProfilePicture.h"
#include "player/progress/ProgressMessages.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/dialog/UIPromptMessage.h"
#include "ui/lists/InfiniteScrollBase.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIGray.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/entities/players/PlayerRide.h"

// The choice of a picture is in ProfilePictures.cpp, another name in NewName.cpp.

COMPONENT(UIPlayerInfo);

namespace {

// A free function can name the type plainly; in the methods below, PlayerProfile means the picture
// of the card.
PlayerProfile& Profile() {
    return PlayerData::Of<PlayerProfile>();
}

}  // namespace

void UIPlayerInfo::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, InfoAnim, ProfileAnim, PlayerName, PlayerLevel, ExpText, PlayerID, likePushTotal,
                DecorativeTotal, ManageTotal, ExpSlider, PlayerProfile, SelectedProfile, CostItemImg,
                ProfileScroll, ScrollItemObj, ChangeBtn, ChangeNameObj, EndInputObj, Description,
                CostItemText, NameInput, avatarBtn, likeBtn, AvatarRedPoint, AchivementRedPoint);
    BIND_HANDLERS(bind, BtnClick_Close, ClosePlayerInfo, CloseProfileUI, BtnClick_CopyID,
                  BtnClick_OpenPorfile, BtnClick_ClosePorfile, BtnClick_ChangePorfile, BtnClick_OpenRank,
                  BtnClick_OpenDecorativeMsg, BtnClick_OpenManageMsg, BtnClick_OpenChangeName,
                  BtnClick_CloseChangeName, BtnClick_EndInputName, BtnClick_SendChangeName, CleanTyped,
                  CleanName, BtnClick_OpenAvatar, BtnClick_OpenLikes, BtnClick_OpenTools,
                  BtnClick_OpenAchievement);
}

void UIPlayerInfo::Init() {
    SetProfileData();
    RedPointInfo::Light(InfoType::Avatar, AvatarRedPoint);
    RedPointInfo::Light(InfoType::Achivement, AchivementRedPoint);
}

void UIPlayerInfo::RegisterEvent() {
    Listen<OnTotalLikePushNumChange, OnLikePushChanged>(&UIPlayerInfo::ShowLikes);
    Listen<OnGetDecorativePoint>(&UIPlayerInfo::ShowDecoration);
    Listen<OnRoleNameChanged>(&UIPlayerInfo::HandleRoleNameChanged);
    Listen<OnExpChanged>(&UIPlayerInfo::ShowExp);
    Listen<OnLevelChanged>(&UIPlayerInfo::HandleLevelChanged);
    Listen(&UIPlayerInfo::HandleProfileAnswered);
    Listen<OnConnectionLost>(&UIPlayerInfo::OnUpdateHasError);  // nobody answers any more
    Listen<RequestGuidePlayer>(&UIPlayerInfo::BtnClick_Close);  // to the maker of better tools
    // Likes that the player gives over this window bring some.
    ZORProtocol::onRefreshPlayerPointEvent().Add(
        {WhileShown(), [this](std::uint32_t, std::uint32_t) { ShowPoints(); }});
    // ShowCard draws at once from what the profile already holds; ShowDecoration runs again when
    // OnGetDecorativePoint comes.
    ZORProtocol::Request_Q_GetDecorativePoint();
    ShowCard();
}

bool UIPlayerInfo::Show(bool show, const Opening& open) {
    // Reset before UIBase::Show, since a loaded picture starts the slide only from Close. Left at
    // End_CutIn from the last time, the card would stay hidden.
    _showInfoStatus = AnimAction::Close;
    InfoAnim->object->SetActive(false);
    const bool result = UIBase::Show(show, open);
    // The signal is emptied before its actions run, so one that leads back into Show can't start
    // them again. It comes after UIBase::Show so that the next window opens once this one has been
    // dealt with; with nothing added, the call does nothing.
    std::exchange(actionEnd, {})();
    return result;
}

void UIPlayerInfo::Update() {
    if (_showInfoStatus == AnimAction::Start_CutIn) {
        InfoAnim->PlayCutIn();
        // Moved on at once, so that the clip starts a single time and not at every update.
        _showInfoStatus = AnimAction::End_CutIn;
    }
    if (ChangeNameObj->IsShownItself()) EndInputObj->SetActive(NameInput->IsTyping());
}

// The card

void UIPlayerInfo::ShowCard() {
    // A wait left from an earlier showing would keep BtnClick_Close from working.
    _change.End();
    ProfileAnim->object->SetActive(false);
    ChangeNameObj->SetActive(false);
    PlayerID->SetText(std::to_string(Profile().PlayerId()));
    PlayerName->SetText(Profile().looks.RoleName);
    ShowExp();
    ShowPicture();
    ShowLikes();
    ShowDecoration();
    ShowPoints();
    // Grey is only the look: BtnClick_OpenAvatar and BtnClick_OpenLikes ask for the same objects
    // again when pressed.
    UIGray::SetUIGray(avatarBtn->object->Get<Image>(), false, !PlayerEntity::mainPlayer());
    UIGray::SetUIGray(likeBtn->object->Get<Image>(), false, !FarmInteractService::instance);
}

void UIPlayerInfo::ShowExp() {
    PlayerLevel->SetText(std::to_string(Profile().data.Level));
    const auto level = GameDataManager::GetData<LevelList>(Profile().data.Level, Key::Row);
    if (!level) return;
    // Where there is no progress to give, the bar is full.
    ExpSlider->SetValueQuietly(Profile().LevelProgress().value_or(1));
    constexpr std::int32_t highest = 1800039;
    // With 30 points and a LevelExp of 120 the text is 30 of 120; with a LevelExp of 0 it is the
    // one for the highest level.
    ExpText->SetText(level->LevelExp > 0 ? StringReader::GetSomeOfAll(Profile().data.Exp, level->LevelExp)
                                         : StringReader::GetString(highest));
}

/// The card slides in with its picture, or without one that there isn't.
void UIPlayerInfo::ShowPicture() {
    // Off until the load has ended, so that the former picture isn't seen in the meantime.
    PlayerProfile->SetOn(false);
    PlayerProfile->Load(AddressOfProfile(Profile().resume.PKeyProfile),
                        {WhileShown(), [this](bool isThere) {
                             PlayerProfile->SetOn(isThere);
                             // Reached whether or not the picture is there, or a failed load would
                             // keep the card hidden. Once the card is in, the state is no longer
                             // Close, and a changed picture doesn't slide it in again.
                             if (_showInfoStatus == AnimAction::Close)
                                 _showInfoStatus = AnimAction::Start_CutIn;
                         }});
}

void UIPlayerInfo::ShowLikes() {
    likePushTotal->SetText(std::to_string(PlayerData::Of<PlayerLikes>().likePush.Total));
}

void UIPlayerInfo::ShowDecoration() {
    DecorativeTotal->SetText(std::to_string(Profile().data.DecorativePoint));
}

void UIPlayerInfo::ShowPoints() {
    ManageTotal->SetText(std::to_string(Profile().data.PlayPoint));
}

/// More pictures may be open to the player.
void UIPlayerInfo::HandleLevelChanged() {
    ShowExp();
    ProfileScroll->Refresh();
    // Only with a picture chosen: with none, UpdateDescription would wipe the current picture that
    // BtnClick_OpenPorfile put there.
    if (_nowSelectProfile.ProfilePKey > 0) UpdateDescription();
}

void UIPlayerInfo::BtnClick_Close() {
    // Starts the clip only; ClosePlayerInfo does the closing. While an answer is awaited the press
    // does nothing.
    if (!_change.IsWaiting()) InfoAnim->PlayCutOut();
}

void UIPlayerInfo::BtnClick_CopyID() {
    Device::SetClipboard(PlayerID->GetText());
}

// What the server says to a new name or picture

void UIPlayerInfo::HandleProfileAnswered(const OnProfileAnswered& answer) {
    // A failure ends the wait for either request. A success is handled here only for a picture; a
    // new name arrives through HandleRoleNameChanged.
    if (answer.Result != Protocol::eErrorId::Success)
        OnUpdateHasError();
    else if (answer.Asked == OnProfileAnswered::What::Picture)
        OnUpdateProfile();
}

void UIPlayerInfo::OnUpdateHasError() {
    PlayerName->SetText(Profile().looks.RoleName);
    _change.End();
}

// Other windows

/// Opens when the card has gone.
void UIPlayerInfo::BtnClick_OpenAvatar() {
    PlayerEntity* player = PlayerEntity::mainPlayer();
    // The wait is checked here as well as in BtnClick_Close: otherwise the action would be added,
    // the card would stay, and the window of looks would open at some later closing.
    if (!player || _change.IsWaiting()) return;
    ZORProtocol::Request_Q_UnRide();
    player->StopMove(true);
    // Added before the card starts to go, so that it is there when Show runs the signal. It
    // captures nothing and so doesn't depend on this window.
    actionEnd.Add(+[] { UIManager::OpenUI<UIAvatarSet>(); });
    BtnClick_Close();
}

void UIPlayerInfo::BtnClick_OpenLikes() {
    if (FarmInteractService::instance) UIManager::OpenUI("UILikePage");
}

void UIPlayerInfo::BtnClick_OpenTools() {
    // Asked for at once, without sending the card away first as BtnClick_OpenAvatar does.
    UIManager::OpenUI<UIToolsLevel>();
}

void UIPlayerInfo::BtnClick_OpenAchievement() {
    UIManager::OpenUI("UIAchievement");
}

void UIPlayerInfo::BtnClick_OpenRank() {
    UIManager::OpenUI("UIRank");
}

void UIPlayerInfo::BtnClick_OpenDecorativeMsg() {
    Log::Info("Ready To Work OpenDecorativeMsg");
}

void UIPlayerInfo::BtnClick_OpenManageMsg() {
    Log::Info("Ready To Work OpenManageMsg");
}
