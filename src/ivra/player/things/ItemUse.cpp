// Using things: what they turn into, and packs of several.

#include <map>

#include "data/rows/ItemsRows.h"
#include "ivra/core/Network.h"
#include "ivra/player/Profile.h"
#include "ivra/player/Progress.h"
#include "ivra/player/things/Drops.h"
#include "ivra/player/things/Effects.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Money.h"
#include "ivra/tables/Tables.h"

namespace {

using Protocol::eCurrencyType;
using Protocol::eErrorId;
using Protocol::eItemType;
using Protocol::eTransformType;
using namespace Protocol::Outer;
using Drops = Treasure::N_Random_Result;

// Made at the first call, because an `Effect` in another file may enter itself before the statics
// of this one are ready.
auto& Effects() {
    static std::map<eTransformType, Effect::Run> effects;
    return effects;
}

// Packs

enum class Pack { None, Random, Select };

// The first row of the group decides: if it is of the other kind, the answer is null and later
// rows are not looked at.
const TreasureboxList* FindBox(std::int32_t group, Pack kind) {
    for (const TreasureboxList& box : tables::Rows<TreasureboxList>())
        if (box.TreasureboxGroup == group)
            return static_cast<Pack>(box.TreasueboxType) == kind ? &box : nullptr;
    return nullptr;
}

eErrorId OpenRandomPack(std::int32_t group, std::int32_t) {
    const TreasureboxList* box = FindBox(group, Pack::Random);
    if (!box) return eErrorId::Treasure_NoTreasure;
    Drops result;
    std::vector<ItemData> things;
    for (const std::int32_t from : {box->DropGroup01, box->DropGroup02, box->DropGroup03, box->DropGroup04}) {
        const DropList* drop = drops::Draw(from);
        if (!drop) continue;
        // The number of things so far is the next free place, so groups that give nothing leave no
        // gap. This has to come before the `push_back`.
        result.Drops[things.size()] = drop->Pkey;
        things.push_back({drop->DropItemId, static_cast<std::uint16_t>(drop->DropCount)});
    }
    if (things.empty()) return eErrorId::Treasure_NoDrop;
    // Room is checked for all the things together before any is added, since an effect that fails
    // must have changed nothing. The pack itself still takes its place then, as `Use` removes it
    // afterwards.
    if (!items::HaveRoom(things)) return eErrorId::PlayerItem_Full;
    items::Add(things);
    network::Send(Treasure::ePacketId::N_Random, result);
    return eErrorId::Success;
}

// The pack is opened by choice and not by luck: the player names one of four groups and gets the
// first row of it. Each check returns before anything has changed.
eErrorId Choose(std::int32_t packKey, std::uint8_t choice) {
    const auto* pack = tables::Find<Itemlist>(packKey);
    if (!pack || items::Count(packKey) < 1) return eErrorId::Treasure_NoItem;
    if (eTransformType{pack->TransformType} != eTransformType::TreasureBox) return eErrorId::Treasure_TypeErr;
    const TreasureboxList* box = FindBox(pack->Variable01, Pack::Select);
    if (!box) return eErrorId::Treasure_NoTreasure;
    const std::array groups = {box->DropGroup01, box->DropGroup02, box->DropGroup03, box->DropGroup04};
    // Choices count from 1: 3 means `DropGroup03`, at place 2 of the array. A 0 would wrap around
    // below.
    if (choice < 1 || choice > groups.size()) return eErrorId::Treasure_NoChoice;
    const auto drops = drops::Of(groups[choice - 1]);
    if (drops.empty()) return eErrorId::Treasure_NoDrop;
    // Adds first and takes the pack after, so a full bag leaves the player the pack.
    if (!items::Add(drops.front()->DropItemId, drops.front()->DropCount)) return eErrorId::PlayerItem_Full;
    items::Take(packKey, 1);
    return eErrorId::Success;
}

const network::On decide(12802, "Q_Decide", 4, [](network::Request& request) {
    // Read into a variable of its own, because two reads among the arguments of one call could run
    // in either order.
    const auto pack = request.Read<std::int32_t>();
    network::Send(Treasure::ePacketId::A_Decide, Choose(pack, request.Read<std::uint8_t>()));
});

// Things

eErrorId Use(std::int32_t key) {
    const auto* item = tables::Find<Itemlist>(key);
    if (!item || items::Count(key) < 1) return eErrorId::PlayerItem_NotEnough;
    if (item->ItemCanUse == 0) return eErrorId::PlayerItem_Unusable;
    // The thing is used up only after its effect succeeded; any error leaves it with the player.
    const eErrorId result = Effect::Do(item->TransformType, item->Variable01, item->Variable02);
    if (result == eErrorId::Success) items::Take(key, 1);
    return result;
}

const network::On use(8205, "Q_Use", 8, [](network::Request& request) {
    const auto key = request.Read<std::int32_t>();
    network::Send(Item::ePacketId::A_Use, Use(key), key);
});

using Variable = std::int32_t;

// Building the array enters each effect in the map; nothing reads the array itself. A new kind
// needs only another row, here or in a feature's own file.
const Effect effects[] = {
    {eTransformType::TreasureBox, &OpenRandomPack},
    {eTransformType::Item,
     [](Variable key, Variable count) {
         // A row with a count of 0 or less still gives one thing.
         return items::Add(key, std::max(count, 1)) ? eErrorId::Success : eErrorId::PlayerItem_Full;
     }},
    {eTransformType::Currency,
     [](Variable type, Variable amount) {
         money::Add(eCurrencyType{static_cast<std::uint32_t>(type)}, amount);
     }},
    {eTransformType::PlayerExp,
     [](Variable amount, Variable) { AddPlayerExp(static_cast<std::uint32_t>(std::max(amount, 0))); }},
    {eTransformType::ProfessionExp,
     [](Variable type, Variable amount) {
         // A negative amount would turn huge as an unsigned number, -1 into 4294967295, so it
         // counts as 0.
         professions::AddExp(type, static_cast<std::uint32_t>(std::max(amount, 0)));
     }},
    {eTransformType::ToolLevel,
     [](Variable tool, Variable) { tools::SetLevel(tool, tools::Level(tool) + 1); }},
    {eTransformType::ActionPt, [](Variable points, Variable) { actionpoints::Add(points); }},
    {eTransformType::WarehouseExpand,
     [](Variable places, Variable) { items::Widen(eItemType::Warehouse, places); }},
    {eTransformType::BackpackExpand,
     [](Variable places, Variable) { items::Widen(eItemType::Backpack, places); }},
};

}  // namespace

// A second effect for the same kind replaces the first.
void Effect::Enter(eTransformType type, Run run) {
    Effects()[type] = std::move(run);
}

// Looks the kind up without adding it, so unknown numbers from the tables leave the map as it is.
eErrorId Effect::Do(std::int32_t transformType, std::int32_t variable1, std::int32_t variable2) {
    const auto found = Effects().find(eTransformType{transformType});
    return found == Effects().end() ? eErrorId::PlayerItem_Unusable : found->second(variable1, variable2);
}
