// What the two editors of the land ask. Each has a farm of its own to try things on.

#include <algorithm>

#include "data/rows/BuildingsRows.h"
#include "ivra/build/Counts.h"
#include "ivra/build/blocks/Edit.h"
#include "ivra/build/blocks/Getting.h"
#include "ivra/core/Twins.h"
#include "ivra/farm/Refusals.h"
#include "ivra/player/Deeds.h"
#include "ivra/player/things/Items.h"
#include "ivra/player/things/Rents.h"
#include "ivra/tables/Tables.h"
#include "ivra/world/Blocks.h"
#include "ivra/world/Buildings.h"
#include "ivra/world/Domain.h"
#include "ivra/world/Plots.h"
#include "protocol/records/BlockSetRecords.h"

namespace {

using BlockSetRecords::BlockData;
using BlockSetRecords::CheckCanPlaceData;
using BlockSetRecords::RemoveBuildingData;
using BlockSetRecords::SeedData;
using Protocol::eErrorId;
using Protocol::eRentType;

// Brings what the client sends into the form that layouts use: the last six digits of the key, so
// 12000345 becomes 345, and quarter turns from 0 to 3. Without this, comparing with laid blocks
// would fail.
land::Block BlockOf(const BlockData& data) {
    return {data.index, data.pkey % 1'000'000, data.rotation & 3};
}

/// Null when it isn't laid.
const land::Block* LandOf(const std::vector<land::Block>& laid, std::int32_t group) {
    // The pointer goes into the given layout and holds as long as that isn't changed.
    const auto found = std::ranges::find_if(laid, [&](const land::Block& block) {
        const auto* row = blocks::RowOf(block.pkey);
        return row && row->GroupId == group;
    });
    return found == laid.end() ? nullptr : &*found;
}

/// What the farm loses when it becomes the other: all on land that goes, and what would come to stand on a
/// road or where somebody else does, since its land has moved.
class Lost {
public:
    // Keeps a reference and no copy: the layout has to outlive this and must not change meanwhile.
    explicit Lost(const std::vector<land::Block>& laid) : _laid(laid) {}

    bool operator()(const UpdateBuilding& building) const {
        // Stored buildings lie on no land and have nothing to lose.
        return !buildings::IsStored(building) &&
               IsInTheWay(building.Position, buildings::SizeOf(building.PKeyBuilding));
    }
    bool operator()(const UpdatePlant& plot) const { return IsInTheWay(plot.Pos, {}); }

private:
    // Compares the new layout with the farm as it is now, so it has to be asked before the farm
    // takes the new layout over.
    bool IsInTheWay(const sDomainPosition& place, const Footprint& size) const {
        const land::Block* land = LandOf(_laid, place.Group);
        // The group isn't laid any more, so everything on it goes.
        if (!land) return true;
        const auto& before = blocks::TheState().laid;
        const Domain* farm = buildings::OwnFarm();
        // Land that lies exactly as before keeps what is on it, without a look at the cells.
        if (!farm || std::ranges::find(before, *land) != before.end()) return false;
        // The place is relative to its land, so the new layout tells where the thing would come to
        // stand. One cell that belongs to the village is enough to lose it.
        const Footprint cells = land::ToGlobal(_laid, place, size);
        for (std::int32_t x = 0; x < cells.Width(); ++x)
            for (std::int32_t y = 0; y < cells.Depth(); ++y)
                if (farm->BelongsToVillage({cells.corner.x + x, cells.corner.y + y})) return true;
        return false;
    }

    const std::vector<land::Block>& _laid;
};

/// Those that can't go: they are being built, or there is something in them.
template <class Which>
std::int32_t CountBusy(Which&& which) {
    return static_cast<std::int32_t>(
        std::ranges::count_if(buildings::All(), [&](const UpdateBuilding& building) {
            return which(building) && (!buildings::IsInUse(building) || !buildings::IsEmpty(building));
        }));
}

struct Editor : Twin {
    blocks::Edit edit;
    // Filled by UpdateRemoveBuildingIDsC and read by LoopRemoveBuildingIDsC, which doesn't refresh
    // it.
    std::vector<RemoveBuildingData> going;  // into storage
    // Filled by Submit and emptied by TellSubmitted, so that they are told once.
    std::vector<SeedData> seeds;            // that came back with the last change

