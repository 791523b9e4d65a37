/*
 * Takes a crop through its states, from standby over seeding and growing to its final look, then
 * to a harvest or a further round of growing. `SetSkipFrameEnable` adds up the time and, on active
 * frames, calls `Step`, which handles the present state and may move on to the next. Most clips
 * follow `aniTime`, but `Grow` works out its share from the plot's times and the server's clock.
 * Poses come from a `GPUSkinningPlayer` or else an `Animator`, and `aniLength` tells which clips
 * there are.
 */
#include "farm/plots/Crop.h"

#include <algorithm>
#include <cmath>

#include "data/GameDataManager.h"
#include "data/resources/Reward.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "events/FlyToRequests.h"
#include "events/ZOREvent.h"
#include "farm/plots/FarmlandData.h"
#include "player/PlayerData.h"
#include "player/PlayerProfile.h"
#include "render/skinning/GPUSkinningPlayer.h"
#include "session/TimeComponent.h"

COMPONENT(Crop);

static const std::string aniName_Seeding = "SW_crop01_seedling", aniName_Growing = "SW_crop02_growing",
                         aniName_final = "SW_crop03_final", aniName_Harvest = "SW_crop04_harvest",
                         aniName_Repeatedly = "SW_crop05_repeatedly";

std::optional<UpdatePlant> Crop::PlantData() const {
    return PlayerData::Of<FarmlandData>().GetTargetFarmData(DomainId, DomainObjId);
}

void Crop::Start() {
    if (SkipFrameManager::instance) SkipFrameManager::instance->Add(this);
    const auto plot = PlantData();
    if (plot) tableData = GameDataManager::GetData<FarmProductList>(plot->PKeyPlant, Key::Full);
    FindClips();
    // Without table data or clips the state stays `none`: `Step` isn't called, and `PlayHarvest`
    // removes the crop at once.
    if (tableData && !aniLength.empty()) SetState(cropState::standby);
}

void Crop::FindClips() {
    _baked = object->GetBelow<GPUSkinningPlayer>(true);
    // The position of a name in `AnimationsName` serves as its `CropState`. `Show` turns names
    // back into states by the same order.
    for (std::size_t state = 0; _baked && state < GPUSkinningPlayer::AnimationsName.size(); ++state)
        if (const float length = _baked->GetClipLength(static_cast<CropState>(state)); length > 0)
            aniLength[std::string(GPUSkinningPlayer::AnimationsName[state])] = length;
    if (!aniLength.empty()) return;
    CorpAni = object->GetBelow<Animator>(true);
    if (!CorpAni) return;
    for (const auto& clip : CorpAni->Clips())
        aniLength[clip->name] = clip->length;
    // Switched off once its clip lengths are read, since `Show` sets each pose by hand.
    CorpAni->SetOn(false);
}

void Crop::Destroyed() {
    if (SkipFrameManager::instance) SkipFrameManager::instance->Remove(this);
}

// Setting the present state again changes nothing, so its time runs on. A new state starts at 0
// seconds, and `grown` at -1 makes the first call of `Grow` show its pose even at share 0.
void Crop::SetState(cropState state) {
    if (std::exchange(_aniState, state) == state) return;
    aniTime = 0;
    grown = -1;
}

void Crop::SetState(cropState state, const std::string& clip) {
    SetState(state);
    Show(clip, 0);
}

/// What is shown stands still: an animator would pose every crop in every frame.
void Crop::Show(const std::string& clip, float share) {
    // With no clips at all it ends here, so `CorpAni` isn't used when neither source was found.
    if (!aniLength.contains(clip)) return;
    if (_baked) {
        const auto state = std::ranges::find(GPUSkinningPlayer::AnimationsName, clip);
        _baked->Play(static_cast<CropState>(state - GPUSkinningPlayer::AnimationsName.begin()), share);
        return _baked->Pause();
    }
    CorpAni->Play(clip, share);
    CorpAni->Advance(0);
}

void Crop::SetSkipFrameEnable(bool activeFrame) {
    // Time also counts on skipped or hidden frames, so a clip moves in coarser steps but doesn't
    // fall behind.
    aniTime += Clock::Delta();
    if (activeFrame && _aniState != cropState::none && object->IsShown()) Step();
}

