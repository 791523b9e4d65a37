#pragma once

#include <vector>

#include "activities/feasts/UIEventTabItem.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class UIEventPage;

/// The feasts of these days: a tab for each, and the page of the one that is chosen.
class UIEvent : public UIBase {
public:
    void SwitchPage(std::int32_t activityKey);
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void InitTabList();
    void ClosePage();
    void OnBtnClick_ShowHelpInfo();
    void OnBtnClick_CloseHelpInfo();

    CloneList<UIEventTabItem> GoTabItem;
    Ref<Object> GoHelpInfo;
    Ref<Text> TxtHelpInfo;
    std::vector<Ref<UIEventPage>> PageList;  // by `ActivityList.Type`, from 1 on
    Ref<UIEventPage> lastPage;
    std::optional<ActivityList> curActivityList;
};
