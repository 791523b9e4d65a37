#pragma once

#include <vector>

#include "common/ManagerBase.h"
#include "engine/core/Component.h"
#include "engine/math/Rotation.h"

/// A flat thing that is turned to the camera once, as it comes.
class CameraBillboardDatePanel : public Component {
public:
    void Activate();
    void Inactivate();
    /// All there are, and those to come.
    static void ActivateAll();
    static void InactivateAll();

    void UpdatePosition();
    void UpdateRotation();
    void UpdateTransform() {
        UpdatePosition();
        UpdateRotation();
    }
    Vector3 position{0};
    Quaternion rotation{1, 0, 0, 0};

protected:
    void Created() override { UpdateTransform(); }
    void Start() override;
    void Destroyed() override;

private:
    static inline bool isOn = true;
    static std::vector<CameraBillboardDatePanel*>& proxys();
};

/// Turns them. What comes before `Init` is left as it is.
class CameraBillboardManager : public ManagerBase {
public:
    static CameraBillboardManager& GetInstance();

    void Init() override;
    void Release() override;

    void AddProxy(CameraBillboardDatePanel& panel);
    void RemoveProxy(CameraBillboardDatePanel& panel);
    /// Reads the camera and all places anew; nothing is turned by it.
    void Refresh();
    void UpdateCameraRotation();

private:
    bool _isReady = false;
    std::vector<CameraBillboardDatePanel*> m_ProxyList;
    Quaternion m_CameraRotation{1, 0, 0, 0};
};
