#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Binder.h"

class Text;

/// Says that the game is closed for maintenance and counts down to its end. Then the start begins anew.
class UIHintMaintain : public Component {
public:
    /// `endTime` in Unix seconds, and the address of the game's own page.
    void Setup(std::string desc, std::int64_t endTime, std::string fb);
    void Bind(Binder& bind) override;

protected:
    void Update() override;

private:
    void UpdateTime();
    void OnClickExit();
    void OnClickFB();
    void OnClickRefresh();

    Ref<Text> _desc, _timeCountdown;
    std::int64_t _endTime = 0;
    std::string _fbURL;
    float _sinceEnd = 0;
};
