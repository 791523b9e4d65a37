#pragma once

#include <array>
#include <vector>

#include "hud/map/UIMapIcon.h"
#include "ui/UIBase.h"

class Picture;
class Text;
class UIMapForecast;
class UIMapIconInfo;
class UIMapItemDomain;
class UIMapTouch;

/// The map of the village or dungeon that the player is in: its land, who and what is where, and the weather
/// of the next days. A tap on it sends the player there.
class UIMap : public UIBase {
public:
    /// None while it isn't loaded.
    static UIMap* Instance() { return _instance; }

    /// `proportion` is map units a unit of the ground. Marks of anything but the player are for their own
    /// village.
    void Open(std::string zoneMap, float proportion, bool isShowIcon, bool showDomainArea = true);

    /// Sends the player to what is seen at a point of the screen.
    void ShowDestination(Vector2 screenPoint);
    /// The map is zoomed otherwise.
    void UpdateMapChange();

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void Update() override;
    void UnregisterEvent() override;

private:
    struct Mark {
        Ref<UIMapIcon> icon;
        Vector3 position{0, 0, 0};
    };

    void BtnClick_ReScale();
    void BtnClick_CloseMap() { Close(); }
    void BtnClick_OpenIconInfo() { IconInfo->SetActive(true); }
    void BtnClick_CloseIconInfo() { IconInfo->SetActive(false); }
    void CB_FinishMoveMap() { Destination->SetActive(false); }

    // What it shows: UIMapContent.cpp
    void ShowLegend();
    void ShowLand();
    void ShowForecast();
    void initMapIcons(bool all);
    void ShowBuildings();
    /// `None` has no picture yet.
    Ref<UIMapIcon> AddMark(eMapIconType type, eMapIconPkey picture, Vector3 position);

    void updateAllIconTrans();
    void PlacePlayer();
    void ShowCollectTime();
    std::vector<Mark>& Marks(eMapIconType type) { return _iconGroup[static_cast<std::size_t>(type)]; }

    static inline Ref<UIMap> _instance;

    Ref<UIMapTouch> MapTouch;
    Ref<Picture> MapBG;

    Ref<Object> DomainArenaObj;
    std::vector<Ref<Object>> HorizontalLayoutGroups;  // a row of the land each, from the south
    Ref<UIMapItemDomain> DefaultItemDomain;

    Ref<UIMapIcon> DefaultItemIcon;
    std::vector<Ref<Object>> IconTypeList;  // by `eMapIconType`
    std::array<std::vector<Mark>, static_cast<std::size_t>(eMapIconType::All)> _iconGroup;
    float _mapProportion = 2;

    Ref<Object> Destination;
    Vector2 _destinationFinalPos{0, 0};
    float _saveClickMapScale = 1;  // when that place was tapped

    std::vector<Ref<UIMapForecast>> WeatherForecast;  // from today on
    Ref<Text> CollectRestTime;                        // until there is more to gather

    Ref<Object> IconInfo;
    std::vector<Ref<UIMapIconInfo>> InfoList;
};

/// What a mark of the map means.
class UIMapIconInfo : public Component {
public:
    /// Seen once the picture is there.
    void UpdateIconInfo(std::string iconName, std::int32_t stringPKey);
    void HideImage() { object->SetActive(false); }

    void Bind(Binder& bind) override;

private:
    Ref<Picture> IconImage;
    Ref<Text> TextDes;
};
