#pragma once

#include "ui/UIBase.h"

class AutoRawImage;
class Text;

/// Tells of the tool that is held: a count, or why it is of no use here. Nothing happens while the window
/// isn't open.
class UIToolTip : public UIBase {
public:
    static void CloseTip();
    static void UpdateFormatTip(const std::string& address, const std::string& content);
    static void UpdateHarvestTip(const std::string& address, const std::string& content) {
        UpdateFormatTip(address, content);
    }
    static void UpdateErrorToolTip(std::int32_t nameID, std::int32_t limitLevel);

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    static inline Ref<UIToolTip> _instance;

    Ref<Object> TypeC, TypeD;
    Ref<AutoRawImage> typeC_AutoIcon;
    Ref<Text> typeC_count, typeD_name, typeD_Content;
};
