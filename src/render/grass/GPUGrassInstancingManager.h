#pragma once

#include <map>
#include <memory>
#include <vector>

#include "common/ManagerBase.h"
#include "engine/core/Binder.h"
#include "engine/math/Vector.h"
#include "render/grass/GPUInstancingGrassEx.h"

/// A land block that has grass: sits on the block, or on each of its quarters when it fills several places.
class GPUGrassInstancingProxy : public Component {
public:
    bool UseReaper = true;  // buildings cut it
    std::shared_ptr<const GrassData> Data;

    void Activate();
    void Inactivate();
    int ID() const { return m_ID; }
    bool Equal(const GPUGrassInstancingProxy& other) const { return m_ID == other.m_ID; }

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void LateUpdate() override;
    void Destroyed() override;

private:
    bool isInitialized = false;
    int m_ID = 0;
};

/// Draws the grass of all land blocks, and cuts it where something stands.
class GPUGrassInstancingManager : public ManagerBase {
public:
    /// A new one does nothing before `Init`.
    static GPUGrassInstancingManager& GetInstance();

    void Init() override;
    /// Each frame.
    void Update();
    void Release() override;

    void AddProxy(const GPUGrassInstancingProxy& proxy);
    void RemoveProxy(const GPUGrassInstancingProxy& proxy);

    /// The key of the land block that lies there. Columns and rows 0 and -1 don't occur.
    int ToIndex(float x, float y, float z) const;
    /// The grass of a land block; null without any.
    const GPUInstancingGrassEx* GrassOf(const GPUGrassInstancingProxy& proxy) const;

private:
    GPUGrassInstancingManager() { SetActive(true); }
    /// Which grass is the land block's, and which is nobody's; -1: none.
    int GetProxyIndex(const GPUGrassInstancingProxy& proxy) const;
    int GetGrassIndex() const;
    void CheckCover();

    static std::unique_ptr<GPUGrassInstancingManager> m_Instance;

    bool _isReady = false;
    std::vector<std::unique_ptr<GPUInstancingGrassEx>> m_GrassList;  // also those asleep
    std::map<int, GPUInstancingGrassEx*> m_ErasableGrassDic;         // by the key of their land block
};
