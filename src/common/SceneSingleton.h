#pragma once

#include "engine/core/Component.h"

/// Base of a component that a scene's file brings and that exists once in the whole program. It stays when
/// the scene goes: `class StateCoroutine : public SceneSingleton<StateCoroutine>`. One that code makes is a
/// `QuenbySingleton`.
template <class T>
class SceneSingleton : public Component {
public:
    /// Null before that scene and after the end. A newer one takes the place of an older one.
    static T* instance() { return _live; }

protected:
    void Created() override {
        _live = static_cast<T*>(this);
        object->KeepOverScenes();
    }

private:
    static inline Ref<T> _live;
};
