/*
 * Shows one shared tip window beside a target element. Each static entry goes through Begin, which
 * opens the window, remembers the target and hides what an earlier tip may have left. The entry
 * then chooses the visible rows, fills them and calls SettingPosition last, since the place
 * depends on the final size. An offset has to be set before that, and hiding the window clears it.
 */
#include "ui/tips/UITips.h"

#include <algorithm>
#include <cmath>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/controls/Letters.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"
#include "ui/tips/UIQuestTipReward.h"

COMPONENT(UITips);

namespace {

constexpr float TIP_AND_TARGET_EXTRA_HEIGHT = 10;

/// How wide the texts are, by the letters of the longest.
float WidthFor(int letters) {
    constexpr int FIRST_TEXT_LENGTH = 4, SECOND_TEXT_LENGTH = 7, THIRD_TEXT_LENGTH = 9;
    constexpr float FIRST_TEXT_WIDTH = 100, SECOND_TEXT_WIDTH = 160, THIRD_TEXT_WIDTH = 200,
                    MAX_TEXT_WIDTH = 252;
    // For example, 4 letters give 100, 5 give 160, 9 give 200 and 10 give 252.
    if (letters <= FIRST_TEXT_LENGTH) return FIRST_TEXT_WIDTH;
    if (letters <= SECOND_TEXT_LENGTH) return SECOND_TEXT_WIDTH;
    return letters <= THIRD_TEXT_LENGTH ? THIRD_TEXT_WIDTH : MAX_TEXT_WIDTH;
}

std::string OwnedText(std::int64_t count) {
    return StringReader::GetString(1880039, count);
}

}  // namespace

void UITips::Bind(Binder& bind) {
    UIBase::Bind(bind);
    BIND_FIELDS(bind, BaseObjTransform, Title, ContentText, StockText, Msg, DefaultItemTemplate);
}

UITips* UITips::Instance() {
    return UIManager::GetUI<UITips>();
}

void UITips::CloseTip() {
    UIManager::CloseUI<UITips>();
}

void UITips::SetTipOffset(Vector3 offset) {
    if (UITips* tips = Instance()) tips->_offsetPos = offset;
}

bool UITips::Show(bool show, const Opening& open) {
    // Only a window that is really open is reset. Hiding one that is already closed leaves an
    // offset stored for the next tip untouched.
    if (!show && isShow()) {
        _offsetPos = {0, 0, 0};
        updateTipText("", "", "");
    }
    return UIBase::Show(show, open);
}

UITips* UITips::Begin(Object* targetObj) {
    UITips* tips = Instance();
    // Checked before anything changes, so a bad target leaves an open tip as it is. The callers
    // stop on null, and SettingPosition relies on the target having a rect.
    if (!tips || !targetObj || !targetObj->Rect()) return nullptr;
    tips->Show(true);
    tips->_targetObj = targetObj;
    tips->Msg->object->SetActive(false);
    // Lines of an earlier reward tip are only hidden; the next fill uses them again.
    tips->DefaultItemTemplate.clear();
    return tips;
}

void UITips::ShowTip(TipType useTipType, Object* targetObj, std::int32_t showItemPKey) {
    UITips* tips = Begin(targetObj);
    const bool isItem = useTipType == TipType::Text_ItemPKey || useTipType == TipType::Text_ItemHasCount;
    if (tips && isItem) tips->ShowItem(useTipType, showItemPKey);
}

void UITips::ShowItem(TipType useTipType, std::int32_t itemPKey) {
    const bool saysCount = useTipType == TipType::Text_ItemHasCount;
    Title->object->SetActive(true);
    ContentText->object->SetActive(true);
    // Set for each tip, as the row may still be hidden or shown from the one before.
    StockText->object->SetActive(saysCount);
    if (const auto item = GameDataManager::GetData<Itemlist>(itemPKey, Key::Any)) {
        updateTipText(StringReader::GetString(item->ItemName), StringReader::GetString(item->ItemDesc),
                      saysCount ? OwnedText(Reward::GetPlayerHaveNum(itemPKey)) : "");
    }
    SettingPosition();
}

