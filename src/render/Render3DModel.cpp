/*
 * Films one model at a time into a texture for a picture, driven by four events: show, cancel,
 * play an animation, turn. Loaded models stay hidden in `m_renderModels` under their path until a
 * cancel destroys them. `_onTheWay` holds the loads under way with their angles, `m_onLoadModel`
 * the path to be shown once it arrives, and `m_nowRenderModel` the one shown last. The camera
 * hangs below the shown model's camera place, or else below this object.
 */
#include "render/Render3DModel.h"

#include "common/steps/StartEvent.h"
#include "data/LoadFileManager.h"
#include "engine/core/Binder.h"
#include "engine/core/Layers.h"
#include "engine/motion/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/UIRect.h"
#include "engine/ui/graphics/Picture.h"
#include "events/RenderRequests.h"
#include "events/ZOREvent.h"

COMPONENT(Render3DModel);

constexpr std::string_view layer = "RenderUI3DModel";

void Render3DModel::Bind(Binder& bind) {
    BIND_FIELDS(bind, m_camera, m_modelParent);
}

std::shared_ptr<RenderTexture> Render3DModel::MakeTexture(Picture& picture) {
    constexpr int smooth = 4;
    const Vector2 size = picture.object->Rect()->Size();
    auto texture = RenderTexture::Make(static_cast<int>(size.x), static_cast<int>(size.y), true, smooth);
    picture.SetTexture(texture);
    return texture;
}

void Render3DModel::Created() {
    if (m_camera) {
        m_camera->SetOn(false);
        m_camera->showsSky = false;
        // The camera sees this one layer, so a model must be moved to it before it can appear.
        m_camera->layers = static_cast<int>(Layers::Mask(layer));
    }
    ZOREvent::Register<RequestRender3DModel>(this, &Render3DModel::HandleRender3DModel);
    ZOREvent::Register<RequestCancelRender3DModel>(this, &Render3DModel::HandleCancelRender3DModel);
    ZOREvent::Register<RequestRenderModelPlayAnimator>(this, &Render3DModel::HandleRenderModelPlayAnimator);
    ZOREvent::Register<RequestRenderModelChangeRot>(this, &Render3DModel::HandleRenderModelChangeRot);
}

// Showing a model

void Render3DModel::HandleRender3DModel(const RequestRender3DModel& request) {
    const std::string& path = request.ModelPath;
    if (m_camera) {
        m_camera->SetOn(true);
        // Set even before the model is there: when the load ends, `OnLoadModelCompleted` takes the
        // texture from the camera, so the latest request's counts.
        m_camera->target = request.RenderTexture;
    }
    if (m_renderModels.contains(path)) {
        // Nothing is awaited any more, so an earlier load that ends later stays hidden. The
        // request's angle isn't used here; it counts only when a model is loaded.
        m_onLoadModel.clear();
        return DisplayModel(path, request.RenderTexture);
    }
    m_onLoadModel = path;
    // A path that is already loading isn't loaded twice, and the angle of its first request
    // stands.
    if (!_onTheWay.try_emplace(path, request.Angle).second) return;
    // Remembers the count of cancels. If a cancel raises it from 0 to 1 meanwhile, the late model
    // is destroyed rather than stored; `_onTheWay` may no longer have its entry, which the
    // completion relies on.
    LoadFileManager::LoadAndInstantiate<Object>(path).Completed.Add(
        {this, [this, path, drops = _drops](Object* model) {
             if (drops == _drops) return OnLoadModelCompleted(model, path);
             if (model) model->Destroy();
         }});
}

