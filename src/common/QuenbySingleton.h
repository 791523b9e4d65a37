#pragma once

#include <string>
#include <utility>

#include "engine/core/Component.h"

/// Base of a component that exists once and stays when scenes change:
/// `class IconManager : public QuenbySingleton<IconManager>`.
template <class T>
class QuenbySingleton : public Component {
public:
    /// Made by the first call, on an object of its own. None once it has been destroyed: it is never made
    /// again, so code that may run while the program ends tests for it.
    static T* Instance() {
        if (std::exchange(_isFirst, false)) Make();
        return _instance;
    }

    /// Runs once, right after the instance was made.
    virtual void Init() {}

private:
    static void Make() {
        static constexpr const char* holderName = "QuenbySingleton";
        Object* holder = Object::FindShown(holderName);
        if (!holder) {
            holder = Object::Create(holderName);
            holder->KeepOverScenes();
        }
        Object* place = Object::Create(std::string(TypeName<T>()), holder);
        // Known before its own steps run: they may ask for it.
        place->Add(ComponentKindOf<T>(), [](Component& made) { _instance = static_cast<T*>(&made); });
        _instance->Init();
    }

    static inline bool _isFirst = true;
    static inline Ref<T> _instance;
};
