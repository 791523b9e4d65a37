#pragma once

#include <memory>
#include <vector>

#include "data/rows/BuildingsRows.h"
#include "native/NativeSingleton.h"
#include "native/TNativeCacheFunction.h"
#include "protocol/records/BlockSetRecords.h"
#include "ui/UIBase.h"

class Button;
class GridLayout;
class ScrollView;
class Text;
class Toggle;
class ToggleGroup;
class UIDomainBlockIndexItem;
class UIDomainBlockItem;
class UIDomainBlockListItem;
class UIDomainBlockUpgrade;
class UIRedPointCount;

/// The window of the older editor. All that it does is done by the component inside.
class UIDomainblockSet : public UIBase {};

/// The older editor of the land blocks. The game library keeps the set that is being edited: what is changed
/// is kept by the next `SetDataOKC` and dropped by the next `SetDataCancelC`.
class UIDomainblockSetC : public NativeSingleton<UIDomainblockSetC> {
public:
    using BlockData = BlockSetRecords::BlockData;
    using RemoveBuildingData = BlockSetRecords::RemoveBuildingData;
    using CheckCanPlaceData = BlockSetRecords::CheckCanPlaceData;

    static UIDomainblockSetC* Instance() { return _instance(); }

    /// What is being laid; null for nothing.
    std::unique_ptr<BlockData> _EditBlockData;
    /// The slot that it has come from; -1 for land from the list.
    int _EditBlockIndex = -1;
    /// Each block tells what it yields.
    static inline bool _ShowParam = false;

    BlockData& SetEditBlockData(int index, std::int32_t pkey, int rotation);
    /// Takes away what the edited block would cover.
    void UpdateEditData();
    /// Shows everything anew.
    void UpdateDomainBlock();
    void OpenUpgrade(const DomainBlockList& row);

    // Called by the library

    void ResetDataCS();
    void UpdateRedPointCS();

    void Bind(Binder& bind) override;

    // The edited set

    struct ResetDataC : TNativeCacheFunction<UIDomainblockSetC, ResetDataC> {};
    struct SetDataOKC : TNativeCacheFunction<UIDomainblockSetC, SetDataOKC> {};
    struct SetDataCancelC : TNativeCacheFunction<UIDomainblockSetC, SetDataCancelC> {};
    /// Gives 1 when something was changed and not submitted.
    struct CheckModifyC : TNativeCacheFunction<UIDomainblockSetC, CheckModifyC, std::int32_t> {};
    /// Gives 1 when it may be submitted.
    struct CheckSubmitC : TNativeCacheFunction<UIDomainblockSetC, CheckSubmitC, std::int32_t> {};
    /// Gives 1 or more when a building is producing.
    struct CheckBuildingProducingC
        : TNativeCacheFunction<UIDomainblockSetC, CheckBuildingProducingC, std::int32_t> {};
    struct SubmitC : TNativeCacheFunction<UIDomainblockSetC, SubmitC> {};

    // Slots

    /// Slot: gives what lies there.
    struct GetBlockDataC : TNativeCacheFunction<UIDomainblockSetC, GetBlockDataC, BlockData> {};
    /// Slot, block, rotation: gives the `licence` 1 when it may lie there.
    struct CheckAddBlockC : TNativeCacheFunction<UIDomainblockSetC, CheckAddBlockC, BlockData> {};
    struct AddBlockC : TNativeCacheFunction<UIDomainblockSetC, AddBlockC, BlockData> {};
    struct RemoveBlocksByIndex : TNativeCacheFunction<UIDomainblockSetC, RemoveBlocksByIndex, std::int32_t> {
    };
    /// Takes out what the block would cover.
    struct RemoveBlocksByBlockData
        : TNativeCacheFunction<UIDomainblockSetC, RemoveBlocksByBlockData, BlockData> {};
    struct CheckCanPlaceC : TNativeCacheFunction<UIDomainblockSetC, CheckCanPlaceC, CheckCanPlaceData> {};
    struct GetLicenceC : TNativeCacheFunction<UIDomainblockSetC, GetLicenceC, NArray> {};

    // Buildings that the set pushes into storage

    struct UpdateRemoveBuildingIDsC : TNativeCacheFunction<UIDomainblockSetC, UpdateRemoveBuildingIDsC> {};
    /// The next `RemoveBuildingData` after the given one; null begins and ends the walk.
    struct LoopRemoveBuildingIDsC : TNativeCacheFunction<UIDomainblockSetC, LoopRemoveBuildingIDsC, NPtr> {};

    // Questions about a group or block: key, 0: give the answer

    struct CheckOwnGroupC
        : TNativeCacheFunction<UIDomainblockSetC, CheckOwnGroupC, std::int32_t, std::int32_t> {};
    struct CheckOwnPkeyC
        : TNativeCacheFunction<UIDomainblockSetC, CheckOwnPkeyC, std::int32_t, std::int32_t> {};
    struct CheckBlockGroupInUseC
        : TNativeCacheFunction<UIDomainblockSetC, CheckBlockGroupInUseC, std::int32_t, std::int32_t> {};

    struct BuyOrUpgrade : TNativeCacheFunction<UIDomainblockSetC, BuyOrUpgrade, std::int32_t> {};

protected:
    void Created() override;
    void Enabled() override;

private:
    void EndEdit();
    void UpdateOverlay();
    void UpdateEditBar();
    void UpdateSubmit();
    void UpdateMarkers();
    void UpdateList();
    bool BelongsOnPage(const DomainBlockList& row, std::vector<std::int32_t>& seen) const;

    void ShowParams(bool show);
    void ChoosePage(int page);
    void BtnClick_Exit();
    void BtnClick_OK();
    void BtnClick_Cancel();
    void BtnClick_Recycle();
    void BtnClick_Rotate();
    void BtnClick_Upgrade();
    void BtnClick_Submit();
    void Submit();

    Ref<Toggle> _toggleParam;
    Ref<GridLayout> _domainBlockRoot, _domainBlocIndexkRoot, _domainBlocEditorRoot;
    Ref<UIDomainBlockItem> _domainBlockItem;
    Ref<UIDomainBlockIndexItem> _domainBlockIndexItem;
    Ref<UIDomainBlockListItem> _listItem, _editorPreview;
    Ref<ScrollView> _listScrollRect;
    Ref<Text> _textTypeCount;
    Ref<Object> nothing, _removeBuildingRoot, _removeBuildingItem, _editorDragEvent, _editorBarRoot,
        _editorRecycle, _editorInfo, _editorUpgrade;
    Ref<Button> _editorOK, _submit;
    Ref<ToggleGroup> _tabToggles;
    Ref<UIDomainBlockUpgrade> _upgrade;
    std::vector<Ref<UIRedPointCount>> _RedPoints;  // what can grow, what can be got

    std::vector<Ref<UIDomainBlockItem>> _blockItemList;  // by slot
    int _curPage = 0;
};
