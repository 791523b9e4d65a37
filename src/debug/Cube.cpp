/*
 * Builds one box mesh at the first call and shares it among all cubes, each a new object with its
 * own renderer.
 */
#include "debug/Cube.h"

#include "engine/render/renderers/ModelRenderer.h"

static std::shared_ptr<const Mesh> CubeMesh() {
    auto mesh = std::make_shared<Mesh>();
    for (int side = 0; side < 6; ++side) {
        // Sides 0 and 1 face along x, 2 and 3 along y, 4 and 5 along z, the even ones towards
        // minus.
        const int axis = side / 2;
        Vector3 out(0), right(0), up(0);
        out[axis] = side % 2 == 0 ? -1.0f : 1.0f;
        right[(axis + 1) % 3] = out[axis];  // so that each side is seen from without
        up[(axis + 2) % 3] = 1;
        const auto first = static_cast<std::uint32_t>(mesh->positions.size());
        for (const Vector3& corner :
             {out - right - up, out - right + up, out + right + up, out + right - up}) {
            // Corners aren't shared between sides, so each side keeps its own flat normal: 24 in
            // all.
            mesh->positions.push_back(corner / 2.0f);
            mesh->normals.push_back(out);
        }
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
            mesh->indices.push_back(first + corner);
    }
    return mesh;
}

Object* MakeCube(Vector3 middle, Object* parent) {
    static const auto& mesh = *new std::shared_ptr<const Mesh>(CubeMesh());
    Object* cube = Object::Create("Cube", parent);
    cube->transform.SetLocalPosition(middle);
    cube->Add<ModelRenderer>()->SetMesh(mesh);
    return cube;
}
