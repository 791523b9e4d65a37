#pragma once

#include <vector>

#include "data/resources/RowGroups.h"
#include "engine/math/Vector.h"
#include "ui/UIBase.h"

class Text;
class UIConsumeItem;

/// An empty cell of the big map, beside it: the player may keep it, or move the village there.
class UIPlaceInfor : public UIBase {
public:
    void Open(Vector3 position);
    void Bind(Binder& bind) override;

    /// Whether a village may stand there: the ground is free, and so are the four cells around.
    static bool IsFree(Vector3 position);

protected:
    void Init() override;
    void UnregisterEvent() override;

private:
    void ShowPage(std::size_t page);

    void BtnClick_Check();
    void BtnClick_Move();
    void BtnClick_Bookmark();

    Ref<UIRect> rootRect;
    std::vector<Ref<Object>> infoObj;  // pages: what the cell is, and what moving there costs
    std::vector<Ref<Text>> coordText;
    std::vector<Ref<Object>> checkButton;  // one a page
    Ref<Text> infoText;                    // in place of the first while the cell isn't free
    Ref<UIConsumeItem> itemIcon;

    Vector3 position{0};
    ItemCount costItem{0, 1};
};
