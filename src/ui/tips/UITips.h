#pragma once

#include <cstdint>
#include <string>

#include "ui/UIBase.h"
#include "ui/look/CloneList.h"
#include "ui/tips/TipType.h"

class Text;
class UIQuestTipReward;

/// The one tip of the game: a small panel above the element that it explains. Elements open it through their
/// `TipOperate`. Before it is loaded, or when there is no element, nothing is shown.
class UITips : public UIBase {
public:
    /// None while it isn't loaded.
    static UITips* Instance();

    // Show what the type says, and nothing for a type of another kind

    static void ShowTip(TipType useTipType, Object* targetObj, std::int32_t showItemPKey);
    /// A count of 0 or more says how many the player has.
    static void ShowTip(TipType useTipType, Object* targetObj, const std::string& title,
                        const std::string& content, std::int32_t hasCount = -1);
    static void ShowTipReward(TipType useTipType, Object* targetObj, std::int32_t rewardID,
                              const std::string& tipMsg);

    /// Moves the tip until it is closed.
    static void SetTipOffset(Vector3 offset);
    static void CloseTip();

    /// What the tip belongs to, also after it was closed.
    Object* GetNowShowTipObject() const { return _targetObj; }

    bool Show(bool show, const Opening& open = nullptr) override;
    void Bind(Binder& bind) override;

private:
    /// Shows the empty panel beside another element; none when that can't be.
    static UITips* Begin(Object* targetObj);
    void ShowItem(TipType useTipType, std::int32_t itemPKey);
    void updateTipText(const std::string& title, const std::string& content, const std::string& itemStock);
    void SettingPosition();

    Ref<UIRect> BaseObjTransform;
    Ref<Text> Title, ContentText, StockText, Msg;
    CloneList<UIQuestTipReward> DefaultItemTemplate;
    Vector3 _offsetPos{0, 0, 0};
    Ref<Object> _targetObj;
};
