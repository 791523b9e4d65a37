#pragma once

#include "activities/feasts/UIEventPage.h"

class InfiniteScrollVertical;
struct OnUpdateActivityConditionData;

/// A feast with steps: so many points for each.
class UIEventPageStep : public UIEventPage {
public:
    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Shown() override;
    void SetPageInfo() override;

private:
    void OnItemUpdated(int index, Object& row);
    void Event_OnUpdateActivityConditionData(const OnUpdateActivityConditionData& event);

    Ref<InfiniteScrollVertical> Scroll;
    Ref<Object> GoStepItem;  // the rows' sample
};
