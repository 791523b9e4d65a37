#pragma once

#include "engine/core/Component.h"

/// Fog that covers a long flight over the big map until the land at its end is there.
class CloudPool : public Component {
public:
    /// Hidden until the big map shows it.
    static CloudPool* cloudPoolInstance() { return _instance; }

    /// A flight begins: all is clear.
    void BlendInt();

    bool is_Foggy = false;   // the flight is long
    bool is_Loaded = false;  // all land at its end is there
    float m_Distance = 150;  // from here on a flight is long

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Start() override { BlendInt(); }
    void LateUpdate() override;

private:
    void SetAlpha(float alpha);

    static inline Ref<CloudPool> _instance;
    Ref<Object> m_Foggy;
    float time = 0;
};
