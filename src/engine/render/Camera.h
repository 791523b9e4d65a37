#pragma once

#include <array>
#include <memory>

#include "engine/core/Component.h"
#include "engine/math/Bounds.h"
#include "engine/math/Ray.h"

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
    bool showsSky = true;    // otherwise the clear colour lies behind everything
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
