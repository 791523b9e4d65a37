/*
 * Plays the baked clips of crops and shows or hides them by distance. Each crop keeps one segment
 * for a state that has a clip; Play picks one, Update drives it, and the queue supplies the next
 * when it ends. A shared culling group holds one sphere per place in its list of crops, moves the
 * spheres in LateUpdate, and passes changes back as visibility and mesh. Created fills the
 * segments, so until then playing and adding events find nothing.
 */
#include "render/skinning/GPUSkinningPlayer.h"

#include <algorithm>
#include <limits>

#include "engine/assets/AssetField.h"
#include "engine/render/Camera.h"
#include "engine/render/renderers/ModelRenderer.h"

COMPONENT(GPUSkinningPlayer);

void GPUSkinningPlayer::Bind(Binder& bind) {
    BIND_FIELDS(bind, AnimData);
}

// Without data it ends early, with no segments and no place in the culling group. The segments
// keep references to clips inside AnimData, so that data must not be replaced while they live. Of
// two clips with the same name the later one wins.
void GPUSkinningPlayer::Created() {
    m_Renderer = object->GetOrAdd<ModelRenderer>();
    if (!AnimData) return;
    m_Renderer->SetMaterial(AnimData->Material);
    SetLod(LODLevel::Zero);
    // The frame width is three per bone, so 20 bones give 60.
    for (std::size_t state = 0; state < m_Segments.size(); ++state)
        for (const GPUSkinningClip& clip : AnimData->Clips)
            if (clip.name == AnimationsName[state])
                m_Segments[state].emplace(clip, static_cast<CropState>(state), AnimData->NumBones * 3,
                                          *m_Renderer);
    ActivateCulling(true);
}

// Null when the state has no clip; a value outside the array throws. The array never moves its
// segments, so the queue can hold these pointers.
GPUSkinningSegment* GPUSkinningPlayer::SegmentOf(CropState state) {
    auto& segment = m_Segments.at(static_cast<std::size_t>(state));
    return segment ? &*segment : nullptr;
}

// Playing

void GPUSkinningPlayer::Play(CropState state, float normalizedTime) {
    // This also empties the queue, which is why PlaySequence adds the later states only after its
    // call to Play.
    Stop();
    m_CurSegment = SegmentOf(state);
    m_IsPlaying = m_CurSegment;
    if (m_CurSegment) m_CurSegment->Enter(normalizedTime);
}

void GPUSkinningPlayer::PlaySequence(std::span<const CropState> states) {
    if (states.empty()) return Stop();
    Play(states[0]);
    for (const CropState state : states.subspan(1))
        if (GPUSkinningSegment* segment = SegmentOf(state)) m_Queues.push_back(segment);
}

void GPUSkinningPlayer::Stop() {
    m_IsPlaying = false;
    if (m_CurSegment) m_CurSegment->Stop();
    m_CurSegment = nullptr;
    m_Queues.clear();
}

void GPUSkinningPlayer::SetSpeed(float speed) {
    // The segments divide by the speed, so zero and negative values are raised to 0.0001.
    for (auto& segment : m_Segments)
        if (segment) segment->SetSpeed(std::max(speed, 0.0001f));
}

void GPUSkinningPlayer::Update() {
    if (!m_IsPlaying || !m_CurSegment) return;
    // Kept because a handler called in this update may use Play or Stop and change m_CurSegment;
    // the queue must then not move on as well.
    GPUSkinningSegment* played = m_CurSegment;
    played->Update();
    if (played != m_CurSegment || played->IsPlaying()) return;  // an event may have begun another
    // The ended segment isn't stopped here, since Stop would show its first frame again; with an
    // empty queue the crop rests on its last frame.
    m_CurSegment = m_Queues.empty() ? nullptr : m_Queues.front();
    m_IsPlaying = m_CurSegment;
    if (!m_CurSegment) return;
    m_Queues.pop_front();
    m_CurSegment->Enter(0);
}

// Events

void GPUSkinningPlayer::AddEvent(const GPUSkinningEvent& event) {
    if (GPUSkinningSegment* segment = SegmentOf(event.State)) segment->AddEvent(event);
}
void GPUSkinningPlayer::ClearEvent(CropState state) {
    if (GPUSkinningSegment* segment = SegmentOf(state)) segment->ClearEvents();
}
float GPUSkinningPlayer::GetClipLength(CropState state) const {
    const auto& segment = m_Segments.at(static_cast<std::size_t>(state));
    return segment ? segment->GetLength() : 0;
}

// What is seen

void GPUSkinningPlayer::SetLod(int index) {
    if (!AnimData || !m_Renderer) return;
    // The data needs at least one mesh. An index past the end takes the last one: with two meshes,
    // 3 becomes 1.
    const int last = static_cast<int>(AnimData->LODMeshes.size()) - 1;
    m_Renderer->SetMesh(AnimData->LODMeshes[std::clamp(index, 0, last)]);
}

