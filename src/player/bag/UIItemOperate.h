/*
 * Declares a dialog whose count is changed by the plus and minus buttons and read by the confirm
 * button, for the item and operation that Open was given.
 */
#pragma once

#include <cstdint>

#include "ui/UIBase.h"

class AutoRawImage;
class Image;
class Text;

/// Asks how many of an item are to be sold or thrown away:
///
///     UIManager::OpenUI<UIItemOperate>(itemPKey, count, UIItemOperate::eItemOperateType::Drop);
class UIItemOperate : public UIBase {
public:
    enum class eItemOperateType { None, Sell, Drop };

    void Open(std::int32_t itemPKey, std::uint16_t maxNum, eItemOperateType type);
    void Bind(Binder& bind) override;

private:
    static constexpr std::uint16_t OPERATE_NUM_MIN = 1;

    void SetNum(int num);
    // The sum is an int, so 65535 + 1 reaches SetNum as 65536 and is clamped there instead of
    // wrapping to 0.
    void OnAddBtnClicked() { SetNum(m_nowNum + 1); }
    void OnMinusBtnClicked() { SetNum(m_nowNum - 1); }
    void OnOperateBtnClicked();
    void OnCancelBtnClicked() { Close(); }
    void OnUseBtnClicked();

    Ref<Text> m_itemNameText, m_numText, m_operateText;
    Ref<AutoRawImage> m_itemIcon;
    Ref<Image> m_operateButton;
    std::int32_t m_itemId = 0;
    // After each SetNum, OPERATE_NUM_MIN <= m_nowNum <= m_maxNum holds.
    std::uint16_t m_nowNum = OPERATE_NUM_MIN, m_maxNum = OPERATE_NUM_MIN;
    eItemOperateType m_operateType = eItemOperateType::None;
};
