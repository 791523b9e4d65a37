#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "engine/math/Ray.h"
#include "engine/render/Mesh.h"

class ModelRenderer;

/// How occlusion is baked, for all.
struct BakerSettings {
    static inline int raysNum = 200;       // from each point
    static inline int additionalSPP = 20;  // points in a texel, beside its corners
    static inline float rayLength = 0.2f;  // in the world; what lies farther takes no light away
    static inline int padding = 0;         // texels by which a side is spread outwards
    static inline float maxValue = 0.8f;   // never darker than that
    static inline float minSampleValue = 0.3f;
    static inline float bias = 0.01f;
    static inline float lengthPerPixel = 0.09f;
    static inline bool useErrorDetect = true;  // a hit right at the ray's beginning is none
};

struct Vertex {
    int index = 0;
    Vector3 position{0}, normal{0};  // in the world
    Vector2 uv{0};                   // in texels

    bool Equal(const Vertex& other) const { return glm::distance(position, other.position) < 0.00001f; }
};

struct Triangle {
    int id = 0;
    std::array<Vertex, 3> vertices;
    Vector3 normal{0}, center{0};
    Vector2 min{0}, max{0};  // the texels that it may cover

    void CalculateUVBounds(int maxSize);
    /// Whether it covers a place of the texture, and which point of the world that is.
    bool Intersect(Vector2 point, Vector3& place) const;
    /// Whether a point of the world lies on it, and the share of each corner.
    bool Intersect(Vector3 point, Vector3& ratio) const;
};

/// A point of the surface, and the way straight up from it.
struct Patch {
    Ray ray;
    const Triangle* triangle;
};

/// A texel: all points of the surface that fall into it.
struct Pixel {
    std::vector<Patch> patches;
    Vector2 coord{0};
    float value = 1;  // how open it is

    void Calculate();
    /// The share of the light that is kept off.
    static float RayTrace(const Ray& ray);
};

/// A model that is being baked, with a texture of its own.
class MeshEx {
public:
    MeshEx(Object& target, std::shared_ptr<const Mesh> mesh);

    void BakeAmbientOcclusion();
    /// One byte a texel, row after row.
    std::vector<std::uint8_t> GetTexture() const;
    int TexSize() const { return m_TexSize; }
    int GetTexSqrSize() const { return m_TexSize * m_TexSize; }
    ModelRenderer* GetMeshRenderer() const;

    /// Where it lies in the atlas: scale, then offset.
    void SetUVOffset(int startX, int startY, int width, int height);
    Vector4 GetUVOffset() const { return m_UVOffset; }

    /// Models come without places in a texture: then each face gets one of its own, always the same.
    static std::shared_ptr<const Mesh> Unwrapped(const std::shared_ptr<const Mesh>& mesh);

private:
    void BuildTriangles();
    void Map();
    void Infect();

    Ref<Object> m_Target;
    std::shared_ptr<const Mesh> m_Mesh;
    Matrix m_ObjectToWorld{1};
    std::vector<Triangle> m_Triangles;
    std::vector<Pixel> m_Pixels;
    int m_TexSize = 512;
    Vector4 m_UVOffset{0};
};
