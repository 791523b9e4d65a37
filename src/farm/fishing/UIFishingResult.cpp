/*
 * Shows the last catch, runs the weight dial and sends the rewards flying when the panel closes.
 * The catch is read from the static _result, which must be set before the panel is enabled.
 * Enabled restarts the clock and fills the texts, the picture and _weight; Update then moves the
 * needle each frame until NeedleAt reports that it rests. Disabled cleans up the model and the
 * buoy and starts the flights, so they happen however the panel gets hidden.
 */
#include "farm/fishing/UIFishingResult.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "data/GameDataManager.h"
#include "data/StringReader.h"
#include "data/resources/Reward.h"
#include "data/rows/ItemsRows.h"
#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "engine/math/Blend.h"
#include "engine/math/Rotation.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "events/FarmEvents.h"
#include "events/FlyToRequests.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"
#include "farm/fishing/FishingBuoy.h"
#include "farm/fishing/UIFishingSet.h"
#include "render/Render3DModel.h"
#include "ui/look/AutoRawImage.h"
#include "world/control/UIRenderModelTouch.h"

COMPONENT(UIFishingResult);

void UIFishingResult::Bind(Binder& bind) {
    BIND_FIELDS(bind, _fishName, _fishWeight, _playerEXP, _fishingEXP, _bonusCount, _fishWeightMeterRoot,
                _fishImage, _chest, modelTouch);
    BIND_HANDLERS(bind, OnExit);
}

void UIFishingResult::Created() {
    _renderTexture = Render3DModel::MakeTexture(*_fishImage);
    // The value is kept at 1 or more because NeedleAt divides by it.
    _weightMax = static_cast<float>(std::max(GameDataManager::GetVariableInteger(72, 1), 1));
}

void UIFishingResult::Enabled() {
    constexpr std::int32_t landed = 27000021;
    _time = 0;
    // _wasShown tells Disabled that there is something to clean up; _play lets UpdateWieght run
    // again after the needle of an earlier catch came to rest.
    _play = _wasShown = true;
    UpdateData();
    UIFishing::SetPlayerAction(landed);
    FishingBuoy::SetAction(FishingBuoy::ActionType::SW_fishing05_success);
    UIFishing::SetTipText(0);
}

// Without a result nothing is touched and the panel keeps its former contents.
void UIFishingResult::UpdateData() {
    constexpr std::int32_t times = 1810145;
    if (!_result) return;
    ShowFish();
    Log::Info("_result.Value.GetTreasureBoxItemPKey:{}", _result->GetTreasureBoxItemPKey);
    const auto chest = _result->GetTreasureBoxItemPKey > 0
                           ? GameDataManager::GetData<Itemlist>(_result->GetTreasureBoxItemPKey, Key::Full)
                           : std::nullopt;
    // The parent is switched, so the frame around the chest goes along with the icon. The same is
    // done for the bonus count, which shows only for more than one fish.
    _chest->object->Parent()->SetActive(chest.has_value());
    _chest->Reload(chest ? chest->ItemIcon._String() : "");
    _bonusCount->object->Parent()->SetActive(_result->GetFishItemCount > 1);
    _bonusCount->SetText(StringReader::GetString(times, _result->GetFishItemCount));
}

// Shows the fish and sets _weight, the target of the dial. If the item has no table row, both stay
// as they were.
void UIFishingResult::ShowFish() {
    const auto fish = GameDataManager::GetData<Itemlist>(_result->GetFishItemPKey, Key::Full);
    if (!fish) return;
    const auto& weights = _result->WeightList;
    // The count and the list come separately in the result, so the smaller one bounds the search.
    // With a count of 2 and weights 1200, 3450 and 9000, only the first two are looked at, and
    // 3450 becomes 3.45. With no weights the dial gets 0.
    const std::size_t count = std::min<std::size_t>(_result->GetFishItemCount, weights.size());
    const std::int32_t heaviest = count > 0 ? *std::max_element(weights.begin(), weights.begin() + count) : 0;
    _weight = static_cast<float>(std::max(heaviest, 0)) / 1000;

    RequestRender3DModel show;
    show.ModelPath = modelTouch->GoodsModelPath = fish->ItemModel._String();
    show.RenderTexture = _renderTexture;
    ZOREvent::Raise(show);
    _fishName->SetText(StringReader::GetString(fish->ItemName));
    _playerEXP->SetText(std::to_string(_result->GetExp));
    _fishingEXP->SetText(std::to_string(_result->GetFishingProExp));
    // The text starts at zero and is then raised by UpdateWieght along with the needle.
    _fishWeight->SetText("0");
}

