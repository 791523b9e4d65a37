/*
 * Asks whether to pay for one unlock step. Open turns the step's row into a cost list, a required
 * level and a half key, and ShowCost draws from the first two; changes of currency, stored items
 * or level run it again. A submit goes through CheckItemCostUtility, whose callback closes the
 * window and calls what was given to Open. An unlock event for the same step closes the window
 * without that call.
 */
#include "ui/confirm/UIUnlockConfirm.h"

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/PlayerHas.h"
#include "data/resources/RowGroups.h"
#include "engine/core/life/Guarded.h"
#include "engine/ui/graphics/Text.h"
#include "events/PlayerEvents.h"
#include "ui/UIManager.h"
#include "ui/confirm/CheckItemCostUtility.h"
#include "ui/confirm/Mes.h"
#include "ui/look/AutoRawImage.h"
#include "ui/tips/TipOperate.h"
#include "ui/widgets/UIItemIcon.h"

using ConfirmBoxUI::Mes;

COMPONENT(UIUnlockConfirm);
COMPONENT(UIUnlockConfirmMaterialItem);

namespace {

// The currency comes before the items. An amount of 0 or less, an item key of 0 and entries that
// ResData itself tests as false are left out, so the list can be empty.
std::vector<ResData> CostOf(const UnlockResourseList& step) {
    std::vector<ResData> cost;
    if (step.CurencyVariable02 > 0)
        cost.push_back(ResData::NewCurrency(static_cast<Protocol::eCurrencyType>(step.CurencyVariable01),
                                            step.CurencyVariable02));
    for (const ItemCount& item : ItemsOf(step))
        if (item.pkey != 0) cost.push_back(ResData::NewItem(item.pkey, item.count, false));
    std::erase_if(cost, [](const ResData& resData) { return !resData; });
    return cost;
}

}  // namespace

void UIUnlockConfirm::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, _title, _context, _submitBtnText, _lvNotEnoughtText, _icon, _submitBtn, _noMaterial,
                _materialItem0);
    BIND_HANDLERS(bind, BtnClick_Submit);
}

void UIUnlockConfirm::RegisterEvent() {
    Listen<OnAnyCurrencyChanged, OnStorageItemModified, OnLevelChanged>(&UIUnlockConfirm::ShowCost);
    Listen(&UIUnlockConfirm::HandleUnlocked);
}

void UIUnlockConfirm::Open(const UnlockResourseList& data, const std::string& contextText,
                           const std::string& btnText, Callback<void()> onEndFunc) {
    // Stays false if an exception leaves setData early, and the half-filled window is then closed.
    bool isFilled = false;
    _onEndFunc = std::move(onEndFunc);
    Guarded("filling the unlock window", object, [&] {
        setData(data, contextText, btnText);
        isFilled = true;
    });
    if (!isFilled) Close();
}

void UIUnlockConfirm::setData(const UnlockResourseList& data, const std::string& contextText,
                              const std::string& btnText) {
    _title->SetText(StringReader::GetString(data.UiTextTitle));
    _context->SetText(contextText);
    _submitBtnText->SetText(btnText);
    _icon->Reload(data.UnlockIcon._String());
    _requests = CostOf(data);
    _requireLevel = data.RequireLevel;
    _step = GameDataManager::HalfKey(data.Pkey);
    // Has to come last, as it reads _requests and _requireLevel.
    ShowCost();
}

void UIUnlockConfirm::ShowCost() {
    _materialItem0.fill(
        _requests, [](UIUnlockConfirmMaterialItem& item, const ResData& resData) { item.setData(resData); });
    ShowLevel();
}

void UIUnlockConfirm::ShowLevel() {
    // Reaching the level is enough: with 10 required, 10 shows the submit button and 9 the level
    // text instead.
    const bool isHighEnough = static_cast<std::int32_t>(PlayerHas(Owned::Level, 0)) >= _requireLevel;
    _submitBtn->SetActive(isHighEnough);
    // Hidden while the level is too low, so the two hints never show together.
    _noMaterial->SetActive(isHighEnough && !CheckItemCostUtility::JustCheck(_requests));
    _lvNotEnoughtText->object->SetActive(!isHighEnough);
    if (!isHighEnough) _lvNotEnoughtText->SetText(Mes(30015, _requireLevel).str);
}

/// On a slow line a second tap asks again before the answer is there.
void UIUnlockConfirm::HandleUnlocked(const OnFeatureUnlockSucceed& unlocked) {
    // Unlocks of other steps leave the window open. Both sides are half keys, as setData stored
    // _step that way.
    if (GameDataManager::HalfKey(unlocked.PKeyUnlock) == _step) Close();
}

void UIUnlockConfirm::BtnClick_Submit() {
    CheckItemCostUtility::Check(_requests, true, true, {this, [this] {
                                                            // Copied because onEndFunc may open this window
                                                            // again, and Open would then overwrite the field
                                                            // whose function is still running.
                                                            const auto onEndFunc = _onEndFunc;
                                                            Close();
                                                            onEndFunc();
                                                        }});
}

void UIUnlockConfirmMaterialItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, _icon, _finishTag, _tip);
}

void UIUnlockConfirmMaterialItem::setData(const ResData& resData) {
    _icon->ShowPicture(resData.iconPath());
    const std::uint32_t owned = resData.playerOwneCount();
    // Having exactly the count is enough: 5 of 5 shows the tag, 4 of 5 doesn't.
    const bool isEnough = static_cast<std::int64_t>(owned) >= resData.count;
    _icon->ShowText(StringReader::GetOwnedOfNeeded(owned, resData.count));
    _finishTag->SetActive(isEnough);
    // Items get a tip looked up by their key; other resources show just their name.
    if (resData.isResType_item())
        _tip->UpdateTipItemData(TipType::Text_ItemPKey, resData.itemListPKey());
    else
        _tip->UpdateTipData(TipType::Text_OnlyTitle, resData.displayName(), "");
}
