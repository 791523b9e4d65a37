#pragma once

#include "engine/core/Binder.h"

/// Is shown only while the heights of the ground are taken; an inverted one only when they aren't.
class HeightOnly : public Component {
public:
    /// All that are shown in the loaded scenes.
    static void Begin();
    /// All below an object, hidden ones too.
    static void Begin(const Object& root);
    static void End();
    static void SetActiveAll(bool isTaking);

    void SetActive(bool isTaking) { object->SetActive(isTaking != _invert); }

    void Bind(Binder& bind) override;

protected:
    void Start() override { SetActive(false); }

private:
    static std::vector<Ref<HeightOnly>>& _heightOnlyObjs();

    bool _invert = false;
};
