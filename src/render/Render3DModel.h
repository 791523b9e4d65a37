#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/core/Component.h"

class Camera;
class Picture;
class RenderTexture;
struct RequestCancelRender3DModel;
struct RequestRender3DModel;
struct RequestRenderModelChangeRot;
struct RequestRenderModelPlayAnimator;

/// Films one model at a time for a window, on a stage of its own beside the village. Windows ask for it with
/// the events of `RenderRequests.h`:
///
///     _renderTexture = Render3DModel::MakeTexture(*_modelPicture);  // once
///     ZOREvent::Raise(RequestRender3DModel{address, _renderTexture});
///     ZOREvent::Raise(RequestCancelRender3DModel{});  // when it closes
///
/// The model's first child is turned, by a `UIRenderModelTouch` over the picture. From where it is filmed
/// says its child `InteractCamera04`; without one it has to fit where people do.
class Render3DModel : public Component {
public:
    /// What the picture shows from now on, as large as its rectangle.
    static std::shared_ptr<RenderTexture> MakeTexture(Picture& picture);

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void HandleRender3DModel(const RequestRender3DModel& request);
    void HandleCancelRender3DModel(const RequestCancelRender3DModel&);
    void HandleRenderModelPlayAnimator(const RequestRenderModelPlayAnimator& request);
    void HandleRenderModelChangeRot(const RequestRenderModelChangeRot& request);

    void OnLoadModelCompleted(Object* model, const std::string& modelPath);
    void DisplayModel(const std::string& modelPath, const std::shared_ptr<RenderTexture>& renderTexture);
    static void ChangeLayersRecursively(Object& model, std::string_view layerName);

    void HideModels();
    void PutCamera(Object& place);
    Object* ShownModel(const std::string& modelPath) const;

    Ref<Camera> m_camera;
    Ref<Object> m_modelParent;
    std::map<std::string, Ref<Object>> m_renderModels;  // by address
    std::string m_nowRenderModel;                       // the one that was shown last
    std::string m_onLoadModel;                          // the one that was asked for last, until it is there
    std::map<std::string, Vector3> _onTheWay;           // all that are being loaded, with their first turn
    std::map<std::string, std::string> _setLoadingAnimator;  // what they are to play then
    int _drops = 0;  // what was asked for before the last one isn't wanted any more
};
