#pragma once

#include <array>
#include <deque>
#include <optional>
#include <span>

#include "engine/core/Binder.h"
#include "engine/physics/VisibilityGroup.h"
#include "render/skinning/GPUSkinningSegment.h"

class Camera;

/// A crop whose motions were worked out beforehand. It has no bones: all it costs is one value for the
/// shader.
///
///     { "components": { "GPUSkinningPlayer": { "AnimData": "Crop/Wheat" } } }
class GPUSkinningPlayer : public Component {
public:
    /// The clip of each state.
    static constexpr std::array<std::string_view, 5> AnimationsName{"SW_crop01_seedling", "SW_crop02_growing",
                                                                    "SW_crop03_final", "SW_crop04_harvest",
                                                                    "SW_crop05_repeatedly"};

    /// Nothing plays when it has no clip for the state.
    void Play(CropState state, float normalizedTime = 0);
    /// One after the other; none comes after one that loops.
    void PlaySequence(std::span<const CropState> states);
    void Stop();
    void Pause() { m_IsPlaying = false; }
    void Continue() { m_IsPlaying = true; }
    void SetSpeed(float speed);
    bool IsPlaying() const { return m_IsPlaying; }

    void AddEvent(const GPUSkinningEvent& event);
    void ClearEvent(CropState state);
    /// Seconds; 0 without a clip.
    float GetClipLength(CropState state) const;

    void SetLod(LODLevel level) { SetLod(static_cast<int>(level)); }
    void SetLod(int index);
    void SetVisible(bool visible);
    bool IsVisible() const { return m_IsVisible; }
    /// Whether the camera decides what is seen of it.
    void ActivateCulling(bool active);

    std::vector<std::string> GetBonesName() const;
    /// Puts an object where a bone was when the crop was baked, and so much aside.
    void Attach(std::string_view boneName, Object* one, float x, float y, float z);

    Vector3 GetPosition() const { return object->transform.Position(); }
    float SphereRadius() const { return AnimData ? AnimData->SphereRadius : 1; }
    void SetID(int id) { m_InstanceID = id; }
    int GetID() const { return m_InstanceID; }

    void Bind(Binder& bind) override;

protected:
    void Created() override;
    void Update() override;

private:
    GPUSkinningSegment* SegmentOf(CropState state);

    std::shared_ptr<const GPUSkinningAnimData> AnimData;
    std::array<std::optional<GPUSkinningSegment>, 5> m_Segments;
    std::deque<GPUSkinningSegment*> m_Queues;
    GPUSkinningSegment* m_CurSegment = nullptr;
    Ref<ModelRenderer> m_Renderer;
    int m_InstanceID = -1;  // in the culling group
    bool m_IsPlaying = false;
    bool m_IsVisible = true;
};

/// Hides the crops that the camera doesn't see, and shows simpler ones from afar. There is one a scene.
class GPUSkinningCullingGroup : public Component {
public:
    static GPUSkinningCullingGroup& GetInstance();

    void Register(GPUSkinningPlayer& player);
    void Unregister(const GPUSkinningPlayer& player);
    /// -1: all places are taken.
    int GetValidIndex() const;
    void SetMainCamera();
    void UpdateCullingBounds();
    void Release();

protected:
    void Created() override;
    void LateUpdate() override;
    void Destroyed() override { Release(); }

private:
    void OnLodStateChanged(const VisibilityGroup::Change& change);

    static inline Ref<GPUSkinningCullingGroup> m_Instance;

    std::unique_ptr<VisibilityGroup> _group;
    std::vector<Ref<GPUSkinningPlayer>> m_Players;
};
