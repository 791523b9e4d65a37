/*
 * Keeps the enabled cameras and converts between the world, shares of the picture and screen
 * places. `ToPicture` joins the lens and the object's place for the way in, and `ShareToRay`
 * rebuilds the same lens for the way back, so both must agree on angle and aspect. `IsInView`
 * sifts bounds with such a matrix.
 */
#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Binder.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/Renderer.h"

COMPONENT(Camera);

static std::vector<Camera*>& Cameras() {
    static auto& cameras = *new std::vector<Camera*>;
    return cameras;
}

const std::vector<Camera*>& Camera::Active() {
    return Cameras();
}

Camera* Camera::Main() {
    // With several main cameras the one enabled first wins.
    for (Camera* camera : Cameras())
        if (camera->main && camera->IsAlive()) return camera;
    return nullptr;
}

void Camera::Enabled() {
    Cameras().push_back(this);
}
void Camera::Disabled() {
    std::erase(Cameras(), this);
}

void Camera::Bind(Binder& bind) {
    BIND_FIELDS(bind, main, near, far, fieldOfView, showsSky, clearColor, layers);
}

Vector2 Camera::PixelSize() const {
    if (target) return {target->Width(), target->Height()};
    // At least one pixel, so that the aspect in `ToPicture` never divides by zero.
    return glm::max(glm::round(Screen::Size() * Renderer::RenderScale()), Vector2(1));
}

Matrix Camera::ToView() const {
    // For a rotation of length 1 the conjugate is the inverse. The object's scale is left out, so
    // it doesn't change the view.
    const Matrix turn = glm::mat4_cast(glm::conjugate(object->transform.Rotation()));
    // The translation is applied to a point first, then the turn.
    return glm::translate(turn, -object->transform.Position());
}

Matrix Camera::ToPicture() const {
    const Vector2 size = PixelSize();
    return glm::perspectiveLH_NO(glm::radians(fieldOfView), size.x / size.y, near, far) * ToView();
}

Vector3 Camera::WorldToShare(Vector3 point) const {
    const Vector4 seen = ToPicture() * Vector4(point, 1);
    // With this projection `w` is the depth along the camera's forward direction, negative behind
    // it. It is returned as z, so callers can tell the two apart.
    const float distance = seen.w;
    if (distance == 0) return {0.5f, 0.5f, 0};
    return {seen.x / distance * 0.5f + 0.5f, seen.y / distance * 0.5f + 0.5f, distance};
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    return WorldToShare(point) * Vector3(Screen::Size(), 1);
}

Ray Camera::ShareToRay(Vector2 share) const {
    const Vector2 size = PixelSize();
    const float height = std::tan(glm::radians(fieldOfView) / 2);
    // The point of the picture at depth 1. With a field of view of 90 degrees and 200 by 100
    // pixels, the share (1, 0.5) gives (2, 0, 1).
    const Vector3 direction((share.x * 2 - 1) * height * size.x / size.y, (share.y * 2 - 1) * height, 1);
    return {object->transform.Position(), glm::normalize(object->transform.Rotation() * direction)};
}
Ray Camera::ScreenToRay(Vector2 place) const {
    return ShareToRay(place / Screen::Size());
}

std::array<Vector3, 4> Camera::CornersAt(float distance) const {
    const Vector3 forward = object->transform.Forward();
    const auto corner = [&](float x, float y) {
        const Ray ray = ShareToRay({x, y});
        // The corners lie on a plane at this depth, so slanted rays must go further: with a
        // product of 0.5, a depth of 10 takes 20 along the ray.
        return ray.At(distance / glm::dot(ray.direction, forward));
    };
    return {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
}

// Tests the bounds together with their sweep along `way`. False means surely outside; a box near a
// corner of the view may count as seen though it isn't.
bool IsInView(const Matrix& toPicture, const Bounds& bounds, Vector3 way) {
    const Matrix rows = glm::transpose(toPicture);
    for (int axis = 0; axis < 3; ++axis) {
        for (const float side : {1.0f, -1.0f}) {
            const Vector4 plane = rows[3] + rows[axis] * side;
            const Vector3 inward(plane);
            // Picks the corner that lies farthest inwards; when even that is outside one plane,
            // the whole box is.
            const Vector3 nearest = glm::mix(bounds.min, bounds.max, glm::greaterThan(inward, Vector3(0)));
            // A sweep away from the inside doesn't count, since the box where it begins is tested
            // too.
            const float moved = std::max(glm::dot(inward, way), 0.0f);
            if (glm::dot(inward, nearest) + moved + plane.w < 0) return false;
        }
    }
    return true;
}
