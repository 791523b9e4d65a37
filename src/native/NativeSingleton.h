#pragma once

#include "native/NativeComponent.h"

/// A native component of which there is one at a time: `ProduceManager::_instance()`. A newer one takes the
/// place of an older one.
///
///     class ProduceManager : public NativeSingleton<ProduceManager> { ... };
template <class T>
class NativeSingleton : public NativeComponent {
public:
    /// Null when there is none.
    static T* _instance() { return _live; }

protected:
    void Created() override {
        _live = static_cast<T*>(this);  // the twin may call it at once
        NativeComponent::Created();
    }

private:
    static inline Ref<T> _live;
};
