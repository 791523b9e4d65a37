#pragma once

#include <vector>

#include "ui/UIBase.h"

class AutoRawImage;
class Text;

/// The levels of plough, axe, pick and gloves, and the way to somebody who makes them better.
class UIToolsLevel : public UIBase {
public:
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void clickLevelUpTool();

    std::vector<Ref<AutoRawImage>> ToolIcon;
    std::vector<Ref<Text>> ToolName, ToolLevel;
    /// Glows behind a tool that can't be made better.
    std::vector<Ref<Object>> ToolMaxAni;
    Ref<Object> ToolLevelBtnObj, ToolLevelMaxObj, ToolLevelLowObj;
    Ref<Object> improve, asThanks;  // one of them, where better tools are to be had
};
