/*
 * Gives a unit of the big map its model, its labels and its reaction to a tap. LoadFromSelfUnit
 * picks a model name by the unit's type, sets the position and starts loading; the actionLoad
 * handler then finishes the parts that need the loaded object. Game events repeat only the steps
 * whose outcome they can change. A tap looks up the unit's type in a table that the windows fill
 * themselves.
 */
#include "bigmap/units/BigMapEntity.h"

#include <algorithm>
#include <cctype>
#include <map>

#include "bigmap/camera/ZoomSettings.h"
#include "bigmap/places/BigMapRegion.h"
#include "data/GameDataManager.h"
#include "data/rows/BuildingsRows.h"
#include "engine/core/Log.h"
#include "events/BigMapEvents.h"
#include "events/GuildEvents.h"
#include "events/ZOREvent.h"
#include "player/PlayerData.h"
#include "player/caravans/PlayerTrade.h"
#include "player/guild/GuildData.h"

COMPONENT(BigMapEntity);

void BigMapEntity::Attached() {
    // Bought news can reveal a hidden place, so the model is chosen again; caravan events below
    // change only the text. The handlers stay registered while the entity is out of use, hence the
    // test of isUsed.
    ZOREvent::Register<OnTradeUseInfoSuccessed>(this, [this] {
        if (isUsed && IsTrade()) LoadFromSelfUnit();
    });
    const auto refreshTrade = [this] {
        if (isUsed && IsTrade()) UpdateInfoText();
    };
    ZOREvent::Register<OnGetCaravanSucceed, OnCaravanUpdated>(this, refreshTrade);
    ZOREvent::Register<OnFinishBaseGuildMember>(this, &BigMapEntity::ShowWhoseItIs);
    actionLoad.Add({this, [this](ObjectEntity&) {
                        // Without a loaded object there is nothing to show or to search. FindParts
                        // comes before the two updates, which fill labels and icons of the new
                        // model.
                        if (!entityObj) return;
                        ShowModel();
                        if (this == mainPlayer()) ShowFurther();
                        FindParts();
                        UpdateInfoIcon();
                        UpdateInfoText();
                    }});
}

bool BigMapEntity::IsTrade() const {
    return SelfUnit.Type == eBigMapUnitType::Trade || SelfUnit.Type == eBigMapUnitType::DynTrade;
}

std::optional<MapAreaStronghold> BigMapEntity::strongholdData() const {
    return GameDataManager::GetData<MapAreaStronghold>(PKeyMapAreaStronghold, Key::Full);
}

// Its model

void BigMapEntity::LoadFromSelfUnit() {
    // Stays empty for other types and for missing table rows, and Load is still called with it.
    std::string model;
    if (IsTrade()) {
        model = ModelOfTrade();
    } else if (SelfUnit.Type == eBigMapUnitType::Village) {
        model = ModelOfVillage();
    } else if (SelfUnit.Type == eBigMapUnitType::Dungeon) {
        const auto dungeon = GameDataManager::GetData<DungeonList>(SelfUnit.Param_1, Key::Full);
        if (dungeon) model = dungeon->StrongholdSkin._String();
    }
    const Vector3 middle(0.5f, 0, 0.5f);
    // Moves the unit by half a step on x and z: a grid position of (10, 0, 20) becomes (10.5, 0,
    // 20.5).
    SetPosition(BigMapRegion::UnitGridToPos(SelfUnit.Grid, MapId) + middle);
    Load(model);
    UpdateInfoIcon();
    UpdateInfoText();
}

/// Hidden places are seen only by those who have bought the news of them.
std::string BigMapEntity::ModelOfTrade() {
    constexpr std::int32_t IdleStronghold = 3;
    const auto trade = GameDataManager::GetData<TradeBaseList>(SelfUnit.Param_1, Key::Row);
    const auto& known = PlayerData::Of<PlayerTrade>().TradeUseInfoOpenStrongholds;
    // Also records the decision in m_isLoadModel. A missing row gives false before trade is
    // dereferenced. A row of type 3 needs its stronghold key in the list of bought news; any other
    // type gets its skin at once.
    m_isLoadModel = trade && (trade->Type != IdleStronghold ||
                              std::ranges::find(known, PKeyMapAreaStronghold) != known.end());
    return m_isLoadModel ? trade->StrongholdSkin._String() : "";
}