void GPUSkinningPlayer::SetVisible(bool visible) {
    if (std::exchange(m_IsVisible, visible) == visible) return;
    if (m_Renderer) m_Renderer->SetOn(visible);
    for (auto& segment : m_Segments)
        if (segment) segment->SetVisible(visible);
    // Hidden segments count time but send no frame, so the current one is sent again. That works
    // only after the segments have been told that they are visible.
    if (visible && m_CurSegment) m_CurSegment->Apply();
}

void GPUSkinningPlayer::ActivateCulling(bool active) {
    GPUSkinningCullingGroup& group = GPUSkinningCullingGroup::GetInstance();
    active ? group.Register(*this) : group.Unregister(*this);
}

std::vector<std::string> GPUSkinningPlayer::GetBonesName() const {
    std::vector<std::string> names;
    if (AnimData)
        for (const GPUSkinningBone& bone : AnimData->TransformBones)
            names.push_back(bone.name);
    return names;
}

void GPUSkinningPlayer::Attach(std::string_view boneName, Object* one, float x, float y, float z) {
    if (!AnimData || !one) return;
    const auto bone = std::ranges::find(AnimData->TransformBones, boneName, &GPUSkinningBone::name);
    if (bone == AnimData->TransformBones.end()) return;
    // The parent comes first because the position is local to it. It is set once, so the object
    // doesn't follow the bone's motion.
    one->SetParent(object);
    one->transform.SetLocalPosition(bone->localPosition + Vector3(x, y, z));
}

// All of them

GPUSkinningCullingGroup& GPUSkinningCullingGroup::GetInstance() {
    // Created sets m_Instance, and the return below counts on that having happened within Add.
    if (!m_Instance) Object::Create("GPUSkinningCullingGroup")->Add<GPUSkinningCullingGroup>();
    return *m_Instance;
}

void GPUSkinningCullingGroup::Created() {
    m_Instance = this;
    _group = std::make_unique<VisibilityGroup>();
    _group->distances = {10, 20, 30};
    _group->changed = {this, &GPUSkinningCullingGroup::OnLodStateChanged};
    SetMainCamera();
}

void GPUSkinningCullingGroup::SetMainCamera() {
    Camera* camera = Camera::Main();
    _group->camera = camera;
    _group->reference = camera ? camera->object : nullptr;
}

int GPUSkinningCullingGroup::GetValidIndex() const {
    const auto found = std::ranges::find_if(m_Players, [](const auto& player) { return !player; });
    return found == m_Players.end() ? -1 : static_cast<int>(found - m_Players.begin());
}

// Players and spheres share one index, so both lists grow together. A freed place is used first:
// if the second of three crops has left, the next one gets index 1.
void GPUSkinningCullingGroup::Register(GPUSkinningPlayer& player) {
    int index = GetValidIndex();
    if (index < 0) {
        index = static_cast<int>(m_Players.size());
        m_Players.emplace_back();
        _group->spheres.push_back({Vector3(0), 0});
    }
    m_Players[index] = &player;
    player.SetID(index);
}

/// Where no camera looks.
static constexpr float nowhere = std::numeric_limits<float>::lowest();

void GPUSkinningCullingGroup::Unregister(const GPUSkinningPlayer& player) {
    const int index = player.GetID();
    // A crop whose ID has gone to another fails the last test and can't free that place. Below,
    // the entry is emptied and not erased, since erasing would shift the indices of the others.
    if (index < 0 || index >= std::ssize(m_Players) || m_Players[index] != &player) return;
    m_Players[index] = nullptr;
    _group->spheres[index].center = Vector3(nowhere);
}

void GPUSkinningCullingGroup::UpdateCullingBounds() {
    for (std::size_t i = 0; i < m_Players.size(); ++i) {
        const GPUSkinningPlayer* player = m_Players[i];
        _group->spheres[i].center = player ? player->GetPosition() : Vector3(nowhere);
        if (player) _group->spheres[i].radius = player->SphereRadius();
    }
}

void GPUSkinningCullingGroup::LateUpdate() {
    if (!_group) return;
    if (Camera::Main() != _group->camera) SetMainCamera();
    UpdateCullingBounds();
}

void GPUSkinningCullingGroup::OnLodStateChanged(const VisibilityGroup::Change& change) {
    GPUSkinningPlayer* player = m_Players[change.index];
    if (!player) return;
    player->SetVisible(change.visible);
    // A hidden crop keeps its mesh until it is seen again.
    if (change.visible) player->SetLod(change.band);
}

void GPUSkinningCullingGroup::Release() {
    // With -1 a crop that unregisters later is turned away at once, though the lists are gone.
    for (const auto& player : m_Players)
        if (player) player->SetID(-1);
    m_Players.clear();
    _group.reset();
}
