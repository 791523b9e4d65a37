#pragma once

#include <map>
#include <string>
#include <vector>

#include "world/labels/ShowInfoBase.h"

/// Lends widgets to all that float over the objects of the world (`ShowInfoBase`). They lie above the control
/// of the village and below everything else; hide this object to hide them all.
class UICharShowInfo : public Component {
public:
    /// Made with the window manager.
    static UICharShowInfo* Instance() { return _intance; }

    /// Loads the widget of each kind, from which copies are made; again for those that couldn't be loaded.
    void Init();

    /// Whether widgets are lent. Switched off, all are destroyed.
    bool isEnable() const { return _isEnable; }
    void SetIsEnable(bool enable);

    static std::string GetNewUid() { return std::to_string(_uid++); }
    /// From now on it gets a widget. False when another of its kind has its id.
    bool Register(ShowInfoBase& info);
    void Unregister(ShowInfoBase& info);

protected:
    void Created() override;
    void Update() override;

private:
    struct Kind {
        ShowInfoType type;
        std::string_view name;
        std::map<std::string, Ref<ShowInfoBase>> AllShowInfo;  // by their ids
        Ref<ShowInfoLinkObj> LinkObjPrefab;
        std::vector<Ref<ShowInfoLinkObj>> LinkObjPool;
        int LinkObjCounter = 0;
    };

    Kind& KindOf(ShowInfoType type);
    void OnLoadUI(Kind& kind, ShowInfoLinkObj* sample);
    void SetRectTransform(ShowInfoLinkObj& widget);
    ShowInfoLinkObj& GetObjFromPool(Kind& kind);
    static void UnLinkObj(ShowInfoLinkObj& widget);
    void ClearAll();
    void SpreadNames();

    static inline int _uid = 1;
    static inline Ref<UICharShowInfo> _intance;

    std::vector<Kind> _kinds;
    bool _isEnable = false;
};
