#pragma once

#include "engine/core/Component.h"

/// For debugging: a mark that can be put anywhere.
class tempPointer : public Component {
public:
    static void SetPos(Vector3 position) {
        if (_instance) _instance->object->transform.SetPosition(position);
    }

protected:
    void Start() override { _instance = this; }

private:
    static inline Ref<tempPointer> _instance;
};
