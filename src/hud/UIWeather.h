#pragma once

#include <cstdint>

#include "engine/core/Component.h"

class Picture;

/// Shows what the weather is in the village.
class UIWeather : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Start() override;
    void Update() override;

private:
    void Show(bool isKnown);
    void ShowTip();

    Ref<Picture> _weatherIcon;
    std::int32_t _weatherAboutPkey = 0;  // 0: none yet
};
