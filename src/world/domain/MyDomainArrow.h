#pragma once

#include "engine/core/Component.h"

/// For debugging: a needle over the player that points to their own farm.
class MyDomainArrow : public Component {
public:
    /// Makes it, or takes it away.
    static void Switch();

protected:
    void Update() override;

private:
    static inline Ref<MyDomainArrow> _instance;
};
