#pragma once

#include "engine/core/Component.h"
#include "engine/core/life/Callback.h"

class CollectEntity;
using ShowInfoLinkObj = Component;

/// The button over a place to gather, shown while its owner wants it. There are no such widgets yet.
class ShowInfo_Collection : public Component {
public:
    Ref<ShowInfoLinkObj> LinkUIObj;
    bool isForceShow = false;
    Ref<CollectEntity> entity;
    Callback<void(int idx)> onClickBtn;
};
