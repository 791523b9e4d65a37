/*
 * Shows what it takes to combine one building and sends the request to make it. Open stores the
 * pkey, and ShowRecipe rebuilds the window from it, then and again on each storage or currency
 * event it listens to. PartsOf and ItemsOfRecipe turn the recipe row into lists for both the
 * window and the static CheckCanCombine. The window is the stricter of the two: its button also
 * needs the coins, and each part in storage.
 */
#include "build/window/UIBuildCombine.h"

#include <algorithm>
#include <map>

#include "build/window/UIBuild.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/BuildingEvents.h"
#include "events/PlayerEvents.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIConsumeItem.h"
#include "world/World.h"

COMPONENT(UIBuildCombine);
COMPONENT(UIBuildCombineMaterialItem);

void UIBuildCombineMaterialItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _mark, _tip);
}

void UIBuildCombineMaterialItem::Setup(const std::string& icon, bool isGrey, bool isMarked,
                                       const std::string& tip) {
    _icon->Reload(icon);
    _icon->object->Get<Picture>()->SetGrey(isGrey);
    _mark->SetActive(isMarked);
    _tip->UpdateTipData(TipType::Text_OnlyTitle, tip, "");
}

void UIBuildCombine::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _name, _coin, _icon, _materialBuilding, _materialItem, _submit);
    BIND_HANDLERS(bind, Submit);
}

// The recipe

std::optional<BuildingListCombine> UIBuildCombine::GetCombineDataByBuildingPkey(std::int32_t buildingPkey) {
    return GameDataManager::FirstRow<BuildingListCombine>(
        [=](const BuildingListCombine& recipe) { return recipe.BuildingCombine == buildingPkey; });
}

std::vector<UIBuildCombine::Part> UIBuildCombine::PartsOf(const BuildingListCombine& recipe) {
    std::vector<Part> parts;
    // Counts per pkey how many pieces earlier parts have claimed, since World only gives totals.
    // With one placed, one stored and a recipe that asks three times, the parts get stored 1, 0
    // and -1: the first is in storage, the second only in the village, and the third is missing,
    // as 1 + -1 is 0.
    std::map<std::int32_t, std::int32_t> used;
    for (const std::int32_t pkey : BuildingsOf(recipe)) {
        const auto row = GameDataManager::GetData<BuildingListList>(pkey, Key::Full);
        const auto look =
            GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
        if (!look) continue;
        const auto [key, placed, stored] = World::GetMyBuildingCount::DoInOut(World::Instance(), pkey, 0, 0);
        // A reference, so that the increment below reaches the map; a new pkey starts at 0.
        std::int32_t& taken = used[pkey];
        parts.push_back({*row, *look, placed, stored - taken});
        if (placed + stored - taken >= 1) ++taken;
    }
    return parts;
}

std::vector<ItemCount> UIBuildCombine::ItemsOfRecipe(const BuildingListCombine& recipe) {
    std::vector<ItemCount> items;
    // Entries with a pkey or count of 0, or without an Itemlist row, are dropped and so can't hold
    // back the recipe.
    for (const ItemCount& item : ItemsOf(recipe))
        if (item.pkey != 0 && item.count != 0 && GameDataManager::GetData<Itemlist>(item.pkey, Key::Full))
            items.push_back(item);
    return items;
}

bool UIBuildCombine::CheckCanCombine(std::int32_t pkey) {
    const auto row = GameDataManager::GetData<BuildingListList>(pkey, Key::Full);
    const auto recipe = GetCombineDataByBuildingPkey(pkey);
    if (!row || !recipe || !GameDataManager::GetData<BuildingListAvatar>(row->BuildingModel, Key::Full))
        return false;
    const auto isThere = [](const Part& part) { return part.placed + part.stored >= 1; };
    const auto isEnough = [](const ItemCount& item) {
        return std::int64_t{Reward::GetPlayerHaveNum(item.pkey)} >= item.count;
    };
    // An empty list passes, so a recipe without items depends on its buildings alone.
    return std::ranges::all_of(PartsOf(*recipe), isThere) &&
           std::ranges::all_of(ItemsOfRecipe(*recipe), isEnough);
}

// The window

void UIBuildCombine::RegisterEvent() {
    Listen<OnStorageItemModified, OnAnyCurrencyChanged, OnBuildingStorageChanged>(
        &UIBuildCombine::ShowRecipe);
}

void UIBuildCombine::Open(std::int32_t BuildingPkey) {
    _BuildingPkey = BuildingPkey;
    UIBuild::ShowBlockMask(false);
    ShowRecipe();
}

void UIBuildCombine::ShowRecipe() {
    _materialBuilding.clear();
    _materialItem.clear();
    // Off before the rows are looked up, so that an early return leaves empty lists and nothing to
    // submit.
    _submit->SetUsable(false);
    const auto row = GameDataManager::GetData<BuildingListList>(_BuildingPkey, Key::Full);
    const auto look = GameDataManager::GetLinked<BuildingListAvatar>(row, &BuildingListList::BuildingModel);
    const auto recipe = GetCombineDataByBuildingPkey(_BuildingPkey);
    if (!look || !recipe) return;
    _name->SetText(StringReader::GetString(row->BuildingNameId));
    _icon->Reload(look->BuildingIcon._String());

    // Starts as met; each part or item that falls short can only lower it, so it is final after
    // both fills.
    bool isMet = true;
    _materialBuilding.fill(PartsOf(*recipe), [&](UIBuildCombineMaterialItem& entry, const Part& part) {
        // With 1 placed and 0 stored the entry is marked but not grey, and still keeps the button
        // off.
        const bool isMissing = part.placed + part.stored < 1, isInUse = part.stored < 1;
        entry.Setup(part.look.BuildingIcon._String(), isMissing, !isMissing && isInUse,
                    StringReader::GetString(part.building.BuildingNameId));
        isMet &= !isMissing && !isInUse;
    });
    _materialItem.fill(ItemsOfRecipe(*recipe), [&](UIConsumeItem& entry, const ItemCount& item) {
        isMet &= std::int64_t{entry.DisplayItem(item)} >= item.count;
    });
    const std::int32_t price = recipe->BuildingCoinBuyPrice;
    const bool canPay = std::int64_t{Reward::GetPlayerHaveNum(Reward::COIN_ITEM_PKEY)} >= price;
    _coin->SetText(StringReader::GetAmount(price, canPay));
    _submit->SetUsable(canPay && isMet);
}

void UIBuildCombine::Submit() {
    // Sent before Close(), as UnregisterEvent() sets the pkey to 0.
    World::Q_Combine::Do(World::Instance(), _BuildingPkey);
    Close();
}