void UITips::ShowTip(TipType useTipType, Object* targetObj, const std::string& title,
                     const std::string& content, std::int32_t hasCount) {
    UITips* tips = Begin(targetObj);
    if (!tips) return;
    const auto is = [useTipType](TipType one, TipType other) {
        return useTipType == one || useTipType == other;
    };
    tips->Title->object->SetActive(is(TipType::Text, TipType::Text_OnlyTitle));
    tips->ContentText->object->SetActive(is(TipType::Text, TipType::Text_OnlyContent));
    // A count of 0 is still shown, while the default of -1 hides the row.
    tips->StockText->object->SetActive(hasCount >= 0);
    tips->updateTipText(title, content, hasCount >= 0 ? OwnedText(hasCount) : "");
    tips->SettingPosition();
}

void UITips::ShowTipReward(TipType useTipType, Object* targetObj, std::int32_t rewardID,
                           const std::string& tipMsg) {
    UITips* tips = Begin(targetObj);
    if (!tips) return;
    // A reward tip has no use for these rows, which an earlier text tip may have left visible.
    for (Text* text : {tips->Title.Get(), tips->ContentText.Get(), tips->StockText.Get()})
        text->object->SetActive(false);
    if (useTipType == TipType::Reward)
        tips->DefaultItemTemplate.fill(
            RewardService::GetRewards(rewardID, false, false),
            [](UIQuestTipReward& line, const Reward& reward) { line.Display(reward); });
    if (!tipMsg.empty()) {
        Object* message = tips->Msg->object;
        tips->Msg->SetText(tipMsg);
        message->SetActive(true);
        // Moved to the end on each call, because fill may just have added copies under the same
        // parent, and they would otherwise come after the message.
        message->SetSiblingIndex(message->Parent()->ChildCount() - 1);
    }
    tips->SettingPosition();
}

void UITips::updateTipText(const std::string& title, const std::string& content,
                           const std::string& itemStock) {
    // All three rows get the width of the longest: a title of 4 letters over a content of 12 makes
    // each 252 wide. Empty texts count as 0, so clearing them brings the rows back to 100.
    const int longest = std::max({Letters::Count(title), Letters::Count(content), Letters::Count(itemStock)});
    const auto put = [width = WidthFor(longest)](Text& row, const std::string& text) {
        row.SetText(text);
        UIRect& rect = *row.object->Rect();
        // Only the width is set here; the height stays what it was.
        rect.SetSize({width, rect.Size().y});
    };
    put(*Title, title);
    put(*ContentText, content);
    put(*StockText, itemStock);
}

/// Above the target, within the screen.
void UITips::SettingPosition() {
    const Object* target = _targetObj;
    if (!target) return;
    // The texts and rows have just changed, so the layout is brought up to date before the size is
    // read. Otherwise the tip would be placed by its former size.
    Interface::LayoutNow(*BaseObjTransform->object);
    const Vector2 size = BaseObjTransform->Size(), half = Interface::Root()->Rect()->Size() / 2.0f;
    const Rect area = target->Rect()->ScreenRect();
    // The target's centre, in this window's own coordinates. The limits below run from -half to
    // half, so they take the origin to be the middle of the screen.
    Vector2 place = object->Rect()->ScreenToLocal({area.x + area.width / 2, area.y + area.height / 2});
    // Keeps the sides on screen. With half a screen of 640 and a tip 252 wide, a target at 600
    // would need 726, so the tip goes to 514; at -600 it goes to -514.
    if (size.x / 2 + std::abs(place.x) >= half.x) place.x = std::copysign(half.x - size.x / 2, place.x);
    const float distance = target->Rect()->Size().y / 2 + TIP_AND_TARGET_EXTRA_HEIGHT;
    // Takes half a screen of 360, a tip 100 high and a target 60 high, so a distance of 40. A
    // target at 100 needs 240, which fits, and the tip's centre goes to 190, leaving a gap of 10.
    // At 250 it would need 390, so the centre goes to 310 and the top edge touches the screen's.
    if (place.y + size.y + distance >= half.y)
        place.y = half.y - size.y / 2;
    else
        place.y += size.y / 2 + distance;
    // Added after the limits, so they don't hold back the caller's offset.
    BaseObjTransform->SetAnchoredPosition(place + Vector2(_offsetPos));
}
