#pragma once

#include "engine/core/Binder.h"

/// The picture on the ride button: one for getting on, one for getting off.
class SystemInfoRideBtn : public Component {
public:
    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override { _whileShown.reset(); }

private:
    void Refresh();

    Ref<Object> _offImg, _onImg;
    std::unique_ptr<Tracked> _whileShown;
};
