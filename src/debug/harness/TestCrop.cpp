/*
 * Runs a crop through its animation states and plants many such crops in a grid. Start plays the
 * seedling; its end starts the growing, which Update drives by hand until growingTime is over and
 * the final state follows. Harvest leads back to the final state, and the repeated harvest to
 * growing. The generator puts its crops under the SkipFrameManager or takes them out, as its
 * toggle says, and the manager must exist before the first crop is registered.
 */
#include "debug/harness/TestCrop.h"

#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/system/NumberIn.h"
#include "engine/ui/controls/TextField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Text.h"

COMPONENT(TestCrop);
COMPONENT(TestCropGenerator);

void TestCrop::Bind(Binder& bind) {
    BIND_FIELDS(bind, growingTime);
}

void TestCrop::Start() {
    _animator = object->GetBelow<Animator>();
    if (_animator) Play(seedling);
}

void TestCrop::Play(const char* state) {
    if (!_animator) return;
    // Without a current state there is nothing to fade from.
    if (_animator->Now().name.empty())
        _animator->Play(state);
    else
        _animator->CrossFade(state, 0.1f);
    // Otherwise Update would go on forcing the growing state over the new one.
    isGrowing = false;
    _awaited = state;
}

void TestCrop::FinishSeeding() {
    finishiSeeding = isGrowing = true;
    curGrowingTime = 0;
}

void TestCrop::TellEnds() {
    constexpr float picked = 0.3f;  // of the clip: then the fruits are off
    const Animator::StateInfo now = _animator->Now();
    // While another state is still the current one, as a fade may leave it, the wait goes on. The
    // seedling has to reach 1, the others only 0.3.
    if (!_awaited || now.name != _awaited || now.share < (now.name == seedling ? 1 : picked)) return;
    // Cleared before the handlers run, since they may call Play, which sets the next awaited
    // state. The final state matches no handler, so its wait just ends here.
    const std::string_view ended = std::exchange(_awaited, nullptr);
    if (ended == seedling) FinishSeeding();
    if (ended == harvest) FinishHarvest();
    if (ended == repeatedly) FinishRepeatedly();
}

void TestCrop::Update() {
    if (!_animator) return;
    time += Clock::Delta();
    TellEnds();
    if (!isGrowing) return;
    curGrowingTime += Clock::Delta();
    if (curGrowingTime >= growingTime) return Play(final);
    // Sets the clip's position directly, so that it stretches over growingTime: 1.5 of 3 seconds
    // shows its middle.
    _animator->Play(growing, curGrowingTime / growingTime);
}

void TestCrop::SetSkipFrameEnable(bool activeFrame) {
    // A call that changes nothing leaves the time alone, so it counts from the last real switch,
    // on or off.
    if (!_animator || _animator->IsOn() == activeFrame) return;
    _animator->SetOn(activeFrame);
    time = 0;
}

void TestCrop::Destroyed() {
    if (SkipFrameManager::instance) SkipFrameManager::instance->Remove(this);
}

// Many of them

void TestCropGenerator::Bind(Binder& bind) {
    BIND_FIELDS(bind, value, value1, skipFrame, curTime);
    BIND_HANDLERS(bind, Create, DestroyCrops, Switch);
}

void TestCropGenerator::Created() {
    object->Add<SkipFrameManager>()->Init(2);
}

void TestCropGenerator::Register(TestCrop& crop) const {
    SkipFrameManager& manager = *SkipFrameManager::instance;
    // Removing first keeps a crop from being entered twice when Register runs again for it.
    manager.Remove(&crop);
    if (skipFrame->Value()) manager.Add(&crop);
}

void TestCropGenerator::Create() {
    // Text that isn't a number counts as 0 and plants nothing.
    const int count = NumberIn<int>(value1->Value()).value_or(0);
    Assets::Load<Template>(value->Value(), {this, [this, count](std::shared_ptr<const Template> crop) {
                                                for (int i = 0; crop && i < count; ++i) {
                                                    Object* made = crop->Make();
                                                    // Whole division makes lines of ten: crop 23 stands
                                                    // at x = 2, z = 3. Another Create begins at 0, 0
                                                    // again.
                                                    made->transform.SetPosition(Vector3(i / 10, 0, i % 10));
                                                    testCrops.emplace_back(made->Add<TestCrop>());
                                                    Register(*testCrops.back());
                                                }
                                            }});
}

void TestCropGenerator::DestroyCrops() {
    // The list is emptied at once; crops already gone leave null references, which are skipped.
    for (const Ref<TestCrop>& crop : std::exchange(testCrops, {}))
        if (crop) crop->object->Destroy();
}

// The argument goes unused because Register reads the toggle itself.
void TestCropGenerator::Switch(bool) {
    for (const Ref<TestCrop>& crop : testCrops)
        if (crop) Register(*crop);
}

void TestCropGenerator::Update() {
    // Only the first crop's time is shown, on behalf of all.
    const TestCrop* first = testCrops.empty() ? nullptr : testCrops.front().Get();
    curTime->SetText(first ? fmt::format("{:.2f}", first->time) : "");
}
