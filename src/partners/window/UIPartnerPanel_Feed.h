/*
 * Declares the page that feeds the chosen ride: a list of foods, the slots that show one page of
 * it, and the drag that turns a food into a request.
 */
#pragma once

#include <set>
#include <vector>

#include "partners/window/UIPartnerItem_Food.h"
#include "partners/window/UIPartnerPanel_Abstract.h"

class UIDragManager;
class UIPartnerDeployBaseDetailTool;
struct OnResponse_A_Gift;
struct PartnerList;

/// What the chosen ride eats, its favourites first. The player drags it there.
class UIPartnerPanel_Feed : public UIPartnerPanel_Abstract {
public:
    void onPartnerUIInit(UIPartnerNew& window) override;
    // The step may lead past either end; `setItemViewPageIndex` brings it back into range.
    void click_Page(int step) { setItemViewPageIndex(_foodItemViewPageIndex + step); }

    void Bind(Binder& bind) override;

protected:
    void Shown() override;

private:
    using Keys = std::vector<std::int32_t>;

    void onChangeSelectPartnerDataEvent(bool samePartnerPKey);
    void CollectFood(const PartnerList& tastes);
    // `seen` carries the foods met so far from call to call, so calls must go from the highest
    // level down.
    void addFeedItemByGroup(int favoriteLevel, const Keys& groups, std::set<std::int32_t>& seen);
    void addFeedItemByPKey(int favoriteLevel, const Keys& items, std::set<std::int32_t>& seen);
    void renewFeedNum();
    void setItemViewPageIndex(int index);

    void onBeginDragItemView(int index);
    void onEndDragItemView(int index, PointerEvent* event, Object* target);
    void OnResponse(const OnResponse_A_Gift& answer);

    Ref<UIPartnerDeployBaseDetailTool> _baseDetail;
    Ref<Text> _feedNumText, _nonItemMes;
    Ref<Object> _leftBtn, _rightBtn, _dropAreaGo;
    std::vector<Ref<UIPartnerItem_Food>> _foodItemViews;
    Ref<UIDragManager> CustomDGManager;

    int _foodItemViewPageIndex = 0;
    std::vector<ItemFoodData> _foodItemsDatas;
    // Set from the beginning of a drag to its end; meanwhile the slots are not redrawn.
    Ref<UIPartnerItem_Food> _dragingItemView;
};
