#pragma once

#include <concepts>
#include <vector>

#include "engine/core/Component.h"

/// What may be registered with the `SkipFrameManager`: one of the two kinds below.
struct ISkipFrame {
    virtual ~ISkipFrame() = default;
};

/// Works in its own frames only, and is told the time since its slot's last frame.
struct ISkipFrameUpdate : virtual ISkipFrame {
    virtual void SkipFrameUpdate(float dt) = 0;
};

/// Is told in every frame whether this is one of its own.
struct ISkipFrameEnable : virtual ISkipFrame {
    virtual void SetSkipFrameEnable(bool activeFrame) = 0;
};

/// Spreads the work of many objects over several frames: each has one slot, by its place in the list, and the
/// slots take turns.
class SkipFrameManager : public Component {
public:
    /// The one that ran `Init` last.
    static inline Ref<SkipFrameManager> instance;

    /// Begins anew with so many slots.
    void Init(int seperateTime);

    /// Nothing for one that is registered already. An entry ends with its object.
    template <std::derived_from<ISkipFrame> T>
    requires std::derived_from<T, Tracked>
    void Add(T* obj) { Add(obj, obj->GetLife()); }
    void Remove(ISkipFrame* obj);
    void Clear() { skipFrameList.clear(); }

protected:
    void Created() override;
    void Update() override;

private:
    struct Entry {
        ISkipFrame* obj;
        ISkipFrameEnable* enable;
        ISkipFrameUpdate* update;
        Life life;
    };
    void Add(ISkipFrame* obj, Life life);

    std::vector<Entry> skipFrameList;
    int frameCount = 0;
    int seperateFrameCount = 2;
    std::vector<double> updateDeltaTimes;  // of each slot's last frame, in game time
};
