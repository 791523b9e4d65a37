/*
 * Draws and probes shapes for test scenes, with each component working by itself. m_State gives
 * its object a prism mesh at the start, while its cubes and lines appear only when their methods
 * are called. GetTexture reads its picture once and then logs one pixel in each update.
 * CreatPrefab makes a copy whenever its handler runs.
 */
#include "debug/harness/Shapes.h"

#include <cmath>

#include <glm/geometric.hpp>
#include <glm/gtx/quaternion.hpp>

#include "debug/Cube.h"
#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Picture.h"
#include "engine/ui/graphics/Text.h"
#include "world/streaming/RendererDistancePrefab.h"

COMPONENT(RendererDistancePanel);
COMPONENT(Panel_Test01);
COMPONENT(AlignToEditorCamera);
COMPONENT(CreatPrefab);
COMPONENT(GetTexture);
COMPONENT(m_State);

void Panel_Test01::Bind(Binder& bind) {
    BIND_FIELDS(bind, _imageTest1, _rawimageText2);
}

void AlignToEditorCamera::Bind(Binder& bind) {
    BIND_FIELDS(bind, autoAlignPosition, autoAlignRotation);
}

void CreatPrefab::Bind(Binder& bind) {
    BIND_FIELDS(bind, obj, button);
    BIND_HANDLERS(bind, Create);
}

void CreatPrefab::Create() {
    Log::Info("OK");
    Assets::Instantiate(obj, nullptr, {this, [](Object* made) {
                                           if (made) RendererDistancePrefab::Setup(*made, false);
                                       }});
}

void GetTexture::Bind(Binder& bind) {
    BIND_FIELDS(bind, heightmap, size, deviation, A);
}

void GetTexture::Update() {
    // A picture that can't be read is kept as empty Pixels, so that it isn't read again in every
    // update.
    if (!_pixels) _pixels = ReadPng(Assets::ReadBuiltIn(heightmap).value_or("")).value_or(Pixels());
    if (_pixels->bytes.empty()) return;
    // With the default size and deviation, x = 48.3 gives (48.3 + 1.7) / 100 = 0.5, which is
    // column 128 of 256. A share of 1 would give 256 and is held at 255.
    const Vector3 share = (object->transform.Position() + deviation) / size;
    const auto pixelAt = [](float of, int count) {
        return std::clamp(static_cast<int>(of * static_cast<float>(count)), 0, count - 1);
    };
    // Rows run against z: a share of 0 reads the last row, a share of 1 row 0.
    const int column = pixelAt(share.x, _pixels->width), row = pixelAt(1 - share.z, _pixels->height);
    const std::uint8_t* color = &_pixels->bytes[4 * static_cast<std::size_t>(row * _pixels->width + column)];
    Log::Info("({}, {}, {}, {})", color[0], color[1], color[2], color[3]);
}

void m_State::Bind(Binder& bind) {
    BIND_FIELDS(bind, a, b, DrawPathLineID, cylinderPrefab, start, end, width);
}

/// Four sides without top and bottom.
static std::shared_ptr<const Mesh> MakePrism() {
    constexpr float radius = 0.3f, height = 2;
    auto mesh = std::make_shared<Mesh>();
    for (int corner = 0; corner < 4; ++corner) {
        const float angle = glm::radians(90.0f * static_cast<float>(corner));
        const Vector3 out(std::cos(angle), 0, std::sin(angle));
        // Each corner adds its lower point first, so lower points have even indices and upper ones
        // odd; the triangles below rely on that.
        for (const float y : {0.0f, height}) {
            mesh->positions.push_back(out * radius + Vector3(0, y, 0));
            mesh->normals.push_back(out);
        }
    }
    for (std::uint32_t side = 0; side < 4; ++side) {
        // The remainder closes the ring: side 3 has low = 6 and next = 0, which gives the
        // triangles 6, 7, 1 and 6, 1, 0.
        const std::uint32_t low = side * 2, next = (side + 1) % 4 * 2;
        for (const std::uint32_t index : {low, low + 1, next + 1, low, next + 1, next})
            mesh->indices.push_back(index);
    }
    return mesh;
}

void m_State::Start() {
    const auto mesh = MakePrism();
    // Logs 24, for four sides of two triangles each.
    Log::Error("{}", mesh->indices.size());
    object->GetOrAdd<ModelRenderer>()->SetMesh(mesh);
}

void m_State::creatcub() {
    // Makes 2500 cubes, 2 apart, from 0 to 98 along x and z.
    for (int i = 0; i < 50; ++i)
        for (int j = 0; j < 50; ++j)
            MakeCube(Vector3(2 * i, 0, 2 * j))->Add<RendererDistancePanel>();
}

void m_State::CreateCylinderBetweenPoints(Vector3 from, Vector3 to, float thickness) {
    // Equal places give a way of length 0, which can't be normalized.
    if (!cylinderPrefab || from == to) return;
    const Vector3 way = to - from;
    Object* line = cylinderPrefab->Clone();
    line->SetActive(true);
    line->transform.SetPosition((from + to) / 2.0f);
    line->transform.SetRotation(glm::rotation(Vector3(0, 1, 0), glm::normalize(way)));
    // Half the length suits a prefab that is 2 high along y: for a way of 4 the scale is 2, and 2
    // * 2 = 4.
    line->transform.SetLocalScale({thickness, glm::length(way) / 2, thickness});
}
