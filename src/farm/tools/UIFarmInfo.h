#pragma once

#include <cstdint>

#include "session/AskedOnce.h"
#include "ui/UIBase.h"

class Domain;
class Text;
struct FarmProductList;
struct UpdatePlant;

/// Looks at the plot on which the player stands, while the farm's tools are shown: it tells what grows there
/// and how long, and has the tool bar show what can be done.
class UIFarmInfo : public UIBase {
public:
    static UIFarmInfo* Instance() { return _instance; }

    /// Each frame while the tools are shown.
    void _showCheck();
    void _closeShow();
    /// Ends the wait for diamonds.
    void OnOneClickFinish();

    void Bind(Binder& bind) override;

protected:
    void Init() override;

private:
    void ShowCrop(const UpdatePlant& plot, const FarmProductList& crop);
    /// What a guest can do for a crop.
    int GuestBar(const UpdatePlant& plot, const FarmProductList& crop) const;

    static inline Ref<UIFarmInfo> _instance;

    Ref<Object> ShowInfo, oneClickBtn;
    Ref<Text> GownTimeLabel, CropName, oneClickCost;
    std::uint64_t remaining = 0;  // milliseconds until it is ripe
    std::uint32_t needCost = 0;   // diamonds; 0: nothing can be ended
    std::uint64_t speedUpObjID = 0;
    AskedOnce<std::uint64_t> _paid{3};
};