    void ResetDataC() { edit.Begin(); }
    void SetDataOKC() { edit.Keep(); }
    void SetDataCancelC() { edit.Drop(); }
    // Lays the block without asking whether it may lie there; CheckAddBlockC answers that, and
    // Submit asks again for the whole layout.
    void AddBlockC(BlockData& data) { edit.Put(BlockOf(data)); }
    void RemoveBlocksByIndex(std::int32_t& slot) { edit.TakeAt(slot); }
    void RemoveBlocksByBlockData(BlockData& data) { edit.TakeUnder(BlockOf(data)); }
    void RemoveBlockByPkey(std::int32_t& pkey) {
        const auto& laid = edit.Laid();
        const auto found = std::ranges::find(laid, pkey % 1'000'000, &land::Block::pkey);
        // The index is handed over by value, so it doesn't matter that taking the block replaces
        // the layout in which it was found.
        if (found != laid.end()) edit.TakeAt(found->index);
    }

    void GetBlockDataC(BlockData& data);
    // The answer goes back in the licence field of the question.
    void CheckAddBlockC(BlockData& data) { data.licence = MayPut(BlockOf(data)); }
    void CheckCanPlaceC(CheckCanPlaceData& data) {
        // Both are checked before they become a slot: x 2 and y 1 make slot 6, but x 4 and y 0
        // would make slot 4, which is in the next row.
        const bool isInside = data.x >= 0 && data.x < 4 && data.y >= 0 && data.y < 4;
        data.result = isInside && MayPut({data.x + 4 * data.y, data.pkey % 1'000'000, data.rotation & 3});
    }
    void CheckModifyC(std::int32_t& changed) { changed = edit.HasChanged(); }
    void GetLicenceC(NArray& slots);

    void UpdateRemoveBuildingIDsC();
    // Null starts the walk, the last pointer moves it on, and null comes back at its end or when
    // nothing goes.
    void LoopRemoveBuildingIDsC(NPtr& record) {
        const auto* last = static_cast<const RemoveBuildingData*>(record._ptr);
        const auto* next = last ? last + 1 : going.data();
        record._ptr = next < going.data() + going.size() ? next : nullptr;
    }
    // Gives how many buildings stand in the way of the change, so 0 means that it can go ahead.
    void CheckBuildingProducingC(std::int32_t& busy) { busy = CountBusy(Lost(edit.Laid())); }
    void CheckBlockGroupInUseC(std::int32_t& group, std::int32_t& used) {
        used = LandOf(edit.Laid(), group) != nullptr;
    }