// The dial

/// It swings past the weight and back, each time a little less.
UIFishingResult::Needle UIFishingResult::NeedleAt(float time, float weight, float fullTurn) {
    constexpr int keys = 8;
    const float turns = weight / fullTurn, rest = -360 * turns;
    // Light fish swing less: half a turn gives half the swing, and a full turn or more gives all
    // of it.
    const float swing = std::min(1.0f, turns);
    float offset = -45, keyTime = 1, step = 0.5f;
    float fromTime = 0, fromAngle = 0;
    for (int key = 0; key < keys; ++key) {
        // The last key has no offset, so the movement ends exactly at rest and the final return
        // causes no jump.
        const float angle = rest + swing * (key == keys - 1 ? 0 : offset);
        if (time <= keyTime) {
            // The weight is worked out from the angle, so the number always agrees with the
            // needle, even past the true weight.
            const float now = SmoothStep(fromAngle, angle, (time - fromTime) / (keyTime - fromTime));
            return {now, now / -360 * fullTurn, true};
        }
        fromTime = keyTime;
        fromAngle = angle;
        // The negative factor sends the next swing to the other side and shortens it to 70
        // percent: -45, 31.5, -22.05.
        offset *= -0.7f;
        // The step shrinks before it is added, so the keys lie at 1, 1.35, 1.595 seconds and so
        // on.
        keyTime += step *= 0.7f;
    }
    return {rest, weight, false};
}

void UIFishingResult::UpdateWieght() {
    if (!_play) return;
    _time += Clock::Delta();
    const Needle needle = NeedleAt(_time, _weight, _weightMax);
    // The frame in which the needle stops still writes the final angle and the exact weight below;
    // only the frames after it return early.
    _play = needle.isMoving;
    _fishWeightMeterRoot->transform.SetLocalRotation(Rotation::FromEuler({0, 0, needle.angle}));
    _fishWeight->SetText(fmt::format("{:.3f}", needle.weight));
}

// The end

void UIFishingResult::OnExit() {
    UIFishing::Switch<UIFishingSet>();
    ZOREvent::Raise(OnCatchSeen{});
}

void UIFishingResult::Disabled() {
    // Being hidden without having been shown must not cancel a model, remove the buoy or send
    // rewards. The exchange also makes sure that each showing is cleaned up once.
    if (!std::exchange(_wasShown, false)) return;
    ZOREvent::Raise(RequestCancelRender3DModel{});
    FishingBuoy::Remove();
    if (_result && _playerEXP && _fishImage && _chest) FlyHome();  // not while the window is thrown away
}

// Each reward starts from the place where the panel shows it. Experience is skipped when it is 0
// and the chest when there is none, while the fish always flies. The caller has checked _result
// and the widgets used here.
void UIFishingResult::FlyHome() const {
    const auto fly = [](std::int32_t item, const Object& from, eFlyEndType to) {
        RequestFlyObject request;
        request.ItemPKey = item;
        request.FlyObjPositionType = eFlyObjPositionType::UIObj;
        request.FromPosition = from.transform.Position();
        request.FlyEndType = to;
        ZOREvent::Raise(request);
    };
    if (_result->GetExp != 0) fly(Reward::ROLEEXP_ITEM_PKEY, *_playerEXP->object, eFlyEndType::Exp);
    fly(_result->GetFishItemPKey, *_fishImage->object, eFlyEndType::Bag);
    if (_result->GetTreasureBoxItemPKey >= 1)
        fly(_result->GetTreasureBoxItemPKey, *_chest->object, eFlyEndType::Bag);
}
