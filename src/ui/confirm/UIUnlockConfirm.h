#pragma once

#include <string>
#include <vector>

#include "data/resources/ResData.h"
#include "data/rows/BuildingsRows.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Text;
class TipOperate;
class UIItemIcon;
class UIUnlockConfirmMaterialItem;
struct OnFeatureUnlockSucceed;

/// Asks whether to unlock something, with the level and all else that it takes:
///
///     UIManager::OpenUI<UIUnlockConfirm>(step, "Ten more places", "Enlarge", Callback<void()>(...));
///
/// What is missing is offered for sale. The callback does the unlocking.
class UIUnlockConfirm : public UIBase {
public:
    void Open(const UnlockResourseList& data, const std::string& contextText, const std::string& btnText,
              Callback<void()> onEndFunc);
    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;

private:
    void setData(const UnlockResourseList& data, const std::string& contextText, const std::string& btnText);
    /// What the player has of all that it takes may change meanwhile.
    void ShowCost();
    void ShowLevel();
    void HandleUnlocked(const OnFeatureUnlockSucceed& unlocked);
    void BtnClick_Submit();

    Ref<Text> _title, _context, _submitBtnText, _lvNotEnoughtText;
    Ref<AutoRawImage> _icon;
    Ref<Object> _submitBtn, _noMaterial;
    CloneList<UIUnlockConfirmMaterialItem> _materialItem0;
    Callback<void()> _onEndFunc;
    std::vector<ResData> _requests;
    std::int32_t _requireLevel = 0, _step = 0;
};

/// One of the things that it takes: how many the player has and needs.
class UIUnlockConfirmMaterialItem : public Component {
public:
    void setData(const ResData& resData);
    void Bind(Binder& bind) override;

private:
    Ref<UIItemIcon> _icon;
    Ref<Object> _finishTag;
    Ref<TipOperate> _tip;
};
