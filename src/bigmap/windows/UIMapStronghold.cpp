/*
 * Shows a village's owner, guild, weather and terrain, and offers to enter it, keep its place or
 * change its skin. Open fills everything from the map unit it is given; later events refresh only
 * the part they concern, as long as the window is shown. The unit and the id it had at opening are
 * the shared state: the id tells whether the unit still stands for the same village. Whether the
 * village is the player's own decides on the buttons and on asking for help orders.
 */
#include "bigmap/windows/UIMapStronghold.h"

#include <glm/common.hpp>

#include "bigmap/places/BigMapRegion.h"
#include "bigmap/skins/UIVillageSkin.h"
#include "bigmap/units/BigMapEntity.h"
#include "bigmap/view/BigMapView.h"
#include "bigmap/windows/PlaceTexts.h"
#include "bigmap/windows/bookmarks/UIAddBookmark.h"
#include "data/AddressReader.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BigMapEvents.h"
#include "events/SessionEvents.h"
#include "events/SocialEvents.h"
#include "player/CacheLoginData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "player/PlayerUnit.h"
#include "player/VillageVisit.h"
#include "player/cards/MeishiRequests.h"
#include "player/cards/PlayerHints.h"
#include "player/cards/ProfilePicture.h"
#include "session/TimeComponent.h"
#include "ui/UIManager.h"
#include "ui/look/IconManager.h"
#include "ui/tips/TipOperate.h"
#include "world/control/UIBasicControlCamera.h"

COMPONENT(UIMapStronghold);

// Makes this window the one for units of the village type. An unknown owner's card is requested
// first, but the window doesn't wait for it: ShowOwner shows blanks until `infoChanged` reports
// the unit.
static const RegUnitWindow window(
    eBigMapUnitType::Village, +[](BigMapEntity& unit) {
        if (!unit.IsOwnerKnown()) SendServerToGetGeneric(eMeishiGenericType::GetMeishi, {unit.OwnerId()});
        UIManager::OpenUI<UIMapStronghold>(Ref<BigMapEntity>(&unit));
    });

void UIMapStronghold::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, rootRect, iconRawImage, sexImage, weatherImage, terrainImage, guildFgIcon, guildBgIcon,
                weatherTip, terrainTip, nameText, lvText, guildText, coordText, enterButton, skinButton,
                bookmarkButton, helpOrderObj);
    BIND_HANDLERS(bind, BtnClick_Enter, BtnClick_Skin, BtnClick_Bookmark);
}

void UIMapStronghold::RegisterEvent() {
    Listen<OnGetHintDataSucceed>(&UIMapStronghold::HandleGetHintDataSucceed);
    Listen<OnReadyGame>(&UIMapStronghold::AskForHelpOrders);
    Listen<OnEnterVilliageOtherProcess>(&UIMapStronghold::HandleCheckEnterAfterProcess);
    TimeComponent::weatherChange.Add({WhileShown(), [this] {
                                          if (entity) ShowLand();
                                      }});
    BigMapEntity::infoChanged.Add({WhileShown(), [this](const BigMapEntity& changed) {
                                       if (&changed != entity) return;
                                       // Out of sight, it may have become somebody else's.
                                       changed.entityID == _villageID ? ShowOwner() : Close();
                                   }});
}

void UIMapStronghold::Open(Ref<BigMapEntity> village) {
    entity = village;
    if (!entity) {
        for (const auto& text : {nameText, lvText, coordText})
            text->SetText("");
        // Without a village only the texts are emptied and the bookmark button hidden; the
        // handlers test `entity` themselves.
        return bookmarkButton->SetActive(false);
    }
    _villageID = entity->entityID;
    // Hidden until the hints for this village arrive, so the sign of the one shown before doesn't
    // linger.
    helpOrderObj->SetActive(false);
    AskForHelpOrders();
    ShowLand();
    ShowOwner();
    coordText->SetText(PlaceTexts::Cell(entity->position()));
    skinButton->SetActive(IsOurs());
    // Only places in the player's own region can be kept.
    bookmarkButton->SetActive(entity->MapId == PlayerData::Of<PlayerUnit>().MapId);
    UpdateRect(*rootRect, entity->position());
}

// Needs a village: callers test `entity` before they ask.
bool UIMapStronghold::IsOurs() const {
    return entity->OwnerId() == OwnId();
}

/// One without a picture is hidden with its frame.
static void ShowWithTip(Picture& image, TipOperate& tip, const std::string& icon, std::int32_t text) {
    const bool isThere = AddressReader::IsValid(icon);
    // The parent is the frame, so it disappears together with the picture. The tip is emptied as
    // well.
    image.object->Parent()->SetActive(isThere);
    IconManager::GetRawImageIcon(&image, isThere ? icon : "");
    tip.UpdateTipData(isThere ? TipType::Text_OnlyContent : TipType::None, "",
                      isThere ? StringReader::GetString(text) : "");
}