    eErrorId Submit();

private:
    // Two different questions: whether the block fits into the slots, and whether the player may
    // lay this land at all.
    static bool MayPut(const land::Block& block) { return blocks::Fits(block) && blocks::MayLay(block.pkey); }
};

void Editor::GetBlockDataC(BlockData& data) {
    // An index outside the 16 slots leaves the record as it came.
    if (data.index < 0 || data.index > 15) return;
    data.pkey = data.rotation = data.unlockable = 0;
    data.licence = blocks::TheState().open[static_cast<std::size_t>(data.index)];
    const auto there = std::ranges::find(edit.Laid(), data.index, &land::Block::index);
    // A closed slot shows its wild land, whatever the layout says, and whether it can be opened.
    // An open slot shows the block whose index it is; without one the zeros from above stay.
    if (data.licence == 0) {
        data.pkey = land::firstWild + data.index;
        data.unlockable = blocks::CanOpen(data.index);
    } else if (there != edit.Laid().end()) {
        data.pkey = there->pkey;
        data.rotation = there->rotation;
    }
}

void Editor::GetLicenceC(NArray& slots) {
    // Static because the answer points to it after the return. It is filled anew with each call
    // and shared by both editors.
    static std::array<std::uint8_t, 16> open;
    for (std::size_t slot = 0; slot < open.size(); ++slot)
        open[slot] = blocks::TheState().open[slot];
    slots = {open.data(), 16};
}

void Editor::UpdateRemoveBuildingIDsC() {
    // Built anew each time, so pointers from an earlier walk are no longer valid. A walk has to
    // start from null after this.
    going.clear();
    const Lost isLost(edit.Laid());
    for (const UpdateBuilding& building : buildings::All()) {
        if (!isLost(building)) continue;
        // Uses the farm's present land and not the layout that is tried: it tells where the
        // buildings stand now, before they go.
        const Footprint cells = land::ToGlobal(blocks::TheState().laid, building.Position,
                                               buildings::SizeOf(building.PKeyBuilding));
        going.push_back(
            {building.PKeyBuilding, cells.corner.x, cells.corner.y, cells.Width(), cells.Depth()});
    }
}

// The farm becomes what has been tried

eErrorId Editor::Submit() {
    // All refusals come before the first change, so that a failed submit takes nothing from the
    // player.
    if (!edit.HasChanged()) return eErrorId::DomainBlock_NoModify;
    // What was put but not kept isn't submitted. From here on Laid gives the kept layout.
    edit.Drop();
    const auto& laid = blocks::TheState().laid;
    if (!std::ranges::all_of(edit.Laid(), [&](const land::Block& block) {
            // A block that lies on the farm unchanged may stay even if it could no longer be laid
            // anew, as when its rent is over.
            return MayPut(block) || std::ranges::find(laid, block) != laid.end();
        }))
        return eErrorId::DomainBlock_PlayerAuth;
    const Lost isLost(edit.Laid());
    // Buildings at work, with something in them or not yet in use can't go into storage, so one of
    // them stops the whole change.
    if (CountBusy(isLost) > 0) return eErrorId::DomainBlock_ModifyRemoveInvalid;
    const std::vector<ItemData> back = plots::SeedsOn(isLost);
    // Asked for all seeds at once, before any is added.
    if (!items::HaveRoom(back)) return eErrorId::PlayerItem_Full;

    seeds.clear();
    for (const ItemData& seed : back) {
        items::Add(seed.PKeyItem, seed.Num);
        seeds.push_back({seed.PKeyItem, seed.Num});
    }
    // Both have to come before the farm takes over the new layout: Lost finds moved land by
    // comparing with the old one, and afterwards nothing would seem to have moved.
    buildings::StoreAll(isLost);
    plots::Clear(isLost);
    // A copy, because the next line overwrites the original and the rents below need to know what
    // lay there before.
    const auto before = blocks::TheState().laid;
    blocks::TheState().laid = edit.Laid();
    // A rent ends when its land may no longer be laid and has left the farm. While the same key
    // still lies somewhere, it goes on.
    for (const land::Block& block : before)
        if (!blocks::MayLay(block.pkey) &&
            std::ranges::find(edit.Laid(), block.pkey, &land::Block::pkey) == edit.Laid().end())
            rents::Drop(eRentType::DomainBlock, block.pkey);
    // Comes after the last use of Lost and Laid, since both read the layout that this throws away.
    // The editor then shows the farm itself again.
    edit.Begin();
    blocks::Lay();
    deeds::Did(Protocol::eQuestCondition::DomainBlockModify);
    return eErrorId::Success;
}

void TellSubmitted(Editor& editor, eErrorId result) {
    const Twin* manager = FindTwin("DBSetManager");
    // A full storage is told by the manager if there is one; else it goes the way of other
    // refusals.
    if (result == eErrorId::PlayerItem_Full && manager)
        manager->Call("DoStorageFullErrorCS", std::int32_t{0});
    else if (result != eErrorId::DomainBlock_NoModify)  // who taps twice has got it
        Granted(result);
    // After a refusal the editor's client side is reset, and nothing is said about land or seeds.
    if (result != eErrorId::Success) return void(editor.Call("ResetDataCS", std::int32_t{0}));
    land::TellChanges();
    // The farm has changed for both editors. The other one follows too and keeps what it was
    // trying.
    getting::TellEditors();
    if (!manager) return;
    manager->Call("ModifyPlayCS", std::int32_t{0});
    // Taken out of the editor so that the next submit doesn't tell them again. The local vector
    // stays alive until the call below, which points into it, is over.
    const std::vector<SeedData> seeds = std::exchange(editor.seeds, {});
    if (!seeds.empty())
        manager->Call("N_ReturnSeedListCS", NArray{seeds.data(), static_cast<std::uint32_t>(seeds.size())});
}

// Questions about all land

void CheckOwnGroupC(Twin&, std::int32_t& group, std::int32_t& owns) {
    owns = blocks::OwnedOf(group) != nullptr;
}
void CheckOwnPkeyC(Twin&, std::int32_t& pkey, std::int32_t& owns) {
    const auto* row = blocks::RowOf(pkey);
    // Owning some land of the group isn't enough: the row that is owned has to be the very one
    // that was asked for.
    owns = row && blocks::OwnedOf(row->GroupId) == row;
}

// Both editors register the same functions through this, each working on the Edit in its own twin.
void DescribeEditor(TwinClass& twins) {
    twins.Function("ResetDataC", &Editor::ResetDataC);
    twins.Function("GetBlockDataC", &Editor::GetBlockDataC);
    twins.Function("CheckAddBlockC", &Editor::CheckAddBlockC);
    twins.Function("CheckCanPlaceC", &Editor::CheckCanPlaceC);
    twins.Function("AddBlockC", &Editor::AddBlockC);
    twins.Function("RemoveBlocksByIndex", &Editor::RemoveBlocksByIndex);
    twins.Function("RemoveBlocksByBlockData", &Editor::RemoveBlocksByBlockData);
    twins.Function("RemoveBlockByPkey", &Editor::RemoveBlockByPkey);
    twins.Function("SetDataOKC", &Editor::SetDataOKC);
    twins.Function("SetDataCancelC", &Editor::SetDataCancelC);
    twins.Function("CheckModifyC", &Editor::CheckModifyC);
    // Submitting is possible exactly when something kept has changed, so this is the same question
    // under another name.
    twins.Function("CheckSubmitC", &Editor::CheckModifyC);
    twins.Function("GetLicenceC", &Editor::GetLicenceC);
    twins.Function("UpdateRemoveBuildingIDsC", &Editor::UpdateRemoveBuildingIDsC);
    twins.Function("LoopRemoveBuildingIDsC", &Editor::LoopRemoveBuildingIDsC);
    twins.Function("CheckBuildingProducingC", &Editor::CheckBuildingProducingC);
    twins.Function("CheckBlockGroupInUseC", &Editor::CheckBlockGroupInUseC);
    twins.Function("CheckOwnGroupC", &CheckOwnGroupC);
    twins.Function("CheckOwnPkeyC", &CheckOwnPkeyC);
    twins.Request("SubmitC", &Editor::Submit, &TellSubmitted);
}

// Adds no state, just a class of its own for the twin; TellEditors can therefore treat either one
// as an Editor.
struct DBSetManager : Editor {};
TWIN(DBSetManager) {
    DescribeEditor(twins);
    twins.Function(
        "CheckBuildingProducingByDBGroupC", +[](Twin&, std::int32_t& group, std::int32_t& busy) {
            // Asks about the farm as it is, whatever is being tried in the editor.
            busy = CountBusy([&](const UpdateBuilding& building) {
                return !buildings::IsStored(building) && building.Position.Group == group;
            });
        });
    twins.Function(
        "GetDomainBlockSpace", +[](Twin&, std::int32_t& pkey, std::int32_t& space) {
            const auto* row = blocks::RowOf(pkey);
            space = row ? row->Space : 0;
        });
}

struct UIDomainblockSetC : Editor {};
TWIN(UIDomainblockSetC) {
    DescribeEditor(twins);
}

}  // namespace

void getting::TellEditors(std::int32_t opened) {
    for (const char* name : {"DBSetManager", "UIDomainblockSetC"}) {
        // The cast holds because both names belong to twins derived from Editor. An editor that
        // isn't there is skipped.
        auto* editor = static_cast<Editor*>(FindTwin(name));
        if (!editor) continue;
        // Before the calls, so that a client that asks again when it is told to reset gets the
        // layout already brought up to date. A negative slot means that none was opened.
        editor->edit.Follow(opened);
        editor->Call("ResetDataCS", std::int32_t{0});
        editor->Call("UpdateRedPointCS", std::int32_t{0});
    }
}
