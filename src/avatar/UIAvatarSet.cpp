#include "avatar/UIAvatarSet.h"

#include <algorithm>
#include <limits>

#include "avatar/PlayerClothes.h"
#include "avatar/UIAvatarSetItems.h"
#include "avatar/UIAvatarSetTouch.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/math/Blend.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "events/QuestEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/partners/PlayerPartners.h"
#include "render/GraphicsPreference.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/badges/RedPointKinds.h"
#include "ui/widgets/UIConsumeItem.h"
#include "world/control/UIBasicControlCamera.h"
#include "world/entities/players/PlayerEntity.h"
#include "world/labels/UICharShowInfo.h"

COMPONENT(UIAvatarSet);

void UIAvatarSet::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, touch, area, playerNameObj, playerNameText, playerNameConfirm, playButton, playText,
                textHint, resetButton, sexButton, styleText, styleToggle, styleModify, styleColorType,
                styleTextID, styleShow, faceText, faceToggle, faceColorType, faceTextID, faceShowToggle,
                faceShow, itemIcon, cameraToggle);
    BIND_FIELDS(bind, BodyRedPoint, HairRedPoint, HatRedPoint, MaskRedPoint, BackRedPoint, WaistRedPoint,
                itemStyleScroll, itemCharacterScroll, itemFaceScroll, itemPresetScroll, itemColorScroll,
                itemStyleRect, itemCharacterRect, itemFaceRect, itemPresetRect, itemColorRect);
    BIND_HANDLERS(bind, BtnClick_Play, BtnClick_Reset, BtnClick_Back, BtnClick_Sex, BtnClick_ToFace,
                  BtnClick_NameConfirm, ShowPage, ShowFacePanel, ToggleCamera, OnNameChanged);
}

std::vector<UIAvatarSet::Cloth> UIAvatarSet::Wardrobe() {
    const auto& clothes = PlayerData::Of<PlayerClothes>();
    const auto& rents = PlayerData::Of<PlayerPartners>();
    std::vector<Cloth> all;
    GameDataManager::LoopTable<AvatarList>([&](const AvatarList& row) {
        if (row.BuyParam == 0 && !clothes.MayWear(row.Pkey)) return;
        const auto rentEnd = rents.HaveRentData(Protocol::eRentType::Wardrobe, row.Pkey);
        all.push_back({row, static_cast<std::int64_t>(rentEnd / 1000)});
    });
    const auto place = [&](const Cloth& cloth) {
        const AvatarList& row = cloth.avatarList;
        const bool isLast = row.AvatarSort == 0 || clothes.MayWear(row.Pkey);
        return isLast ? std::pair(std::numeric_limits<std::int32_t>::max(), row.Pkey)
                      : std::pair(row.AvatarSort, 0);
    };
    std::ranges::stable_sort(all, {}, place);
    return all;
}

void UIAvatarSet::Init() {
    constexpr std::int32_t priceOfChange = 2000035;
    const std::int32_t item = GameDataManager::GetVariableInteger(priceOfChange, 0);
    if (GameDataManager::GetData<Itemlist>(item, Key::Full, false))
        costItem = {item, 1};
    else
        Log::Error("變更外觀消耗道具設定錯誤：{}", item);

    itemStyleScroll.SetUp(this, itemStyleRect, &UIAvatarSet::OnItemStyleScrollChanged);
    itemCharacterScroll.SetUp(this, itemCharacterRect, &UIAvatarSet::OnItemCharacterScrollChanged);
    itemFaceScroll.SetUp(this, itemFaceRect, &UIAvatarSet::OnItemFaceScrollChanged);
    itemPresetScroll.SetUp(this, itemPresetRect, &UIAvatarSet::OnItemPresetScrollChanged);
    itemColorScroll.SetUp(this, itemColorRect, &UIAvatarSet::OnItemColorScrollChanged);
}

void UIAvatarSet::RegisterEvent() {
    Listen(&UIAvatarSet::HandleWardrobeChanged);
    Listen(&UIAvatarSet::HandleStorageItemModified);
}

bool UIAvatarSet::Show(bool show, const Opening& open) {
    if (show == isShow()) return show;
    if (show && !open)
        return UIBase::Show(true, [](UIBase& window) { static_cast<UIAvatarSet&>(window).Open(); });
    UIBase::Show(show, open);
    if (!show) Leave();
    return show;
}

