#pragma once

#include <optional>

#include "data/resources/RowGroups.h"
#include "data/rows/BuildingsRows.h"
#include "ui/UIBase.h"
#include "ui/look/CloneList.h"

class AutoRawImage;
class Button;
class Text;
class TipOperate;
class UIConsumeItem;

/// A building that is given up for another one.
class UIBuildCombineMaterialItem : public Component {
public:
    /// `isMarked`: there is one, but it stands in the village.
    void Setup(const std::string& icon, bool isGrey, bool isMarked, const std::string& tip);
    void Bind(Binder& bind) override;

private:
    Ref<AutoRawImage> _icon;
    Ref<Object> _mark;
    Ref<TipOperate> _tip;
};

/// What a building is made of that can't be bought, and the button that makes it.
class UIBuildCombine : public UIBase {
public:
    void Open(std::int32_t BuildingPkey);

    static std::optional<BuildingListCombine> GetCombineDataByBuildingPkey(std::int32_t buildingPkey);
    /// Whether the player has all that it takes, coins aside; buildings in use count, too.
    static bool CheckCanCombine(std::int32_t pkey);

    void Bind(Binder& bind) override;

protected:
    void RegisterEvent() override;
    void UnregisterEvent() override { _BuildingPkey = 0; }

private:
    /// One building of the recipe. The same one may be asked for several times.
    struct Part {
        BuildingListList building;
        BuildingListAvatar look;
        std::int32_t placed = 0, stored = 0;  // those that no earlier part has taken
    };
    static std::vector<Part> PartsOf(const BuildingListCombine& recipe);
    static std::vector<ItemCount> ItemsOfRecipe(const BuildingListCombine& recipe);
    void ShowRecipe();
    void Submit();

    std::int32_t _BuildingPkey = 0;
    Ref<Text> _name, _coin;
    Ref<AutoRawImage> _icon;
    CloneList<UIBuildCombineMaterialItem> _materialBuilding;
    CloneList<UIConsumeItem> _materialItem;
    Ref<Button> _submit;
};