void Render3DModel::OnLoadModelCompleted(Object* model, const std::string& modelPath) {
    // Taken out even when the load failed, so that the path can be requested again.
    const Vector3 angle = _onTheWay.extract(modelPath).mapped();
    const bool isWanted = m_onLoadModel == modelPath;
    if (!model) {
        if (isWanted) HideModels();
        return;
    }
    model->SetParent(m_modelParent);
    ChangeLayersRecursively(*model, layer);
    model->SetActive(false);
    m_renderModels[modelPath] = model;
    // The angle goes to the first child, the same one that `HandleRenderModelChangeRot` turns
    // later.
    if (Object* first = model->Child(0))
        first->transform.SetLocalRotation(Rotation::FromEuler(angle) * first->transform.LocalRotation());
    if (const auto state = _setLoadingAnimator.extract(modelPath); state && !state.mapped().empty())
        if (const Ref<Animator> animator = model->GetBelow<Animator>(true))
            StartEvent::Set(model, [animator, name = state.mapped()] { animator->Play(name); });
    // If B was requested while A was loading, A is kept hidden here, ready for a later request.
    if (!isWanted) return;
    m_onLoadModel.clear();
    DisplayModel(modelPath, m_camera ? m_camera->target : nullptr);
}

void Render3DModel::DisplayModel(const std::string& modelPath,
                                 const std::shared_ptr<RenderTexture>& renderTexture) {
    HideModels();
    // The path must already be in the map, since `[]` would add an empty entry.
    Object& model = *m_renderModels[modelPath];
    model.SetActive(true);
    m_nowRenderModel = modelPath;
    if (!m_camera) return;
    m_camera->clearColor = {0, 0, 0, 0};
    m_camera->target = renderTexture;
    // Without such a place the camera stays at this object, where `HideModels` has just put it.
    if (Object* place = model.Find("InteractCamera04")) PutCamera(*place);
}

/// The camera goes on filming: the window sees that there is nothing.
void Render3DModel::HideModels() {
    PutCamera(*object);
    for (const auto& [path, model] : m_renderModels)
        model->SetActive(false);
}

void Render3DModel::PutCamera(Object& place) {
    if (!m_camera) return;
    m_camera->object->SetParent(&place);
    m_camera->object->transform.SetLocalPosition({0, 0, 0});
    m_camera->object->transform.SetLocalRotation({1, 0, 0, 0});
}

void Render3DModel::ChangeLayersRecursively(Object& model, std::string_view layerName) {
    model.SetLayer(Layers::Find(layerName), true);
}

void Render3DModel::HandleCancelRender3DModel(const RequestCancelRender3DModel&) {
    ++_drops;
    if (m_camera) {
        m_camera->SetOn(false);
        m_camera->target = nullptr;
    }
    // Comes before the models are destroyed, because the camera may hang below one of them.
    PutCamera(*object);
    for (const auto& [path, model] : std::exchange(m_renderModels, {}))
        model->Destroy();
    m_onLoadModel.clear();
    _onTheWay.clear();
    _setLoadingAnimator.clear();
}

// What is done with it then

Object* Render3DModel::ShownModel(const std::string& modelPath) const {
    const auto found = m_renderModels.find(modelPath);
    // Both tests are needed: a cancel empties the map but leaves `m_nowRenderModel` as it was.
    return modelPath == m_nowRenderModel && found != m_renderModels.end() ? found->second.Get() : nullptr;
}

void Render3DModel::HandleRenderModelPlayAnimator(const RequestRenderModelPlayAnimator& request) {
    if (request.ModelPath == m_onLoadModel) {
        // Kept until the model arrives; a later request for the same path replaces it.
        _setLoadingAnimator[request.ModelPath] = request.AnimatorString;
        return;
    }
    constexpr float transition = 0.1f;  // of the state that it leaves
    Object* model = ShownModel(request.ModelPath);
    // A tenth of the present state's length: 2 gives a fade of 0.2.
    if (auto* animator = model ? model->GetBelow<Animator>(true) : nullptr)
        animator->CrossFade(request.AnimatorString, animator->Now().length * transition);
}

void Render3DModel::HandleRenderModelChangeRot(const RequestRenderModelChangeRot& request) {
    if (request.ModelPath == m_onLoadModel) return;
    const Object* model = ShownModel(request.ModelPath);
    if (!model || model->ChildCount() == 0) return;
    Transform& turned = model->Child(0)->transform;
    // Adds to the present turn, with the sign reversed: 10 and then 5 make -15 about the y axis.
    turned.SetLocalRotation(Rotation::FromEuler({0, -request.ChangeRotate, 0}) * turned.LocalRotation());
}
