#pragma once

#include <optional>

#include "data/rows/QuestsRows.h"
#include "engine/core/Binder.h"
#include "ui/badges/RedPointBase.h"

class Text;
class Toggle;
class UIEvent;

/// The tab of a feast. Of its two names the file shows the one that goes with the toggle.
class UIEventTabItem : public Component {
public:
    void SetInfo(UIEvent* window, const ActivityList& activity);
    /// It is the one that is on, whatever was on before.
    void Choose();

    void Bind(Binder& bind) override;

protected:
    void Enabled() override { AddRedPointEvent(); }
    void Disabled() override { RemoveRedPointEvent(); }

private:
    void OnValueChange(bool value);
    void AddRedPointEvent();
    void RemoveRedPointEvent();
    void UpdateRedPoint(RedPointResults);

    Ref<Text> TxtEventNameActive, TxtEventNameInActive;
    Ref<Object> GoTagNew, GoTagHot, GoTagNext, GoRedPoint;
    Ref<Toggle> Tgl;
    std::optional<ActivityList> data;
    Ref<UIEvent> ctrl;
};
