#pragma once

/// Base of the drawing managers that work every frame. Each switches itself on when it is ready.
class ManagerBase {
public:
    virtual ~ManagerBase() = default;
    virtual void Init() = 0;
    virtual void Release() = 0;

    void SetActive(bool active) { m_IsActive = active; }

protected:
    bool m_IsActive = false;
};
