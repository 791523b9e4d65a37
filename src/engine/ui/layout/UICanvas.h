#pragma once

#include "engine/core/Component.h"

/// Gives an object and all below it a place in the drawing order of the whole interface: a higher one lies on
/// top, wherever it is in the tree. Within one order the last sibling is on top. Switched off, nothing of it
/// is seen or touched, while everything below goes on.
class UICanvas : public Component {
public:
    int Order() const { return _order; }
    void SetOrder(int order);

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    int _order = 0;
};
