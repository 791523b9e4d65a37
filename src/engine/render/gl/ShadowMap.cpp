/*
 * Draws depth as the sun sees it into one texture that stays bound to its own unit, and hands back
 * the matrix that leads from the world into that picture. DrawShadowMap runs the steps in order:
 * Make readies the texture and sets `lines`, then ViewOf divides by `lines` to fit a box around
 * the camera's view, then the list is drawn. The texture, its framebuffer and `lines` are shared
 * by the whole file and last from one call to the next until FreeShadowMap clears them.
 */
#include "engine/render/gl/ShadowMap.h"

#include <algorithm>
#include <cmath>

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Sun.h"
#include "engine/render/gl/DrawList.h"
#include "engine/render/gl/Shader.h"

namespace {

// Side of the texture in texels; 0 means that it has no storage yet.
unsigned texture = 0, surface = 0;
int lines = 0;

void Make(int size) {
    if (!texture) {
        glGenTextures(1, &texture);
        glGenFramebuffers(1, &surface);
    }
    glActiveTexture(GL_TEXTURE0 + ShadowUnit);
    glBindTexture(GL_TEXTURE_2D, texture);
    // The texture is bound above this return, so it is in its unit even when nothing has to be
    // allocated.
    if (size == lines) return;
    lines = size;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT,
                 nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // A lookup compares a given depth with the stored one instead of returning it.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    glBindFramebuffer(GL_FRAMEBUFFER, surface);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    const GLenum none = GL_NONE;
    // There is only a depth attachment, so no colour may be expected; the framebuffer remembers
    // this.
    glDrawBuffers(1, &none);
}

struct SunView {
    Matrix toPicture;
    float depth;
};

/// A ball around what the camera sees up to the shadow's distance, as the sun sees it.
SunView ViewOf(const Camera& camera, const Sun& sun) {
    const float distance = std::max(Environment::Quality("shadowDistance"), 1.0f);
    const Vector3 eye = camera.object->transform.Position();
    const auto corners = camera.CornersAt(distance);
    // The middle lies ahead of the eye: at a distance of 50 it is 30 away, so the radius starts at
    // 30 to keep the eye inside and grows to reach the corners.
    const Vector3 middle = eye + camera.object->transform.Forward() * distance * 0.6f;
    float radius = glm::distance(middle, eye);
    for (Vector3 corner : corners)
        radius = std::max(radius, glm::distance(middle, corner));
    // Absorbs small differences between frames, since the texel size below follows from the
    // radius: 36.06 becomes 37.
    radius = std::ceil(radius);

    const Matrix turn = glm::mat4_cast(glm::conjugate(sun.object->transform.Rotation()));
    // Whole texels only, or the edges of the shadows crawl when the camera moves.
    const float texel = 2 * radius / static_cast<float>(lines);
    // With a radius of 32 and 1024 lines a texel is 0.0625 wide, so an x of 10.1 becomes 161
    // texels, which is 10.0625.
    Vector3 seen(turn * Vector4(middle, 1));
    seen.x = std::floor(seen.x / texel) * texel;
    seen.y = std::floor(seen.y / texel) * texel;
    // The extra 40 all goes towards the sun, so that things outside the ball can still throw
    // shadows into it. A radius of 37 gives a depth of 114, from 77 before the middle to 37 behind
    // it.
    const float depth = 2 * radius + 40;
    return {glm::orthoLH_NO(seen.x - radius, seen.x + radius, seen.y - radius, seen.y + radius,
                            seen.z + radius - depth, seen.z + radius) *
                turn,
            depth};
}

}  // namespace

Matrix DrawShadowMap(const Shown& shown, const Camera& camera, const Sun& sun) {
    // The lower limit also keeps `lines` above 0 for the division in ViewOf.
    Make(std::clamp(static_cast<int>(Environment::Quality("shadowResolution")), 16, 4096));
    glActiveTexture(GL_TEXTURE0 + FirstMaterialUnit);  // a texture that is made now binds itself
    ShaderFrame frame;
    const SunView view = ViewOf(camera, sun);
    frame.toPicture = view.toPicture;
    Shader::SetFrame(frame);
    glBindFramebuffer(GL_FRAMEBUFFER, surface);
    glViewport(0, 0, lines, lines);
    // Clearing heeds the scissor and the depth mask, so both are set before it; otherwise old
    // depths could remain.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 4);  // a surface lies in no shadow of its own
    DrawList(shown, {.toPicture = view.toPicture,
                     .layers = camera.layers,
                     .variant = Shader::Shadow,
                     .toCamera = camera.ToPicture(),
                     .sunWay = sun.object->transform.Forward() * view.depth})
        .DrawSolid();
    glDisable(GL_POLYGON_OFFSET_FILL);
    return frame.toPicture;
}

void FreeShadowMap() {
    glDeleteTextures(1, &texture);  // 0 is passed over
    glDeleteFramebuffers(1, &surface);
    texture = surface = 0;
    // Without this Make would return early at the same size and leave a new texture without
    // storage or framebuffer.
    lines = 0;
}
