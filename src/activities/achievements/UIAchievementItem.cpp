/*
 * Fills one row of the achievement list and asks for its reward when the player taps. Reload keeps
 * the achievement's key and the reward's id, and BtnClick_Receive uses these later, so a row that
 * is filled anew asks for the achievement it now shows. The free functions and GetItemName turn a
 * condition's type, parameter and counts into words and amounts for the texts.
 */
#include "activities/achievements/UIAchievementItem.h"

#include <algorithm>
#include <cmath>

#include "activities/Claims.h"
#include "activities/achievements/AchievementRequests.h"
#include "activities/achievements/PlayerAchievements.h"
#include "activities/achievements/UIAchievement.h"
#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/BuildingsRows.h"
#include "data/rows/ItemsRows.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"
#include "ui/UIManager.h"
#include "ui/look/AutoRawImage.h"
#include "ui/widgets/UIMissionRewardIcon.h"

COMPONENT(UIAchievementItem);

void UIAchievementItem::Bind(Binder& bind) {
    BIND_FIELDS(bind, tittleText, contentText, processText, iconImage, processSlider, starObject,
                finishObject, rewardObject, receiveObject, sliderLightObject, starToggle, rewardIcon,
                receiveButton);
    BIND_HANDLERS(bind, BtnClick_Receive);
}

namespace {

/// What is counted in small units is shown in thousands.
bool IsInThousands(std::int32_t conditionType) {
    return conditionType == 14 || conditionType == 28;
}
StringHelper::Shown Amount(std::int32_t count, bool inThousands) {
    // Rounds to tens first, so that thousands have two decimals at most: 12346 becomes 1234.6,
    // then 1235, then 12.35. In the default rounding mode a half goes to the even neighbour, so
    // 12345 gives 12.34.
    if (inThousands) return std::nearbyint(count / 10.0) / 100;
    return count;
}

std::string GetCurrencyName(std::int32_t type) {
    using enum Protocol::eCurrencyType;
    switch (Protocol::eCurrencyType{static_cast<std::uint32_t>(type)}) {
        case Coin:
            return StringReader::GetString(1000003);
        case TradeGrass:
            return StringReader::GetString(1800049);
        case TradeSand:
            return StringReader::GetString(1800050);
        case TradeIce:
            return StringReader::GetString(1800051);
        default:
            return "";
    }
}

/// Tasks of the day, and of the season.
std::string GetTaskName(std::int32_t type) {
    return type == 4 ? StringReader::GetString(1810258) : type == 3 ? StringReader::GetString(1810342) : "";
}

std::string GetLandName(std::int32_t group) {
    // The name comes from the first row of the group; a group without rows has an empty name.
    const auto land = GameDataManager::FirstRow<DomainBlockList>(
        [group](const DomainBlockList& row) { return row.GroupId == group; });
    return land ? StringReader::GetString(land->DomainName) : "";
}

}  // namespace

// The type decides what the parameter means: the key of an item, a currency, a group of land or a
// kind of task. A type without a case gives an empty string, which still goes into the description
// as an argument.
std::string UIAchievementItem::GetItemName(std::int32_t type, std::int32_t param) {
    switch (type) {
        case 2:
        case 6:
        case 7:
        case 8: {
            const auto item = GameDataManager::GetData<Itemlist>(param, Key::Full);
            return item ? StringReader::GetString(item->ItemName) : "";
        }
        case 4:
        case 5:
            return GetCurrencyName(param);
        case 10:
            return GetLandName(param);
        case 31:
            return GetTaskName(param);
        default:
            return "";
    }
}

void UIAchievementItem::Reload(const AchievementData& data) {
    constexpr std::int32_t ofAll = 800113;
    // Ends the wait that BtnClick_Receive began, so that the button can ask again. It happens at
    // each Reload, whatever the cause.
    _star.End();
    const AchievementList& row = data.configData;
    pKey = row.Pkey;
    _rewardId = data.rewardID;
    tittleText->SetText(StringReader::GetString(row.NameId));
    iconImage->Reload(row.ProfilePhoto._String());

    // The count may be past the star's target: 130 of 100 is shown as 100 of 100, in the text and
    // in the slider.
    const std::int32_t reached = std::min(data.curCount, data.curTotalCount);
    const bool inThousands = IsInThousands(row.ConditionType);
    const auto target = Amount(data.curTotalCount, inThousands);
    // A target of 0 would mean dividing by zero, so the slider is shown full instead.
    processSlider->SetValueQuietly(
        data.curTotalCount > 0 ? static_cast<float>(reached) / static_cast<float>(data.curTotalCount) : 1);
    contentText->SetText(
        StringReader::GetString(row.DescId, target, GetItemName(row.ConditionType, row.ConditionParam)));
    processText->SetText(StringReader::GetString(ofAll, Amount(reached, inThousands), target));

    starObject->SetActive(!data.isStateReceive);
    // The increment sits in the last use of the number, so both comparisons see the same star.
    // With three stars, one of them taken, the first toggle is on, the next two are off and the
    // others are hidden.
    for (std::int32_t star = 0; const auto& toggle : starToggle) {
        toggle->object->SetActive(star < data.configTotalStarCount);
        toggle->SetValueQuietly(star++ < data.curStarCount);
    }
    const bool isFinished = data.curStarCount == data.configTotalStarCount;
    finishObject->SetActive(isFinished);
    rewardObject->SetActive(!isFinished);
    receiveObject->SetActive(data.isStateReceive);
    if (sliderLightObject) sliderLightObject->SetActive(data.isStateReceive);

    const auto rewards = RewardService::GetRewards(data.rewardID, true, false);
    // The number of icons is fixed by the layout: spare ones are hidden, and rewards beyond the
    // last icon aren't shown.
    for (std::size_t i = 0; i < rewardIcon.size(); ++i) {
        rewardIcon[i]->object->SetActive(i < rewards.size());
        if (i < rewards.size()) rewardIcon[i]->SetInfo(rewards[i]);
    }
}

Vector3 UIAchievementItem::GetReceiveEffectStartPos() const {
    return receiveButton->object->transform.Position();
}

void UIAchievementItem::BtnClick_Receive() {
    const bool hasRoom = Claims::CheckStorageSizeEnough(
        _rewardId, +[] { UIManager::CloseUI<UIAchievement>(); });
    // The order matters: Begin is reached only when there is room. Otherwise the row would count
    // as having asked although nothing was sent, and no answer would come to end the wait.
    if (hasRoom && _star.Begin()) ZORProtocol::Achievement_Q_GetAchievementReward(pKey);
}
