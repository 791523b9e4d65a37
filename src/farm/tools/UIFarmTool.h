#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/math/Vector.h"
#include "farm/tools/Pager.h"
#include "protocol/enums/ToolFuncType.h"
#include "ui/UIBase.h"

class FarmToolPageItem;
class ProduceTip;
class SeedPageItem;
class Text;
class UIDragManager;
class WateringPageItem;

/// The farm's tool bar: what is dragged from it over the fields waits there to be done (`FarmDrag`), and is
/// done when the finger lets go (`FarmWork`). It shows what suits the plot before the player.
class UIFarmTool : public UIBase {
public:
    /// What the bar shows. Guests have bars of their own, which also say why nothing can be done.
    enum Bar {
        Nothing = -1,
        Plough,
        Seeds,
        Water,
        Harvest,
        IsWatered,
        GuestWater,
        GuestWaterNoStrength,
        GuestWaterNoHelp,
        GuestWaterDone,
        GuestReap,
        GuestReapNoStrength,
        GuestReapNoHelp,
        GuestReapDone
    };

    /// Null before the village has opened it.
    static UIFarmTool* Instance() { return _instance; }

    void ChangeToolSet(int newType);
    int nowType() const { return _nowType; }
    /// After a purchase, or work.
    void UpdateAllPage();

    /// What the player presses, drags or works with: a tool, a crop or a watering; 0 for nothing.
    std::int32_t SelectPkey = 0;
    Vector2 pressedAt{0, 0};  // on the screen
    /// The tool that a drag stands for now.
    ToolFuncType GetNowFunc() const;
    /// The player stands where there is a field, or could be one. This opens the bar, which may have been
    /// thrown away.
    static bool IsChecking();
    bool IsWorking() const { return SelectPkey != 0 || _isActing; }

    static bool IsPlayerInDomain();
    /// Fields of the player's own farm, and how many there may be.
    static std::pair<int, int> CountOfFields();

    // For what lies on the bar

    /// The rest of the village's panels, until nothing is held any more.
    void HideOthers();
    void Release();
    /// Above what is held on the bar.
    static void PutTipOver(Object& tip, const Object& held);
    void ShowLockTip(const std::string& title, const std::string& text);
    Ref<ProduceTip> SeedTip;
    Ref<Object> LockTip;
    Ref<Text> StaminaText;

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;

private:
    void showBar(int showType);
    void ShowParts(int showType);
    void ShowPages();
    void ShowGuestCount();
    void RebuildSeeds();
    void RebuildWater();
    void ShowSeedPage();
    void ShowWaterPages();
    void ShowTools();
    void UpdateFormatPage();
    void ShowIfPloughHelps();

    // The arrows beside a page. Guests turn the same pages of water.
    void SeedPageLeft() { TurnSeeds(-1); }
    void SeedPageRight() { TurnSeeds(1); }
    void WateringPageLeft() { TurnWater(-1); }
    void WateringPageRight() { TurnWater(1); }
    void GuestWateringPageLeft() { TurnWater(-1); }
    void GuestWateringPageRight() { TurnWater(1); }
    void TurnSeeds(int by);
    void TurnWater(int by);
    void Interrupt();

    void BeginDragCustomItem(int idx);
    void OnDragCustomItem(int idx);
    void EndDragCustomItem(int idx);
    void Click_CustomItem();
    void HandleBegun();
    void HandleFinished();
    void CloseTips();

    static inline Ref<UIFarmTool> _instance;

    Ref<UIDragManager> CustomDGManager;
    Ref<Object> framBar, farmInterruptBtn, Stamina;
    // The bars, and what they hold
    Ref<Object> formatBar, sowSeedBar, reapBar, wateringBar, GuestHarvestBar, GuestWateringBar;
    Ref<Object> waterList, noWater, Watered;
    Ref<Object> GuestWaterList, GuestNoWater, GuestWatered, GuestWateringNoAP, GuestWateringNoHelpCount;
    Ref<Object> GuestHarvest, GuestHarvested, GuestHarvestNoAP, GuestHarvestNoHelpCount;
    Ref<FarmToolPageItem> formatTool, removeFarm, reapTool, GuestHarvestpTool;
    std::vector<Ref<SeedPageItem>> sowSeedTool;
    std::vector<Ref<WateringPageItem>> wateringTool, GuestWateringTool;
    Ref<Object> seedLeftBtn, seedRightBtn, wateringLeftBtn, wateringRightBtn, GuestWateringLeftBtn,
        GuestWateringRightBtn;
    Ref<Text> GuestHarvestTimesText, LockTipText, LockTipTitleText;

    int _nowType = Nothing;
    Pager _seeds, _water;
    ToolFuncType _dragged = ToolFuncType::none;
    std::optional<Vector3> _over;  // the ground under the drag, a frame before
    bool _isActing = false;        // from a drag until the character has done all
};