void UIMapStronghold::ShowLand() {
    const Vector3 place = entity->position();
    const std::int32_t area = BigMapRegion::GetAreaKey(place.x, place.z);
    // A key of 0 stands for no land, and no weather is looked up for it; picture and tip then
    // disappear.
    const auto weather = area != 0 ? TimeComponent::GetNowWeatherDate(area) : std::nullopt;
    ShowWithTip(*weatherImage, *weatherTip, weather ? weather->WeatherIcon._String() : "",
                weather ? weather->WeatherName : 0);
    const auto layout = GameDataManager::GetData<MapAreaLayout>(area, Key::Row, false);
    const auto terrain =
        GameDataManager::GetLinked<MapAreaTerrain>(layout, &MapAreaLayout::AreaType, Key::Any);
    ShowWithTip(*terrainImage, *terrainTip, terrain ? terrain->TerrainIcon._String() : "",
                terrain ? terrain->Tips : 0);
}

void UIMapStronghold::ShowOwner() {
    constexpr std::int32_t man = 89000051, woman = 89000052, noGuild = 1810961, leastLevel = 99,
                           fromLevel = 1754423;
    const bool isKnown = entity->IsOwnerKnown();
    // An unknown owner gets an empty card, so the lines below need no second path for names, guild
    // and emblems.
    const auto card = isKnown ? entity->meishi : Protocol::Outer::Meishi::MeishiGeneric();
    IconManager::GetRawImageIcon(iconRawImage, entity->iconPath);
    nameText->SetText(card.RoleName);
    lvText->SetText(isKnown ? std::to_string(card.PlayerLevel) : "");
    IconManager::GetRawImageIcon(sexImage,
                                 isKnown ? AddressReader::GetAddress(card.Gender == 1 ? man : woman) : "");
    const std::string guild = card.GuildName;
    guildText->SetText(guild.empty() ? StringReader::GetString(noGuild) : guild);
    IconManager::GetRawImageIcon(guildFgIcon, EmblemIconOf(card.GuildEmblemFront));
    IconManager::GetRawImageIcon(guildBgIcon, EmblemIconOf(card.GuildEmblemBack));
    const std::int32_t level = GameDataManager::GetVariableInteger(leastLevel, 0);
    // The level is compared as a 64-bit number, so no conversion of signs can distort the result.
    // With a least level of 5, an owner at 4 is too low and one at 5 isn't. It is the owner's
    // level that counts, not the visitor's.
    const bool isTooLow = isKnown && !IsOurs() && std::int64_t{card.PlayerLevel} < level;
    // The own village can always be entered. With an unknown owner the button is unusable but
    // gives no reason; the tip appears only for a level that is too low.
    enterButton->SetUsable(IsOurs() || (isKnown && !isTooLow));
    enterButton->object->Get<TipOperate>()->UpdateTipData(
        isTooLow ? TipType::Text_OnlyContent : TipType::None, "",
        isTooLow ? StringReader::GetString(fromLevel, level) : "");
}

void UIMapStronghold::AskForHelpOrders() {
    // Called at opening and again at `OnReadyGame`. The own village needs no request.
    if (entity && !IsOurs()) ZORProtocol::Request_Q_PlayerHint(entity->OwnerId());
}

void UIMapStronghold::HandleGetHintDataSucceed() {
    if (!entity) return;
    // The event doesn't say whose hints came, so the count is looked up for the village shown now.
    helpOrderObj->SetActive(PlayerData::Of<PlayerHints>().GetPlayerHintNumByType(
                                entity->OwnerId(), Protocol::ePlayerHintType::HelpOrder) != 0);
}

// Buttons

void UIMapStronghold::BtnClick_Enter() {
    if (!entity) return;
    // For somebody else's village the window stays open while the checks run; it closes in
    // HandleCheckEnterAfterProcess.
    if (!IsOurs())
        return CheckBeforeEnterVillage(entity->OwnerId(),
                                       static_cast<std::uint32_t>(entity->SelfUnit.Param_3));
    Close();
    CacheLoginData::EnterOwnVillage();
}

/// The player is on the way there already.
void UIMapStronghold::HandleCheckEnterAfterProcess() {
    if (!entity) return;
    ZOREvent::Raise(OnVisitFromBigMap{});
    Close();
}

void UIMapStronghold::BtnClick_Skin() {
    Close();
    UIManager::OpenUI<UIVillageSkin>();
}

void UIMapStronghold::BtnClick_Bookmark() {
    if (!entity) return;
    Close();
    // The village is still read after Close, so closing must leave `entity` set.
    const std::string name = entity->meishi.RoleName;
    UIAddBookmark::Ask(entity->position(), name);
}

// Beside a place

void UIMapStronghold::UpdateRect(UIRect& rect, Vector3 position) {
    const BigMapView* view = BigMapView::instance();
    const UIBasicControlCamera* camera = UIBasicControlCamera::instance();
    if (!view || !camera) return;
    const Vector2 half = rect.Size() / 2.0f, canvas = Interface::Root()->Rect()->Size();
    Vector2 place = view->ScreenPosition(position);
    // A place to the right of the camera's pivot gets the window on its left, and the reverse, so
    // the window leans towards the middle of the screen and leaves the place uncovered.
    place.x += position.x > camera->Pivot()->transform.Position().x ? -half.x : half.x;
    // The position is the window's centre. On a canvas 1000 wide, a window of 400 may stand from
    // 200 to 800: a place at 1050 on the right gives 850, cut to 800. The inner maximum keeps the
    // upper limit from falling below the lower one when the window is larger than the canvas.
    rect.SetAnchoredPosition(glm::clamp(place, half, glm::max(half, canvas - half)));
}
