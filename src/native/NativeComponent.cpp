/*
 * Ties a client component to its twin in the library. `Created` makes the twin, gives the
 * component an index and wakes the twin; `Start` and `Update` are passed on, and `Destroyed` ends
 * the twin and frees the index. Calls to the twin go by handle, calls from the library by index,
 * through a list shared by all native components. Functions with arguments use a memory block that
 * `NativeStructBase` packs before the call and unpacks after it.
 */
#include "native/NativeComponent.h"

#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/time/Clock.h"
#include "native/Ivra.h"
#include "native/TNativeStruct.h"

namespace {

/// Which component has which index. The index freed last is given first.
std::vector<Ref<NativeComponent>> _componentCacheList;
// Indexes whose slot in the list is empty, used as a stack. The list itself never shrinks, so the
// indexes of living components don't move.
std::vector<std::int32_t> _componentCacheRecycleIndexList;

// Reuses a free index or appends a slot. Three components made first get 0, 1 and 2; if 1 and then
// 0 are destroyed, the next one gets 0, the one after it 1, and then the list grows to 3.
std::int32_t TakeIndex(NativeComponent* component) {
    if (_componentCacheRecycleIndexList.empty()) {
        _componentCacheList.emplace_back(component);
        return static_cast<std::int32_t>(_componentCacheList.size()) - 1;
    }
    const std::int32_t index = _componentCacheRecycleIndexList.back();
    _componentCacheRecycleIndexList.pop_back();
    _componentCacheList[index] = component;
    return index;
}

}  // namespace

// The index comes from the library, so it is checked first. An index that was never given, such as
// the -1 of a component not yet created, and one whose component was destroyed both give null. A
// reused index gives the newer component.
NativeComponent* NativeComponent::IndexToReference(std::int32_t index) {
    const bool known = index >= 0 && index < static_cast<std::int32_t>(_componentCacheList.size());
    return known ? _componentCacheList[index].Get() : nullptr;
}

void NativeComponent::Created() {
    const std::string name = GetNativeComponentName();
    _nativeComponentPtr = Ivra::Call.NewComponent(name.c_str());
    if (!_nativeComponentPtr) Log::Error("No Native Class : {}", name);
    // Taken even when the class has no twin, so `IndexToReference` finds the component either way.
    _componentIndex = TakeIndex(this);
    // The twin has to know its index before it wakes, because it may reach back to the component
    // while awaking.
    Ivra::Call.SetComponentIndex(_nativeComponentPtr, _componentIndex);
    Ivra::Call.ComponentAwake(_nativeComponentPtr);
}

void NativeComponent::Start() {
    Ivra::Call.ComponentStart(_nativeComponentPtr);
}

void NativeComponent::Update() {
    Ivra::Call.ComponentUpdate(_nativeComponentPtr, Clock::Delta());
    // Looked at after the twin's step, so a wish to be destroyed that is set during that step
    // takes effect in the same frame.
    if (_Destroy != 0) object->Destroy();
}

void NativeComponent::Destroyed() {
    // The twin ends while the slot still holds this component, so it can reach its fields a last
    // time. Only then is the index free for others.
    DeleteNative();
    // A component that never went through `Created` has no slot to give back.
    if (_componentIndex < 0) return;
    _componentCacheList[_componentIndex] = nullptr;
    _componentCacheRecycleIndexList.push_back(_componentIndex);
}

void NativeComponent::DeleteNative() {
    Ivra::Call.ComponentOnDestroy(_nativeComponentPtr);
    // With the handle cleared, the calls that check for a twin return early from now on.
    _nativeComponentPtr = nullptr;
}

void NativeComponent::DoNativeFunction(const char* name) {
    Ivra::Call.ComponentDoFunction(_nativeComponentPtr, name, nullptr);
}

void NativeComponent::DoNativeFunction(const char* name, NativeStructBase& data) {
    // One way only: what the library writes into the block isn't unpacked. Use
    // `DoNativeFunctionInOut` when an answer is expected.
    Ivra::Call.ComponentDoFunction(_nativeComponentPtr, name, data.Pack());
}

void NativeComponent::DoNativeFunctionOut(const char* name, NativeStructBase& data) {
    if (!_nativeComponentPtr) return;
    // If the library writes nothing, the values are then unpacked from zeros.
    std::memset(data.GetPtr(), 0, data.size());  // what another call left there is no answer
    Ivra::Call.ComponentDoFunction(_nativeComponentPtr, name, data.GetPtr());
    data.UnPack(data.GetPtr());
}

void NativeComponent::DoNativeFunctionInOut(const char* name, NativeStructBase& data) {
    if (!_nativeComponentPtr) return;
    // The block isn't cleared as in `DoNativeFunctionOut`, since it carries the arguments; the
    // answer is read from the same block.
    Ivra::Call.ComponentDoFunction(_nativeComponentPtr, name, data.Pack());
    data.UnPack(data.GetPtr());
}

void NativeComponent::SetNativeInt(const char* name, std::int32_t value) {
    Ivra::Call.ComponentSetInt(_nativeComponentPtr, name, value);
}
std::int32_t NativeComponent::GetNativeInt(const char* name, std::int32_t fallback) {
    return Ivra::Call.ComponentGetInt(_nativeComponentPtr, name, fallback);
}
void NativeComponent::SetNativeFloat(const char* name, float value) {
    Ivra::Call.ComponentSetFloat(_nativeComponentPtr, name, value);
}
float NativeComponent::GetNativeFloat(const char* name, float fallback) {
    return Ivra::Call.ComponentGetFloat(_nativeComponentPtr, name, fallback);
}
// Chosen by the argument's type: despite its name this overload sets a vector, which
// `GetNativeVector3` reads.
void NativeComponent::SetNativeFloat(const char* name, Vector3 value) {
    Ivra::Call.ComponentSetVector3(_nativeComponentPtr, name, {value.x, value.y, value.z});
}
Vector3 NativeComponent::GetNativeVector3(const char* name, Vector3 fallback) {
    // Takes the border's plain struct apart to build the engine's own vector type.
    const auto [x, y, z] =
        Ivra::Call.ComponentGetVector3(_nativeComponentPtr, name, {fallback.x, fallback.y, fallback.z});
    return {x, y, z};
}
