#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/assets/AssetKinds.h"
#include "engine/core/Component.h"
#include "engine/core/life/Guarded.h"
#include "engine/core/life/Signal.h"

/// The queue through which the game loads by address. It keeps few loads running at a time, the most urgent
/// first, and holds all back until the content has been downloaded:
///
///     LoadFileManager::Load<Texture>("Icon/coin").Completed.Add({this, &UIShop::HandleIcon});
///     LoadFileManager::LoadAndInstantiate<Effect>("Effect/Rain", object, 3).Completed.Add(...);
///
/// A load reports exactly once, in a later frame: the asset or the new object, or none.
namespace LoadFileManager {

/// Higher goes first; most loads have 0. These two are special.
inline constexpr int priorityNow = std::numeric_limits<int>::max();      // at once, past queue and limit
inline constexpr int priorityLast = std::numeric_limits<int>::lowest();  // queued, also when nothing runs

/// Tells of one load. Listen to `Completed` right after asking: afterwards the event serves another load.
template <class T>
class OnFinishEvent {
public:
    static constexpr bool makesObjects = std::is_same_v<T, Object> || std::is_base_of_v<Component, T>;
    using Result = std::conditional_t<makesObjects, T*, std::shared_ptr<const T>>;

    Signal<Result> Completed;

    /// An exception of a listener is logged.
    void Invoke(Result result) {
        Guarded("OnFinishEvent.Invoke callback", nullptr, [&] { Completed(result); });
    }

    static OnFinishEvent* New() {
        if (_recyclePool.empty()) return new OnFinishEvent;
        OnFinishEvent* spare = _recyclePool.back().release();
        _recyclePool.pop_back();
        return spare;
    }
    static void Delete(OnFinishEvent* onFinish) {
        onFinish->Completed.Clear();
        _recyclePool.emplace_back(onFinish);
    }

private:
    static inline std::vector<std::unique_ptr<OnFinishEvent>> _recyclePool;
};

/// A text (`Assets::Bytes`) is freed after the report unless somebody keeps it; all else stays loaded.
template <class T>
OnFinishEvent<T>& Load(std::string file, int priority = 0);

/// T: `Object`, or a component that the template's top object has. Without a parent the object lies at the
/// top of the active scene. A template of which an object still lives needs neither a place in the queue nor
/// a slot.
template <class T>
OnFinishEvent<T>& LoadAndInstantiate(std::string file, Ref<Object> parent = {}, int priority = 0,
                                     std::optional<float> scale = {});

/// Whether any load is running that counts.
bool IsLoading();

/// Whether the content is there. Once it is, the waiting loads begin.
bool _IsDownloadFinish();
void set_IsDownloadFinish(bool value);

/// How many loads may run at a time, on a device with so many megabytes of memory.
int LoadingMaxCount(int memory, bool forceLowTexture);

// Below: the same without types.

void LoadAny(std::type_index kind, std::string file, int priority,
             std::function<void(const Assets::AnyAsset&)> report);
void MakeAny(std::string file, Ref<Object> parent, int priority, std::optional<float> scale,
             std::function<void(Object*)> report);
/// Destroys an object that lacks the wanted component, and says so.
void DropWithout(std::string_view kind, Object& made, const std::string& file);

template <class T>
OnFinishEvent<T>& Load(std::string file, int priority) {
    static_assert(!OnFinishEvent<T>::makesObjects, "objects come from LoadAndInstantiate");
    auto* event = OnFinishEvent<T>::New();
    LoadAny(typeid(T), std::move(file), priority, [event](const Assets::AnyAsset& asset) {
        event->Invoke(std::static_pointer_cast<const T>(asset));
        OnFinishEvent<T>::Delete(event);
    });
    return *event;
}

template <class T>
OnFinishEvent<T>& LoadAndInstantiate(std::string file, Ref<Object> parent, int priority,
                                     std::optional<float> scale) {
    static_assert(OnFinishEvent<T>::makesObjects, "assets come from Load");
    auto* event = OnFinishEvent<T>::New();
    MakeAny(file, std::move(parent), priority, scale, [event, file](Object* made) {
        if constexpr (std::is_same_v<T, Object>) {
            event->Invoke(made);
        } else {
            T* component = made ? made->Get<T>() : nullptr;
            if (made && !component) DropWithout(TypeName<T>(), *made, file);
            event->Invoke(component);
        }
        OnFinishEvent<T>::Delete(event);
    });
    return *event;
}

}  // namespace LoadFileManager
