/*
 * Draws the cells of an order and the rows they stand in. A row gets its cells from
 * UIGalleonOrder, hands one to each of its views and shows how many are done. Later a single cell
 * can be drawn again by its index, followed by the count. A tap on an open cell goes back to
 * UIGalleonOrder, which shows the tip.
 */
#include "bigmap/galleon/UIGalleonOrder_RequestItemGroup.h"

#include <algorithm>

#include "bigmap/galleon/PlayerGalleonOrderData.h"
#include "bigmap/galleon/UIGalleonOrder.h"
#include "common/AnimUtility.h"
#include "data/StringReader.h"
#include "engine/core/Log.h"
#include "engine/motion/Animator.h"
#include "engine/ui/graphics/Text.h"
#include "ui/look/AutoRawImage.h"

COMPONENT(UIGalleonOrder_RequestItem);
COMPONENT(UIGalleonOrder_RequestItemGroup);

// A cell

void UIGalleonOrder_RequestItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _anim, _mainIcon, _animIcons, _numText);
    BIND_HANDLERS(bind, onClick);
}

void UIGalleonOrder_RequestItem::deploy(UIGalleonOrder* galleonUi, const Cell& cell, bool withAnim) {
    _galleonUi = galleonUi;
    _requestItemData = cell;
    // A missing cell hides its view but is still stored, so requestItemData tells callers that
    // there is none.
    object->SetActive(cell != nullptr);
    if (!cell) return;
    const std::string icon = cell->resData().iconPath();
    _mainIcon->Reload(icon);
    updateDeployCount();
    // The falling icons are seen only while a cell is being finished, so they are loaded just for
    // that.
    if (cell->isDone() && withAnim)
        for (const auto& falling : _animIcons)
            falling->Reload(icon);
    // Set before the animation starts, so that the end callback has the last word even if it runs
    // at once.
    _playingAnim = true;
    AnimUtility::PlayAnimAndDisableWhenEnd(_anim,
                                           cell->isDone() ? "UIANI_Bucket_Finish" : "UIANI_Bucket_Ongoin",
                                           withAnim ? 0 : 1, 0, {this, [this] { _playingAnim = false; }});
}

// Needs a cell: callers check requestItemData first. Having exactly the amount asked is enough, so
// 5 of 5 is white and 4 of 5 red.
void UIGalleonOrder_RequestItem::updateDeployCount() {
    constexpr Color enough{1, 1, 1, 1}, tooFew{0.996f, 0.216f, 0.189f, 1};
    const ResData& asked = _requestItemData->resData();
    _numText->SetText(std::to_string(asked.count));
    _numText->SetColor(asked.playerOwneCount() >= static_cast<std::uint32_t>(asked.count) ? enough : tooFew);
}

void UIGalleonOrder_RequestItem::onClick() {
    // Done cells give no tip, and so no way to pay for them again.
    if (_galleonUi && _requestItemData && !_requestItemData->isDone()) _galleonUi->showRequestTip(*this);
}

// A row

void UIGalleonOrder_RequestItemGroup::Bind(Binder& bind) {
    BIND_FIELDS(bind, _titleAnim, _numberText, _requestItems);
}

void UIGalleonOrder_RequestItemGroup::deploy(UIGalleonOrder* galleonUi, Cells cells) {
    _requestItemDatas = std::move(cells);
    object->SetActive(!_requestItemDatas.empty());
    if (_requestItemDatas.empty()) return Log::Error("沒有帆船訂單資料！");
    // Every view is deployed, with null where the row has no cell, so nothing remains from an
    // earlier order.
    for (std::size_t i = 0; i < _requestItems.size(); ++i)
        _requestItems[i]->deploy(galleonUi, i < _requestItemDatas.size() ? _requestItemDatas[i] : nullptr,
                                 false);
    deployCompleteCount(false);
}

bool UIGalleonOrder_RequestItemGroup::deployCompleteCount(bool withAnim, std::optional<int> completeCount) {
    const auto total = static_cast<int>(_requestItemDatas.size());
    // A missing cell counts in the total but not as done, so a row with two done and one missing
    // shows 2 of 3 and is not full, just as the order itself counts it.
    const int count = completeCount.value_or(static_cast<int>(
        std::ranges::count_if(_requestItemDatas, [](const auto& cell) { return cell && cell->isDone(); })));
    _numberText->SetText(StringReader::GetSomeOfAll(count, total));
    const bool isFull = count >= total;
    // The finished title has two clips, one for the moment it fills and one for a row that was
    // full already.
    const char* full = withAnim ? "UIANI_TitleFinish" : "UIANI_TitleFinished";
    AnimUtility::PlayAnimAndDisableWhenEnd(_titleAnim, isFull ? full : "UIANI_TitleOngoing",
                                           withAnim ? 0 : 1);
    return isFull;
}

void UIGalleonOrder_RequestItemGroup::deploySingleItem(UIGalleonOrder* galleonUi, int index, bool withAnim) {
    if (index < 0 || index >= std::ssize(_requestItems)) return;
    UIGalleonOrder_RequestItem& item = *_requestItems[index];
    // The view gets back the cell it holds; what is new is the done mark, read again from the
    // shared data.
    item.deploy(galleonUi, item.requestItemData(), withAnim);
}