void UIAvatarSet::Open() {
    UIManager::CloseUI(UIManager::HashOf("UIInteract"));  // one below the player's card has hidden the player
    if (!PlayerEntity::mainPlayer()) return Close();
    Open(PlayerEntity::mainPlayer(), Wardrobe());
}

void UIAvatarSet::Open(Ref<PlayerEntity> character, std::vector<Cloth> clothes, std::int32_t action) {
    if (!character) return Close();
    styleArray = std::move(clothes);
    playAction = action;
    GraphicsPreference::AdjustSkinnedBones(false);  // the face is seen from close up
    character->ShowOwnHUD(false);
    UICharShowInfo::Instance()->SetIsEnable(false);  // nor do the names of others lie over its face
    SetPlayer(character);
    ListenToBadges();
    if (IsCreating()) return;
    ZOREvent::Raise(OnInteractiveStarted{});  // the marks of villagers behind the player go, too
    _isDressing = true;
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) camera->KeepInSight(player);
    // Colours are told by day.
    TimeComponent::_Timeline = true;
    TimeComponent::_TimelineMonent = static_cast<std::int32_t>(SceneStatus::Time::Day);
    TimeComponent::_TimelineSeason = TimeComponent::CurrentSeason();
}

/// Nobody but a new player's character is without an id.
bool UIAvatarSet::IsCreating() const {
    return player && player->entityID == 0;
}

/// A new player has no looks yet: those that they begin with are what changes are told by.
static void BeginWithLooksOf(const PlayerEntity& player) {
    PlayerData::Of<PlayerProfile>().looks.Avatar = player.looks.Avatar;
}

void UIAvatarSet::SetPlayer(PlayerEntity* character) {
    player = character;
    const bool isNew = IsCreating();
    if (isNew) BeginWithLooksOf(*player);  // the face may take a moment
    playerNameObj->SetActive(isNew);
    resetButton->SetActive(!isNew);
    playButton->SetUsable(true);
    constexpr std::int32_t freeLevels = 28, isFree = 1061005, isPaid = 1061505;
    playText->SetText(StringReader::GetString(isNew ? 1810004 : 1800029));
    textHint->SetText(isNew ? StringReader::GetString(1810005)
                            : StringReader::GetString(CheckLevel() ? isFree : isPaid,
                                                      GameDataManager::GetVariableInteger(freeLevels, 0)));
    ShowPages();
    if (const auto sex = static_cast<std::int32_t>(player->looks.Gender); sex == 1 || sex == 2)
        filterSex = sex;

    PlayerPartEntity& face = *player->partLooks()[static_cast<std::size_t>(eAvatarType::Face)];
    face.actionLoad.Add({WhileShown(), [this](ObjectEntity&) { OnLoadFace(); }});
    player->RestoreFace();
    if (face.isLoaded()) face.actionLoad(face);

    touch->objEntity = player;
    touch->object->SetActive(true);
    FindCameraPlaces();
    _cameraZoom = 0;
    CameraZoom(1, 0.3f);

    area[Style]->SetActive(true);
    area[Face]->SetActive(false);
    ChoosePage(isNew ? characterPage : static_cast<std::int32_t>(eAvatarType::Hair));
    avatarCharacterSelect = 0;
    avatarPresetSelect.clear();
    Refresh();
    CheckItem();
    if (!player->looks.RoleName.Text().empty()) playerNameText->SetValue(player->looks.RoleName);
}

/// A variable says which of them there are.
void UIAvatarSet::ShowPages() {
    const auto shown = GameDataManager::GetVariableIntegerArray(IsCreating() ? 20 : 21);
    for (std::size_t i = 0; i < styleToggle.size(); ++i) {
        const auto type = static_cast<std::size_t>(styleModify[i]);
        styleToggle[i]->object->SetActive(!shown || type >= shown->size() || (*shown)[type] != 0);
    }
}

void UIAvatarSet::ChoosePage(std::int32_t type) {
    const auto page = std::ranges::find(styleModify, type) - styleModify.begin();
    if (page < std::ssize(styleToggle)) styleToggle[page]->SetValueQuietly(true);
}

// The camera

