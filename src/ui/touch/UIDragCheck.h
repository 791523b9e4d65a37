#pragma once

#include "ui/UIBase.h"

/// Base of windows that things are dropped in. Nodes named "dropZoneList" are the targets.
class UIDragCheck : public UIBase {
public:
    bool isDropZone(const Object* target) const;
    void Bind(Binder& bind) override;

private:
    std::vector<Ref<Object>> dropZoneList;
};
