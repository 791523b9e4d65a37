#pragma once

#include <vector>

#include "engine/core/Component.h"

/// What a part of a model on the big map does at each of the zoom's steps, 0 (nearest) to 3. The map's view
/// sets all of them each frame:
///
///     { "name": "roofs", "components": { "BigMapShowSetting": { "isShow": [true, true, false, false] } } }
template <class T>
class ZoomSettings : public Component {
public:
    static constexpr std::int32_t c_showLevel = 4;

    /// The next ones of the list, or all for a number below 0. A level of -1 is none of the steps.
    static void UpdateAll(std::int32_t level, std::int32_t number) {
        // There may be thousands, which are as they were in nearly all frames.
        if (number < 0 && !areChanged && level == allHave) return;
        areChanged = number >= 0;
        allHave = level;
        for (std::size_t left = number < 0 ? settings.size() : number; left > 0 && !settings.empty();
             --left) {
            if (++lastUpdate >= settings.size()) lastUpdate = 0;
            if (T* setting = settings[lastUpdate])
                setting->Take(level);
            else
                settings.erase(settings.begin() + static_cast<std::ptrdiff_t>(lastUpdate--));
        }
    }

    /// Whoever gives one other steps says so.
    static void Changed() { areChanged = true; }

protected:
    void Attached() override {
        settings.emplace_back(static_cast<T*>(this));
        Changed();
    }

private:
    static inline std::vector<Ref<T>> settings;
    static inline bool areChanged = true;
    static inline std::int32_t allHave = -1;
    static inline std::size_t lastUpdate = static_cast<std::size_t>(-1);
};

/// Shows its object at chosen steps only; at first at none.
class BigMapShowSetting : public ZoomSettings<BigMapShowSetting> {
public:
    std::vector<bool> isShow = std::vector<bool>(c_showLevel);

    void Take(std::int32_t level);
    void Bind(Binder& bind) override;

protected:
    void Attached() override;

private:
    bool show = false;
};

/// Moves its object to a place of its own at each step.
class BigMapPosSetting : public ZoomSettings<BigMapPosSetting> {
public:
    void Take(std::int32_t level);
    void Bind(Binder& bind) override;

private:
    std::vector<Vector3> pos = std::vector<Vector3>(c_showLevel, Vector3(0));
};

/// Keeps its object as large on the screen as it is at the nearest zoom.
class BigMapFixedSize : public Component {
public:
    /// How many times as far as at the nearest zoom one sees now.
    static void UpdateAll(float s);

protected:
    void Start() override;

private:
    static inline std::vector<Ref<BigMapFixedSize>> settings;
    static inline bool areNew = false;
    static inline float size = 1;

    Vector3 factor{1};
    float _size = 1;
};

/// Makes its object once as much larger as one sees further at a step of the zoom than at the nearest; below
/// 0 as much smaller.
class BigMapLayerScale : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    int layerScale = 0;  // -4 to 4
};