/// Both stand beside the play camera and count from what it looks at.
void UIAvatarSet::FindCameraPlaces() {
    UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!camera) return;
    Transform& pivot = camera->Pivot()->transform;
    const Pose before{pivot.Position(), pivot.Rotation()};
    pivot.SetPosition(player->position());
    pivot.SetRotation(player->object->transform.Rotation());
    for (const auto& [name, place] : {std::pair("AvatarSet_Close_Up", &cameraPlaces[0]),
                                      std::pair("AvatarSet_Long_Shot", &cameraPlaces[1])})
        if (const Object* node = camera->Pivot()->FindDeep(name))
            *place = {node->transform.Position(), node->transform.Rotation()};
    pivot.SetPosition(before.position);
    pivot.SetRotation(before.rotation);
}

void UIAvatarSet::CameraZoom(float z, float time) {
    z = std::clamp(z, 0.0f, 1.0f);
    if (z == _cameraZoom) return;
    _cameraZoom = z;
    const auto& [close, far] = cameraPlaces;
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance())
        camera->LockToGlobal(Lerp(close.position, far.position, z),
                             glm::slerp(close.rotation, far.rotation, z), time);
    if (z == 0 || z == 1) cameraToggle->SetValueQuietly(z == 0);
}

void UIAvatarSet::ToggleCamera(bool close) {
    CameraZoom(close ? 0 : 1, 0.1f);
}

// While it is open

/// The face has come, and with it its sliders.
void UIAvatarSet::OnLoadFace() {
    if (!player || !player->shapeSystem()) return;
    itemFaceScroll.Refresh();
    if (IsCreating()) BeginWithLooksOf(*player);
    if (const std::int32_t action = std::exchange(playAction, 0); action != 0)
        player->PlayAction(action, player->position(), player->direction(), 0, false);
}

void UIAvatarSet::ListenToBadges() {
    using enum eAvatarType;
    const std::pair<eAvatarType, Object*> badges[] = {{Body, BodyRedPoint}, {Hair, HairRedPoint},
                                                      {Hat, HatRedPoint},   {Mask, MaskRedPoint},
                                                      {Back, BackRedPoint}, {Waist, WaistRedPoint}};
    for (const auto& [type, node] : badges) {
        const auto show = [this, node](RedPointResults results) {
            node->SetActive(results[RedPointSlot::Shown] != 0);
            Refresh();
        };
        RedPointClothPage::AddItemCallBack(type, CBRedPointChanged(WhileShown(), show), true);
    }
}

void UIAvatarSet::Update() {
    if (isShow()) {
        // The first letter takes the place of the name that stood there.
        if (playerNameText->IsTyping() && !playerNameConfirm->IsShownItself()) playerNameText->Select();
        playerNameConfirm->SetActive(playerNameText->IsTyping());
    }
}

// The end

void UIAvatarSet::Leave() {
    GraphicsPreference::AdjustSkinnedBones(true);
    if (UIBasicControlCamera* camera = UIBasicControlCamera::instance()) {
        camera->Unlock(0.3f);
        camera->KeepInSight(nullptr);
    }
    touch->objEntity = nullptr;
    const bool wasCreating = IsCreating();
    if (std::exchange(_isDressing, false)) {  // also when a kick has taken the player away
        TimeComponent::_Timeline = false;
        ZOREvent::Raise(OnInteractiveEnded{});
    }
    if (player) {
        player->SetFaceState(true);
        if (wasCreating) {
            player->looks.RoleName = "";
        } else {
            player->ShowOwnHUD(PlayerEntity::showHUD());
            UICharShowInfo::Instance()->SetIsEnable(true);
            player->BakeFace();
        }
    }
    // One that was refused doesn't count: its button can be used again.
    const bool isOnItsWay = std::exchange(initialCreate, false) && !playButton->IsUsable();
    if (wasCreating) ZOREvent::Raise(OnAvatarSetClosed{isOnItsWay});
    player = nullptr;

    // Whoever was here has seen what is new.
    GameDataManager::LoopTable<AvatarList>([](const AvatarList& row) {
        const auto type = static_cast<eAvatarType>(row.AvatarType);
        if (type == eAvatarType::Face || type > eAvatarType::Waist) return;
        RedPointClothUnit::SetStatusForCall(row.Pkey, false);
        RedPointRentClothUnit::SetStatusForCall(row.Pkey, false);
    });
}
