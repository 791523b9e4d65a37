#pragma once

#include "engine/core/Component.h"
#include "render/environment/SceneStatus.h"

/// Something that is there only in some seasons, and by day (M: dawn and day) or by night (N: dusk and
/// night).
class SeasonsDate : public Component {
public:
    bool IsThere(SceneStatus status) const;
    void Bind(Binder& bind) override;

private:
    bool SpringM = false, SpringN = false, SummerM = false, SummerN = false, FallM = false, FallN = false,
         WinterM = false, WinterN = false;
};

/// The same, and shown or hidden at once, before the season is known.
class SeasonsUpDatePanel : public SeasonsDate {
public:
    void Bind(Binder& bind) override;

protected:
    void Attached() override;

private:
    bool ActiveOnAwake = false;
};
