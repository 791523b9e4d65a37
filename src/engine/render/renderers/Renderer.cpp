/*
 * A frame is drawn in two steps that share the state at the top. DrawWorld collects what is shown,
 * draws the cameras that have textures, then the main one, and leaves the result in `behind`.
 * DrawInterface lays that picture and a kept layer of the painted interface over one another, in
 * the window or in the screen's picture. It also reads `isHiddenDue`, which DrawWorld sets, so the
 * world has to come first. DrawMesh and DrawCopies queue meshes for the next DrawWorld, which
 * empties the queue. DrawNow stands apart and touches neither the queue nor `behind`.
 */
#include "engine/render/renderers/Renderer.h"

#include <algorithm>
#include <limits>

#include <GLES3/gl3.h>

#include "engine/core/time/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Material.h"
#include "engine/render/PostEffects.h"
#include "engine/render/Screen.h"
#include "engine/render/StudioLight.h"
#include "engine/render/Sun.h"
#include "engine/render/Texture.h"
#include "engine/render/gl/DrawList.h"
#include "engine/render/gl/PaintPass.h"
#include "engine/render/gl/Shader.h"
#include "engine/render/gl/ShadowMap.h"
#include "engine/render/renderers/Copies.h"
#include "engine/ui/Painter.h"

namespace Renderer {
namespace {

float scale = 1;
bool isSmooth = true;              // the world's picture, where it is enlarged
bool hasInterfaceEffects = false;  // the interface is drawn before they are
std::vector<OneFrameMesh> meshes;
int meshesFrame = 0;
// `smoothWorld` takes its size from `worldTexture` and is dropped whenever that one is made anew.
std::shared_ptr<RenderTexture> worldTexture, smoothWorld;
const RenderTexture* behind = nullptr;  // what the main camera has drawn in this frame

// What nobody sees is drawn every other second, so that the driver has made all it needs.
double nextHidden = 0;
bool isHiddenDue = false;

/// The interface alone, with all that it can change with.
struct Paint {
    const Painter* painter = nullptr;
    int version = 0, textures = 0;