// A missing clip counts as over, so the crop can't get stuck in its state. A clip of 2 seconds
// shows share 0.25 at 0.5 seconds, and from 2 seconds on its last pose before the next state is
// set. A length of 0 is over at once and never divides.
void Crop::PlayOnce(const std::string& clip, cropState next) {
    const auto length = aniLength.find(clip);
    const bool isOver = length == aniLength.end() || aniTime >= length->second;
    if (_baked && !isOver) return _baked->Continue();  // by itself, with the effects that belong to it
    Show(clip, isOver ? 1 : aniTime / length->second);
    if (isOver) SetState(next);
}

void Crop::Step() {
    switch (_aniState) {
        case cropState::standby:
            SetState(cropState::seeding, aniName_Seeding);
            if (fMainData) fMainData->UpdatePos();
            return;
        case cropState::seeding:
            return PlayOnce(aniName_Seeding, cropState::seedingFinish);
        case cropState::seedingFinish:
            return SetState(cropState::growing, aniName_Growing);
        case cropState::growing:
            return Grow();
        case cropState::growingFinish:
            return SetState(cropState::final, aniName_final);
        case cropState::final:
            // Loops the clip: at 5 seconds a length of 2 leaves 1, so share 0.5 is shown. A length
            // of 0 is kept out, as it can't be divided by.
            if (const auto length = aniLength.find(aniName_final);
                length != aniLength.end() && length->second > 0)
                Show(aniName_final, std::fmod(aniTime, length->second) / length->second);
            return;
        case cropState::harvest:
            return PlayOnce(aniName_Harvest, cropState::harvestFinish);
        case cropState::harvestFinish:
            // Comes before `FinishHarvest`, because the flight starts at the position of the
            // object that is destroyed there.
            FlyHarvest();
            return FinishHarvest();
        case cropState::repeatedly:
            return PlayOnce(aniName_Repeatedly, cropState::repeatedlyFinish);
        case cropState::repeatedlyFinish:
            FlyHarvest();
            return SetState(cropState::growing, aniName_Growing);
        case cropState::none:
            return;
    }
}

void Crop::Grow() {
    const auto plot = PlantData();
    if (!plot) return;
    const std::uint64_t now = TimeComponent::GetServerTime();
    // A finish that isn't after the beginning counts as ripe, which keeps the divisor below above
    // 0. From 1000 to 5000, a time of 2000 gives share 0.25; at 5000 the share is 1, but only 5001
    // is ripe.
    const bool isRipe = plot->FinishTime < now || plot->FinishTime <= plot->BeginTime;
    float share = isRipe ? 1.0f : 0.0f;
    if (!isRipe && now > plot->BeginTime)
        share = std::min(static_cast<float>(now - plot->BeginTime) /
                             static_cast<float>(plot->FinishTime - plot->BeginTime),
                         1.0f);
    constexpr float visible = 0.002f;
    // Changes of 0.002 or less aren't posed. `grown` moves only when something is shown, so small
    // steps add up until they pass the limit. A ripe crop is posed in full regardless.
    if (isRipe || std::abs(share - grown) > visible) Show(aniName_Growing, grown = share);
    if (isRipe) SetState(cropState::growingFinish);
}

// The harvest

void Crop::PlayHarvest(Object* obj) {
    WheatObj = obj;
    // Relies on the order of the enum: `none` is -1 and so falls under this as well.
    if (_aniState <= cropState::standby) return FinishHarvest();
    SetState(cropState::harvest, aniName_Harvest);
}

void Crop::PlayRepeatedly() {
    if (aniLength.contains(aniName_Repeatedly)) SetState(cropState::repeatedly, aniName_Repeatedly);
}

/// Into the barn, from the player's own farm.
void Crop::FlyHarvest() const {
    if (DomainId != PlayerData::Of<PlayerProfile>().village.FarmId || !PlantData()) return;
    const auto fly = [&](std::int32_t item, eFlyEndType to) {
        ZOREvent::Raise(RequestFlyObject{item, UIFlyObjEffect::FlyToTarget, eFlyObjPositionType::SceneObj,
                                         object->transform.Position(), to});
    };
    fly(tableData->HarvestItem, eFlyEndType::Bag);
    if (tableData->GetXp > 0) fly(Reward::ROLEEXP_ITEM_PKEY, eFlyEndType::Exp);
}

void Crop::FinishHarvest() {
    // With `none`, further frames do nothing while the crop is being removed.
    SetState(cropState::none);
    if (WheatObj) WheatObj->Destroy();
    // A parent goes along only if it is named `cropRoot`; any other stays, and just the crop
    // itself is destroyed.
    Object* root = object->Parent();
    (root && root->Name() == "cropRoot" ? root : object)->Destroy();
}
