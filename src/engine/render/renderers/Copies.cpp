/*
 * Packs the matrices and colours of all copies into one texture when made, and gathers the box
 * around them.
 */
#include "engine/render/renderers/Copies.h"

#include <vector>

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

Copies::Copies(std::shared_ptr<const Mesh> mesh, std::span<const Matrix> places,
               std::span<const Vector4> colors)
    : _mesh(std::move(mesh)), _count(static_cast<int>(places.size())) {
    constexpr std::size_t perRow = 256;
    // Rounded up: 300 copies take 2 rows.
    const std::size_t rows = (places.size() + perRow - 1) / perRow;
    std::vector<Vector4> pixels;
    pixels.reserve(rows * perRow * 4);
    for (std::size_t i = 0; i < places.size(); ++i) {
        _bounds.Add(_mesh->GetBounds().Moved(places[i]));
        for (int column = 0; column < 4; ++column)
            pixels.emplace_back(Vector3(places[i][column]), i < colors.size() ? colors[i][column] : 1);
    }
    // Fills up the last row, as the texture needs width times height pixels.
    pixels.resize(rows * perRow * 4);
    _matrices = Texture::MakeNumbers(static_cast<int>(perRow) * 4, static_cast<int>(rows), pixels);
}
