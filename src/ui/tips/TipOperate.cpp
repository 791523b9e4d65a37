/*
 * Keeps what the next tip will tell and hands it to the shared UITips window on a tap. The Update
 * methods only store data; ShowTip later picks the UITips call that suits the stored type. While
 * the type is None, a tap just closes whatever tip is open.
 */
#include "ui/tips/TipOperate.h"

#include <utility>

#include "data/StringReader.h"
#include "engine/core/Binder.h"
#include "engine/core/Log.h"
#include "ui/tips/UITips.h"
#include "ui/tips/UITipsBackGround.h"

COMPONENT(TipOperate);

void TipOperate::Bind(Binder& bind) {
    BIND_FIELDS(bind, tells);
}

void TipOperate::UpdateTipItemData(TipType useTipType, std::int32_t showItemPKey) {
    _tipType = useTipType;
    _itemPKey = showItemPKey;
    // A message belongs to reward tips only, so one left from earlier is cleared.
    _tipMsg.clear();
}

void TipOperate::UpdateTipData(TipType useTipType, std::string title, std::string content,
                               std::int32_t hasCount) {
    _tipType = useTipType;
    _title = std::move(title);
    _content = std::move(content);
    _hasCount = hasCount;
    _tipMsg.clear();
}

void TipOperate::UpdateTipRewardData(TipType useTipType, std::int32_t rewardListId, std::string tipMsg) {
    _tipType = useTipType;
    _rewardID = rewardListId;
    _tipMsg = std::move(tipMsg);
}

void TipOperate::Click(PointerEvent&) {
    // Closing comes first: UITips forgets its offset and texts when it is hidden, so the new ones
    // must be handed over afterwards.
    UITips::CloseTip();
    // A text from the window's file wins at each tap over whatever the Update methods stored.
    if (tells != 0) UpdateTipData(TipType::Text_OnlyContent, "", StringReader::GetString(tells));
    if (_tipType == TipType::Reward) Log::Info("_rewardID = {}", _rewardID);
    if (_tipType == TipType::Text_ItemPKey || _tipType == TipType::Text_ItemHasCount)
        Log::Info("_itemPKey = {}", _itemPKey);
    ShowTip();
    if (_tipType != TipType::None) UITipsBackGround::UpdateTipMaskObj(true, nullptr);
}

void TipOperate::UpdateTipDataForLoop() {
    const UITips* tips = UITips::Instance();
    // The tip window is shared, so without comparing the target this element would overwrite
    // another one's tip.
    if (tips && tips->isShow() && tips->GetNowShowTipObject() == object) ShowTip();
}

void TipOperate::ShowTip() {
    // The offset must be set before the tip is shown, because that is when the position is worked
    // out. The exchange leaves zero behind, so it serves once.
    if (_tipType != TipType::None) UITips::SetTipOffset(std::exchange(_offset, Vector3(0)));
    switch (_tipType) {
        case TipType::None:
            return;
        case TipType::Text_ItemPKey:
        case TipType::Text_ItemHasCount:
            return UITips::ShowTip(_tipType, object, _itemPKey);
        case TipType::Text:
        case TipType::Text_OnlyTitle:
        case TipType::Text_OnlyContent:
            return UITips::ShowTip(_tipType, object, _title, _content, _hasCount);
        case TipType::Reward:
            return UITips::ShowTipReward(_tipType, object, _rewardID, _tipMsg);
    }
}
