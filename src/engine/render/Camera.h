#pragma once

#include <array>
#include <memory>

#include "engine/core/Component.h"
#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

class ModelRenderer;
class RenderTexture;

/// Sees the world along its object's forward direction. The main camera's picture lies behind the interface;
/// any other draws into its own texture, or not at all.
///
/// All points of its picture are counted from the lower left.
class Camera : public Component {
public:
    bool main = false;
    float near = 0.3f;
    float far = 600;
    float fieldOfView = 45;  // degrees from top to bottom
    float dissolve = 0;  // what comes nearer dissolves, and has gone at three quarters of it; 0: nothing does
    /// Somebody who is seen through whatever stands still before them: the middle, and half the height; 0
    /// for nobody
    Vector4 uncovers{0};
    bool showsSky = true;  // otherwise the clear colour lies behind everything
    Color clearColor{0, 0, 0, 0};
    int layers = -1;  // one bit for each layer that it sees
    std::shared_ptr<RenderTexture> target;

    /// The main camera that is on, or null.
    static Camera* Main();
    static const std::vector<Camera*>& Active();

    /// Size of its picture: for the main camera the screen's times the render scale.
    Vector2 PixelSize() const;

    // The third number is the distance in front of the camera, below 0 behind it.
    /// As a share of the picture, 0 to 1.
    Vector3 WorldToShare(Vector3 point) const;
    Ray ShareToRay(Vector2 share) const;
    /// The same for a place on the screen, such as a pointer's, whatever the render scale.
    Vector3 WorldToScreen(Vector3 point) const;
    Ray ScreenToRay(Vector2 place) const;

    /// This point of something that stands still isn't seen, or hardly: it is too near, or before somebody.
    bool Dissolves(const ModelRenderer& model, Vector3 point) const;

    /// What it sees at a distance: the corners in the world, from the lower left, counter-clockwise.
    std::array<Vector3, 4> CornersAt(float distance) const;

    Matrix ToView() const;
    /// From the world to -1..1 on all axes.
    Matrix ToPicture() const;

    void Bind(Binder& bind) override;

private:
    void Enabled() override;
    void Disabled() override;
};

/// Whether any of the box may be seen through the matrix of a camera, there or on a way that it goes.
bool IsInView(const Matrix& toPicture, const Bounds& bounds, Vector3 way = Vector3(0));

/// To the nearest of the box.
float DistanceTo(const Bounds& bounds, Vector3 point);

/// What comes near a camera, and is no larger than a tree, stays or goes as a whole: else the fruit on its
/// far side would stay in the air.
bool GoesAsAWhole(const Bounds& bounds);
/// It goes: right before the eye, or near and in the middle of the picture. What stands beside the view
/// stays. The matrix is that of its own box.
bool IsInTheWay(float distance, float dissolve, const Matrix& toPicture, const Bounds& own);