    bool operator==(const Paint&) const = default;
};
Paint paint;
std::shared_ptr<RenderTexture> paintLayer;
Vector2 shownSize{0, 0};  // of the window that has the last picture; 0 when it went elsewhere

/// What lies in the list may look different without being painted anew.
bool IsMoving(const Painter& painter) {
    // A single such batch makes PaintInterface paint in every frame. The cast gives null for a
    // batch without a texture, which then doesn't count.
    return std::ranges::any_of(painter.Batches(), [](const Painter::Batch& batch) {
        return batch.material || dynamic_cast<const RenderTexture*>(batch.texture.get());
    });
}

/// Colours are given as seen on the screen.
Vector4 Light(Color color, float strength = 1) {
    // Squaring comes close to turning screen values into linear light: 0.5 becomes 0.25. The
    // fourth number stays 0, and callers keep other things there.
    return Vector4(color.r * color.r, color.g * color.g, color.b * color.b, 0) * strength;
}

ShaderFrame FrameOf(const Camera& camera) {
    ShaderFrame frame;
    frame.toPicture = camera.ToPicture();
    // Glm stores columns, so this negates the second row, which is the height in the picture. It
    // has to happen before the inverse is taken, or `toWorld` would lead to mirrored places.
    for (int column = 0; column < 4; ++column)
        frame.toPicture[column].y *= -1;  // pictures have their top row first
    frame.toWorld = glm::inverse(frame.toPicture);
    frame.eye = Vector4(camera.object->transform.Position(), 1);
    const auto* studio = camera.object->Get<StudioLight>();
    // A camera with a studio light takes the default ambient light and ignores the sun, so its
    // picture doesn't change with the world's lighting.
    const Environment::Ambient ambient = studio ? Environment::Ambient() : Environment::AmbientLight();
    frame.skyLight = Light(ambient.sky);
    frame.sideLight = Light(ambient.side);
    frame.groundLight = Light(ambient.ground);
    if (studio) {
        // Given in the camera's own space and turned into the world's below, so that the light
        // goes along with the camera.
        const Vector3 overTheShoulder = glm::normalize(Vector3(-0.5f, 1, -0.8f));
        frame.toSun = Vector4(camera.object->transform.DirectionToWorld(overTheShoulder), 0);
        frame.sunLight = Light(studio->color, studio->strength);
    } else if (const Sun* sun = Sun::Find()) {
        frame.toSun = Vector4(-sun->object->transform.Forward(), 0);
        frame.sunLight = Light(sun->color, sun->strength);
    }
    const Vector4 fromAbove = frame.sunLight + frame.skyLight;
    // Tells how dark it is, from the mean of the three channels of sun and sky: 1 up to a mean of
    // 0.5, 0 from 0.9 on, and 0.5 at 0.7 between them.
    frame.skyLight.w = 1 - glm::smoothstep(0.5f, 0.9f, (fromAbove.x + fromAbove.y + fromAbove.z) / 3);
    const auto& fog = Environment::GetFog();
    frame.fog = {fog.color.r, fog.color.g, fog.color.b, fog.on ? 1 : 0};
    // The second number is the inverse of the fog's depth, so that shaders can multiply: from 10
    // to 60 gives 0.02. The lower bound avoids a division by zero when both ends are equal or
    // swapped.
    frame.range = {fog.from, 1 / std::max(fog.to - fog.from, 0.001f), static_cast<float>(Clock::Now()), 0};
    return frame;
}

/// Gives what the shaders need for it.
unsigned AddShadow(ShaderFrame& frame, const Shown& shown, const Camera& camera) {
    const Sun* sun = Sun::Find();
    const bool areOn = Environment::Quality("shadows") != 0;
    // The map is given back only when the quality setting turns shadows off. A sun without shadows
    // leaves it in place.
    if (!areOn) FreeShadowMap();
    if (!areOn || !sun || sun->shadow == Sun::Shadow::None || sun->shadowStrength <= 0) return Shader::Plain;
    frame.toShadow = DrawShadowMap(shown, camera, *sun);
    // FrameOf has left 0 here, which stays when this function returns early.
    frame.toSun.w = sun->shadowStrength;
    const bool isSoft = sun->shadow == Sun::Shadow::Soft && Environment::Quality("softShadows") != 0;
    // The product is either no bits or those of `Soft`, so soft shadows always come together with
    // `Shaded`.
    return Shader::Shaded | isSoft * Shader::Soft;
}

// Comes after the solid things, so that the depth test rejects the sky wherever they cover it. The
// cleared depth equals the sky's own, which GL_LESS would refuse; hence the change to GL_LEQUAL
// and back.
void DrawSky(unsigned world) {
    // The long side from (3, -1) to (-1, 3) passes through (1, 1), so the square from -1 to 1 is
    // just covered.
    static const auto& corner = *[] {
        auto* mesh = new Mesh;  // one triangle that is larger than the picture
        mesh->positions = {{-1, -1, 0}, {3, -1, 0}, {-1, 3, 0}};
        mesh->indices = {0, 1, 2};
        return mesh;
    }();
    const auto& sky = Environment::Sky();
    if (!sky) return;
    const Shader& shader = Shader::Find(sky->shader, world & Shader::Night);
    shader.Use();
    shader.SetValues({sky.get(), &ShaderValues::ForAll()});
    glDisable(GL_CULL_FACE);
    glDepthFunc(GL_LEQUAL);  // it lies exactly as far as anything can
    corner.Draw({0, 3});
    glDepthFunc(GL_LESS);
}

// The frame's values have to be complete before SetFrame and the list use them, and AddShadow
// still changes them. It also draws the shadow map, so it runs before the target is begun.
void DrawCamera(const Camera& camera, const Shown& shown, const RenderTexture& target,
                std::string_view shader = {}) {
    ShaderFrame frame = FrameOf(camera);
    // Only the main camera gets the world's variant and shadows; previews are drawn plain.
    const unsigned world = camera.main ? Shader::WorldVariant() : Shader::Plain;
    const unsigned variant = world | (camera.main ? AddShadow(frame, shown, camera) : Shader::Plain);
    Shader::SetFrame(frame);
    // Without fog the distance is larger than any real one, so nothing in the list counts as lying
    // in it.
    const float fogFrom = frame.fog.w > 0 ? frame.range.x : std::numeric_limits<float>::max();
    const DrawList list(shown, {frame.toPicture, Vector3(frame.eye), camera.layers, fogFrom, variant, shader,
                                frame.toShadow});
    target.Begin();
    // Clearing obeys both the scissor and the depth mask, so both are reset before glClear;
    // otherwise parts of the last picture or its depths could remain.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LESS);
    glDepthMask(GL_TRUE);
    const Color& clear = camera.clearColor;
    glClearColor(clear.r, clear.g, clear.b, clear.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    list.DrawSolid();
    if (camera.showsSky) DrawSky(world);
    glEnable(GL_BLEND);
    // Alpha has its own rule so that coverage adds up: half-clear paint over an empty pixel leaves
    // 0.5, where GL_SRC_ALPHA would leave 0.25.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // See-through things are still tested against the solid ones, but leave no depth that would
    // hide others behind them.
    glDepthMask(GL_FALSE);
    list.DrawSeeThrough();
    glDepthMask(GL_TRUE);
    target.End();
}

// Keeps one texture and makes it anew when the size or the number of samples changes. DrawWorld
// has set `behind` to null by then, so it doesn't point to the old one.
const RenderTexture& WorldTexture(Vector2 size) {
    static int samples = 0;
    const int wanted = static_cast<int>(Environment::Quality("antiAliasing"));
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    if (!worldTexture || samples != wanted || worldTexture->Width() != width ||
        worldTexture->Height() != height) {
        worldTexture = RenderTexture::Make(width, height, true, wanted);
        smoothWorld = nullptr;
    }
    samples = wanted;
    return *worldTexture;
}

const RenderTexture& SmoothWorld() {
    if (!smoothWorld) smoothWorld = RenderTexture::Make(worldTexture->Width(), worldTexture->Height());
    SmoothEdges(*worldTexture, *smoothWorld);
    return *smoothWorld;
}

/// What stands for a mesh's missing lists.
void SetMissingLists() {
    // A vertex input without a list reads the context's constant value: here white, and a normal
    // that points straight up.
    glVertexAttrib4f(static_cast<unsigned>(VertexInput::Color), 1, 1, 1, 1);
    glVertexAttrib3f(static_cast<unsigned>(VertexInput::Normal), 0, 1, 0);
}

}  // namespace

void DrawWorld(bool isHidden) {
    behind = nullptr;
    if (!Screen::HasGraphics()) return;
    // Worked out even when the world is in sight, because DrawInterface reads it. The first call
    // is due at once; after one at 10.0 the next is due at 12.0.
    isHiddenDue = Clock::Now() >= nextHidden;
    if (isHiddenDue) nextHidden = Clock::Now() + 2;
    // Meshes queued in an earlier frame that was never drawn must not appear in this one.
    if (meshesFrame != Clock::Frame()) meshes.clear();
    static Shown& shown = *new Shown;
    shown.Collect(meshes);
    SetMissingLists();
    const Camera* main = Camera::Main();
    for (const Camera* camera : Camera::Active())  // previews first: the world may show them
        if (camera != main && camera->target && camera->IsAlive())
            DrawCamera(*camera, shown, *camera->target);
    // A hidden world is skipped unless its camera draws into a texture of its own, which may be
    // seen elsewhere, or the time is due. `behind` then stays null.
    if (main && (!isHidden || main->target || isHiddenDue)) {
        behind = main->target ? main->target.get() : &WorldTexture(main->PixelSize());
        DrawCamera(*main, shown, *behind);
        // Only the renderer's own texture is smoothed; a target that belongs to the camera is left
        // as drawn.
        if (behind == worldTexture.get() && Environment::Quality("smoothEdges") != 0) behind = &SmoothWorld();
    }
    meshes.clear();
}

void DrawNow(const Camera& camera, std::string_view shader) {
    if (!Screen::HasGraphics() || !camera.target) return;
    static Shown& shown = *new Shown;
    // The empty list keeps meshes queued for this frame out of the picture, and a separate Shown
    // leaves DrawWorld's alone.
    shown.Collect({});
    SetMissingLists();
    DrawCamera(camera, shown, *camera.target, shader);
}

/// A copy of the picture's size, good until the next one is made.
static const RenderTexture& CopyOf(const RenderTexture& from, const RenderTexture& picture) {
    // All callers share this one texture, so a result must be used up before the next call.
    static std::shared_ptr<RenderTexture> copy;
    if (!copy || copy->Width() != picture.Width() || copy->Height() != picture.Height())
        copy = RenderTexture::Make(picture.Width(), picture.Height(), false);
    const unsigned to = copy->Surface();  // first: a surface that is made now binds itself
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from.Surface());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glDisable(GL_SCISSOR_TEST);
    // Both whole pictures are matched, so a smaller one is enlarged by repeating its pixels,
    // without blending them.
    glBlitFramebuffer(0, 0, from.Width(), from.Height(), 0, 0, copy->Width(), copy->Height(),
                      GL_COLOR_BUFFER_BIT, GL_NEAREST);
    return *copy;
}

/// Paints the interface again if it may look different. False when it doesn't.
static bool PaintInterface(const Painter& painter, int version) {
    // Exactly the window's, unless that is much larger or smaller: stretched by one pixel, letters would
    // blur.
    const Vector2 size = glm::floor(Screen::Size() * Screen::Sharpness() + 0.01f);
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    const Paint now{&painter, version, Texture::UpdateCount()};
    const bool fits = paintLayer && paintLayer->Width() == width && paintLayer->Height() == height;
    // The layer is kept only if its size, painter, version and the count of texture updates are
    // the same and nothing in it moves.
    if (fits && now == paint && !IsMoving(painter)) return false;
    if (!fits) paintLayer = RenderTexture::Make(width, height, false);
    paint = now;
    paintLayer->Begin();
    glDisable(GL_SCISSOR_TEST);
    // Clear through and through, so that the world shows wherever nothing is painted.
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    // The painter is given its own units again: 400 units at a sharpness of 2 make 800 pixels, and
    // the division returns 400.
    DrawPaint(painter, version, size / Screen::Sharpness());
    return true;
}

/// What is seen of the world behind the interface: null when there is none.
static const RenderTexture* Behind(const RenderTexture& picture, bool hasEffects) {
    if (!behind) return nullptr;
    // Without smoothing, the world is first enlarged to the picture's size with hard pixels, so
    // that no later step has to stretch it.
    const RenderTexture* seen = isSmooth ? behind : &CopyOf(*behind, picture);
    if (!hasEffects) return seen;
    // The effects write into `picture` itself. DrawInterface recognises that by the address and
    // doesn't draw the picture over itself.
    PostEffects::Draw(*seen, picture);
    return &picture;
}

bool DrawInterface(const Painter& painter, int version) {
    if (!Screen::HasGraphics()) return false;
    const bool isDirect = Screen::IsDirect(), covers = painter.CoversAll();
    const Vector2 size = isDirect ? Screen::WindowSize() : Vector2(0);
    // PaintInterface stands first because `||` would skip it when the size differs, and the layer
    // would stay old.
    const bool isNew = PaintInterface(painter, version) || size != shownSize;
    // Only an interface that covers everything can spare the frame. Behind any other one the world
    // may have changed.
    if (covers && !isNew && !isHiddenDue) return false;
    shownSize = size;
    const RenderTexture& picture = Screen::Picture();
    const bool hasEffects = PostEffects::AreOn();
    const bool effectsComeLast = hasEffects && hasInterfaceEffects && !isDirect;
    // Has to come before the target is begun, as copying and effects bind other surfaces.
    const RenderTexture* world =
        covers && !isHiddenDue ? nullptr : Behind(picture, hasEffects && !effectsComeLast);
    isDirect ? Screen::BeginWindow() : picture.Begin();
    // With neither a world nor a full cover, black replaces what the target held before.
    if (!world && !covers) {
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    if (world && (isDirect || world != &picture)) DrawLayer(*world, !isDirect);
    DrawPainted(*paintLayer, painter, version, !isDirect);
    // Effects can't read the picture they write to, so they read a copy. `world` may lie in that
    // same copy, but has been drawn by now.
    if (effectsComeLast) PostEffects::Draw(CopyOf(picture, picture), picture);
    return true;
}

void SetRenderScale(float newScale) {
    // Zero and negative values are ignored and the last scale stays.
    if (newScale > 0) scale = newScale;
}
float RenderScale() {
    return scale;
}
void SetSmoothWorld(bool smooth) {
    isSmooth = smooth;
}
void SetInterfaceEffects(bool on) {
    hasInterfaceEffects = on;
    Screen::KeepPictures(on);
}

void DrawMesh(const Matrix& matrix, std::shared_ptr<const Mesh> mesh,
              std::shared_ptr<const Material> material, int layer) {
    if (!mesh || !material) return;
    if (meshesFrame != Clock::Frame()) meshes.clear();  // frames without a picture leave theirs
    meshesFrame = Clock::Frame();
    meshes.push_back({matrix, std::move(mesh), std::move(material), layer});
}

// Queues a single entry with the unit matrix, however many copies there are. An empty set queues
// nothing.
void DrawCopies(std::shared_ptr<const Copies> copies, std::shared_ptr<const Material> material, int layer,
                bool castsShadow) {
    if (!copies || copies->Count() == 0 || !material) return;
    DrawMesh(Matrix(1), copies->GetMesh(), std::move(material), layer);
    meshes.back().castsShadow = castsShadow;
    meshes.back().copies = std::move(copies);
}

}  // namespace Renderer
