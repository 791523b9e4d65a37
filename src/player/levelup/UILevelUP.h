#pragma once

#include <string>

#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Text;
class TipOperate;

/// One thing that a new level opens; a tap tells what it is.
class UILevelUpUnlockItem : public Component {
public:
    void setData(const std::string& icon, const std::string& tip);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<TipOperate> _tip;
};

/// Announces the oldest of the levels that wait (`LevelUps`), with what it opens.
class UILevelUP : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override;

private:
    void OnBackgroundClicked();
    void OnConfirmBtnClicked();
    void ShowUnlocks(std::int32_t levelKey);

    double _shownAt = 0;
    Ref<Object> typeObj;
    Ref<Text> lvText;
    Ref<Object> unlockObjsBg;
    CloneList<UILevelUpUnlockItem> unlockObjSample;
};