std::string BigMapEntity::ModelOfVillage() const {
    const auto skin = GameDataManager::GetData<PlayerFarmVillageSkin>(SelfUnit.Param_1, Key::Full);
    if (!skin) return "";
    // Guild members count as ours, so their villages get the same "_Myself" model as the player's
    // own.
    const bool isOurs = this == mainPlayer() || PlayerData::Of<GuildData>().GetGuildMemberByPID(OwnerId());
    return skin->FarmSkin._String() + (isOurs ? "_Myself" : "_Other");
}

// The member list can arrive after the village was loaded, and the ending of the model's name
// depends on it. The position doesn't change, so only the model and text are renewed.
void BigMapEntity::ShowWhoseItIs() {
    if (!isUsed || SelfUnit.Type != eBigMapUnitType::Village) return;
    Load(ModelOfVillage());
    UpdateInfoText();
}

void BigMapEntity::ShowModel() {
    if (entityObj) entityObj->SetActive(isUsed && show());
}
void BigMapEntity::SetShow(bool show) {
    // Goes first, because ShowModel reads show() to decide whether the object is active.
    BlockEntity::SetShow(show);
    ShowModel();
}

/// The player finds the own village from further away: all its inner parts are shown at every step, and a
/// part that is never shown takes the step after those of the parts before it. Labels stay as they are.
void BigMapEntity::ShowFurther() {
    // The highest step at which the latest part with any shown step was visible. Never-shown parts
    // and labels leave it as it is.
    std::size_t last = 0;
    for (BigMapShowSetting* setting : entityObj->GetAllBelow<BigMapShowSetting>(true)) {
        const Object* parent = setting->object->Parent();
        std::string name = parent->Name();
        // Goes through unsigned char because tolower isn't defined for negative values, which a
        // plain char may hold.
        std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
        if (name == "textobj") continue;
        auto& isShow = setting->isShow;
        const bool isNever = std::ranges::find(isShow, true) == isShow.end();
        // Kept from before this part's own steps are read. After a part shown at steps 0 and 1 it
        // is 1, so a never-shown part next to it gets step 2. A second such part also gets 2,
        // since the added step isn't counted.
        const std::size_t before = last;
        for (std::size_t step = 0; step < isShow.size(); ++step)
            if (isShow[step]) last = step;
        if (parent != entityObj)
            isShow.assign(isShow.size(), true);
        else if (isNever && before + 1 < isShow.size())
            isShow[before + 1] = true;
    }
    BigMapShowSetting::Changed();
}

// A tap

static std::map<eBigMapUnitType, RegUnitWindow::Open>& Windows() {
    // Created on first use, so static RegUnitWindow objects in other files can register in
    // whatever order they are constructed.
    static std::map<eBigMapUnitType, RegUnitWindow::Open> windows;
    return windows;
}
RegUnitWindow::RegUnitWindow(eBigMapUnitType type, Open open) {
    // A later entry for the same type replaces the earlier one.
    Windows()[type] = open;
}

void BigMapEntity::ShowDebugInfo() const {
    Log::Info("{} : {}-{}, {}, {}, {}, {} ({}, {})", object->Name(), MapId, SelfUnit.Grid,
              TextOf(SelfUnit.Type), SelfUnit.Param_1, SelfUnit.Param_2, SelfUnit.Param_3,
              static_cast<int>(position().x), static_cast<int>(position().z));
}

void BigMapEntity::ShowUI() {
    ShowDebugInfo();
    const auto window = Windows().find(SelfUnit.Type);
    // Types without a registered window only leave the log line.
    if (window != Windows().end()) window->second(*this);
}
