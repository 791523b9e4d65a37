#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/core/life/Ref.h"

/// What a pool tells its objects.
struct IPoolObj {
    virtual void OnCreate() {}   // made just now
    virtual void OnGet() {}      // taken out again; a new one isn't told
    virtual void OnRecycle() {}  // put back
    virtual void OnDelete() {}   // the pool lets go of it

protected:
    ~IPoolObj() = default;
};

/// Components that are used again in place of making new ones. Those that are handed out belong to whoever
/// has them.
template <class T>
class BasePolymorphicPool {
public:
    using FactoryCreate = std::function<T*()>;
    explicit BasePolymorphicPool(FactoryCreate create = nullptr) : Create(std::move(create)) {}

    /// The last one that was put back, or a new one. Null without a factory.
    T* Get() {
        while (!Pool.empty()) {
            const Ref<T> free = std::move(Pool.back());
            Pool.pop_back();
            if (!free) continue;  // destroyed meanwhile
            free->OnGet();
            return free.Get();
        }
        T* made = Create ? Create() : nullptr;
        if (made) made->OnCreate();
        return made;
    }
    void Recycle(T& poolObj) {
        poolObj.OnRecycle();
        Pool.emplace_back(&poolObj);
    }
    void Release() {
        for (; !Pool.empty(); Pool.pop_back())
            if (Pool.back()) Pool.back()->OnDelete();
    }

private:
    FactoryCreate Create;
    std::vector<Ref<T>> Pool;
};
