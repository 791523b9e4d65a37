#pragma once

#include "engine/core/life/Callback.h"
#include "world/labels/ShowInfoBase.h"

class CollectEntity;

/// The button over a place to gather, shown while its owner wants it.
class ShowInfo_Collection : public ShowInfoBase {
public:
    ShowInfo_Collection() : ShowInfoBase(ShowInfoType::ShowInfo_Collection) {}

    bool isForceShow = false;
    Ref<CollectEntity> entity;
    Callback<void(int idx)> onClickBtn;

    void ckickBtn(int idx) override { onClickBtn(idx); }
    std::int32_t GetPKey() const override;

private:
    bool IsWanted() override { return isForceShow; }
    void OnShow() override;
};
