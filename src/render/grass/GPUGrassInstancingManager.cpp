/*
 * Hands each land block a grass object from a reusable list and draws them all. A proxy signs up
 * in its first `LateUpdate` and leaves when destroyed; its grass then sleeps until another block
 * takes it. Grass that can be cut is also found by a key made from the block's place, and
 * `CheckCover` matches buildings to blocks by the same key before drawing. `Init` must run before
 * blocks sign up, as `AddProxy` ignores them until then.
 */
#include "render/grass/GPUGrassInstancingManager.h"

#include <algorithm>
#include <cmath>

#include "engine/assets/AssetField.h"

COMPONENT(GPUGrassInstancingProxy);

// The land block's part

void GPUGrassInstancingProxy::Bind(Binder& bind) {
    BIND_FIELDS(bind, UseReaper, Data);
}

void GPUGrassInstancingProxy::Activate() {
    GPUGrassInstancingManager::GetInstance().AddProxy(*this);
}
void GPUGrassInstancingProxy::Inactivate() {
    GPUGrassInstancingManager::GetInstance().RemoveProxy(*this);
}

void GPUGrassInstancingProxy::Created() {
    static int count = 0;
    // Counts from 1, as 0 is `nobody` and marks grass that is free.
    m_ID = ++count;
}

/// By now the land block has been put in its place.
void GPUGrassInstancingProxy::LateUpdate() {
    if (!std::exchange(isInitialized, true)) Activate();
}

void GPUGrassInstancingProxy::Destroyed() {
    Inactivate();
}

// The manager

std::unique_ptr<GPUGrassInstancingManager> GPUGrassInstancingManager::m_Instance;

GPUGrassInstancingManager& GPUGrassInstancingManager::GetInstance() {
    if (!m_Instance) m_Instance.reset(new GPUGrassInstancingManager);
    return *m_Instance;
}

void GPUGrassInstancingManager::Init() {
    _isReady = true;
}

void GPUGrassInstancingManager::Release() {
    GrassReaper::GetInstance().Release();
    // Destroys this object, so nothing may touch a member after it. The next `GetInstance` makes
    // one that isn't ready.
    m_Instance.reset();
}

int GPUGrassInstancingManager::ToIndex(float x, float /*y*/, float z) const {
    constexpr int blocks = 40;
    constexpr float size = 40;
    const auto place = [](float along) {
        // Along one axis 10 gives 1, 50 gives 2 and -10 gives -2. A place at x 50, z -10 thus has
        // the key 2 + 40 * -2 = -78.
        return static_cast<int>(std::floor(along / size)) + (along >= 0 ? 1 : -1);
    };
    return place(x) + blocks * place(z);
}

static int IndexOf(const auto& list, int proxyID) {
    const auto found = std::ranges::find_if(list, [&](const auto& grass) { return grass->Equal(proxyID); });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}
int GPUGrassInstancingManager::GetProxyIndex(const GPUGrassInstancingProxy& proxy) const {
    return IndexOf(m_GrassList, proxy.ID());
}
int GPUGrassInstancingManager::GetGrassIndex() const {
    return IndexOf(m_GrassList, GPUInstancingGrassEx::nobody);
}

const GPUInstancingGrassEx* GPUGrassInstancingManager::GrassOf(const GPUGrassInstancingProxy& proxy) const {
    const int index = GetProxyIndex(proxy);
    return index < 0 ? nullptr : m_GrassList[static_cast<std::size_t>(index)].get();
}

void GPUGrassInstancingManager::AddProxy(const GPUGrassInstancingProxy& proxy) {
    if (!_isReady || GetProxyIndex(proxy) >= 0) return;
    const int spare = GetGrassIndex();
    GPUInstancingGrassEx& grass = spare < 0
                                      ? *m_GrassList.emplace_back(std::make_unique<GPUInstancingGrassEx>())
                                      : *m_GrassList[static_cast<std::size_t>(spare)];
    grass.Init(proxy.Data, *proxy.object);
    // Must follow `Init`, which hibernates first and so resets the number to `nobody`.
    grass.SetID(proxy.ID());
    if (!proxy.UseReaper) return;
    const Vector3 place = proxy.object->transform.Position();
    // The list holds unique pointers, so this address stays good when the list grows.
    m_ErasableGrassDic[ToIndex(place.x, place.y, place.z)] = &grass;
    GrassReaper::GetInstance().SetChanged();  // what stands there came first
}

/// The land block may have moved, or another may have taken its place: only its own entry goes.
void GPUGrassInstancingManager::RemoveProxy(const GPUGrassInstancingProxy& proxy) {
    const int index = GetProxyIndex(proxy);
    if (index < 0) return;
    GPUInstancingGrassEx& grass = *m_GrassList[static_cast<std::size_t>(index)];
    std::erase_if(m_ErasableGrassDic, [&](const auto& entry) { return entry.second == &grass; });
    grass.Hibernate();
}

void GPUGrassInstancingManager::CheckCover() {
    GrassReaper& reaper = GrassReaper::GetInstance();
    if (!std::exchange(reaper.Changed, false) || m_ErasableGrassDic.empty()) return;
    // Everything is uncovered first and then cut anew, so grass returns where a building has gone
    // or moved.
    for (const auto& [key, grass] : m_ErasableGrassDic)
        grass->SetCoverState(true);
    for (GrassBoundingSphere& slot : reaper.GetSpheres()) {
        if (!slot.Target) continue;
        slot.Position = slot.Target->transform.Position();
        const auto found =
            m_ErasableGrassDic.find(ToIndex(slot.Position.x, slot.Position.y, slot.Position.z));
        if (found != m_ErasableGrassDic.end()) found->second->Kill(slot);
    }
}

void GPUGrassInstancingManager::Update() {
    if (!_isReady || !m_IsActive) return;
    CheckCover();
    for (const auto& grass : m_GrassList)
        grass->Update();
}
