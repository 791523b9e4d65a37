/*
 * Turns the letters of an area's cells into its meshes and its picture from afar. `Cells` reads
 * the text, and `Field` blurs one letter into smooth values, from which `GroundLayer` cuts the
 * near ground along lines of equal value and `GroundPicture` paints the same bands for the far
 * one. Trees and stones are then strewn by `Chances`, which depend on nothing but the cell and the
 * thing, and joined into one mesh for nearby and one for far away. Both grounds must agree on the
 * order of bands and on how a square is split, or the land would change its shape with the zoom.
 */
#include "bigmap/areas/LandMesh.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <optional>

#include "engine/assets/AssetField.h"
#include "engine/core/Binder.h"
#include "engine/math/Rotation.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/render/renderers/ModelRenderer.h"
#include "protocol/BigMapGrid.h"

void LandLook::Band::Bind(Binder& bind) {
    BIND_FIELDS(bind, from, color);
}
void LandLook::Thing::Bind(Binder& bind) {
    BIND_FIELDS(bind, mesh, on, atEdge, share, least, most, rises, far);
}

namespace {

constexpr int side = BigMapGrid::areaWidth;

class Cells {
public:
    // Line breaks and blanks are left out, so only the order of the letters counts: the one for x,
    // z is number z * side + x. A text too short is filled up with free cells, and one too long is
    // cut.
    explicit Cells(std::string_view text) {
        for (const char letter : text)
            if (letter > ' ') _letters.push_back(letter);
        _letters.resize(side * side, '.');
    }
    /// Beyond the edges it goes on as it ends there.
    char At(int x, int z) const {
        return _letters[std::clamp(z, 0, side - 1) * side + std::clamp(x, 0, side - 1)];
    }

private:
    std::string _letters;
};

/// How much of a letter lies around the middle of a cell, 0 to 1.
class Field {
public:
    // A blur over 5 × 5 cells, whose weights add up to 16 each way and so to 256. At a straight
    // edge the last cell with the letter gets (1 + 4 + 6) / 16 = 0.6875 and the first without it
    // 0.3125, so 0.5 lies just on the border between them. A straight road one cell wide reaches
    // only 6 / 16 = 0.375, and shows only with bands that start below that.
    Field(const Cells& cells, char letter) {
        const auto is = [&](int x, int z) { return cells.At(x, z) == letter ? 1.0f : 0.0f; };
        constexpr std::array weights{1, 4, 6, 4, 1};
        for (int z = -1; z <= side; ++z)
            for (int x = -1; x <= side; ++x) {
                float sum = 0;
                for (int i = 0; i < 5; ++i)
                    for (int k = 0; k < 5; ++k)
                        sum += is(x + i - 2, z + k - 2) * static_cast<float>(weights[i] * weights[k]);
                _values[(z + 1) * (side + 2) + x + 1] = sum / 256;
            }
    }
    // Holds for -1 to `side` both ways, one cell more than the area on each side; there is no
    // check.
    float At(int x, int z) const { return _values[(z + 1) * (side + 2) + x + 1]; }

private:
    std::array<float, (side + 2) * (side + 2)> _values{};
};

// The light leaves alpha as it is, since that tells the kind of ground. Adding 0.5 rounds: an
// alpha of 0.5 becomes 128.
Mesh::Tint TintOf(Color color, float light = 1) {
    const auto part = [](float value) {
        return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f);
    };
    return {part(color.r * light), part(color.g * light), part(color.b * light), part(color.a)};
}

/// Lays the ground, each place once, so that nothing flickers from far away.
class GroundLayer {
public:
    GroundLayer(const LandLook& look, const Field& road, const Field& filled)
        : _look(look), _road(road), _filled(filled) {
        // A row lies between the middles of cells z and z + 1, so it takes one more than there are
        // cells to reach both edges.
        for (int z = -1; z < side; ++z)
            LayRow(z);
    }
    std::shared_ptr<Mesh> Take() { return std::move(_mesh); }

private:
    /// A corner, with how near it is to the middle of road and `#`.
    struct Corner {
        Vector2 at;
        float road, filled;
    };
    using Shape = std::vector<Corner>;

    /// Between the middles of the cells, from one edge of the area to the other.
    Corner CornerAt(int x, int z) const {
        const auto place = [](int cell) {
            // The outermost corners are drawn in to the edge: cell -1 would lie at -0.5 and comes
            // to 0, cell 49 stays at 49.5, and cell 50 comes to 50.
            return std::clamp(static_cast<float>(cell) + 0.5f, 0.0f, static_cast<float>(side));
        };
        return {{place(x), place(z)}, _road.At(x, z), _filled.At(x, z)};
    }

    /// What is all bare is laid in one piece.
    void LayRow(int z) {
        // `first` is where the bare stretch not yet laid begins. If only square 10 of a row has a
        // band, one piece goes from -1 to 10, the square is cut by itself, and another piece goes
        // from 11 to `side`.
        int first = -1;
        const auto layBare = [&](int end) {
            if (first < end)
                Add({CornerAt(first, z), CornerAt(first, z + 1), CornerAt(end, z + 1), CornerAt(end, z)},
                    bare);
        };
        for (int x = -1; x < side; ++x) {
            const Corner a = CornerAt(x, z), b = CornerAt(x, z + 1), c = CornerAt(x + 1, z + 1),
                         d = CornerAt(x + 1, z);
            if (IsBare(a) && IsBare(b) && IsBare(c) && IsBare(d)) continue;
            layBare(x);
            first = x + 1;
            Lay({a, b, c});
            Lay({a, c, d});
        }
        layBare(side);
    }

    static bool Reaches(const std::vector<LandLook::Band>& bands, float value) {
        return !bands.empty() && value > bands.front().from;
    }
    // Values between corners never exceed those at the corners, so a square with four bare corners
    // is bare throughout. This asks only the first band, which must therefore be the one with the
    // lowest `from`.
    bool IsBare(const Corner& corner) const {
        return !Reaches(_look.road, corner.road) && !Reaches(_look.filled, corner.filled);
    }

    // What is filled is cut out first and a road gets only what is left, so `#` wins where both
    // reach. `BandOf` keeps the same order for the picture.
    void Lay(Shape shape) {
        shape = LayBands(std::move(shape), _look.filled, &Corner::filled);
        shape = LayBands(std::move(shape), _look.road, &Corner::road);
        Add(shape, bare);
    }

    /// Gives what lies outside of all of them.
    Shape LayBands(Shape shape, const std::vector<LandLook::Band>& bands, float Corner::*value) {
        for (std::size_t i = bands.size(); i-- > 0 && !shape.empty();) {
            Add(Part(shape, value, bands[i].from, true), TintOf(bands[i].color));
            shape = Part(shape, value, bands[i].from, false);
        }
        return shape;
    }

    /// What of a shape lies within, or outside of, a line of equal values.
    static Shape Part(const Shape& shape, float Corner::*value, float line, bool within) {
        Shape part;
        for (std::size_t i = 0; i < shape.size(); ++i) {
            const Corner &here = shape[i], &next = shape[(i + 1) % shape.size()];
            const bool isIn = here.*value > line, isNextIn = next.*value > line;
            if (isIn == within) part.push_back(here);
            if (isIn == isNextIn) continue;
            const float share = (line - here.*value) / (next.*value - here.*value);
            part.push_back({glm::mix(here.at, next.at, share), glm::mix(here.road, next.road, share),
                            glm::mix(here.filled, next.filled, share)});
        }
        return part;
    }

    // Lays a fan from the first corner, which is right for convex shapes only; cutting a triangle
    // by straight lines leaves them convex. Fewer than three corners give no triangle.
    void Add(const Shape& shape, Mesh::Tint tint) {
        const auto first = static_cast<std::uint32_t>(_mesh->positions.size());
        for (const Corner& corner : shape) {
            _mesh->positions.emplace_back(corner.at.x, 0, corner.at.y);
            _mesh->colors.push_back(tint);
        }
        for (std::uint32_t i = 2; i < shape.size(); ++i)
            _mesh->indices.insert(_mesh->indices.end(), {first, first + i - 1, first + i});
    }

    // `TintOfBand` has the same white with an alpha of 0.5 for bare ground; the two belong
    // together.
    static constexpr Mesh::Tint bare{255, 255, 255, 0x80};

    const LandLook& _look;
    const Field &_road, &_filled;
    std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

/// The same ground as a picture, the lowest z first. Its edge goes on by a pixel, so that none is seen
/// between areas.
class GroundPicture {
public:
    static constexpr int width = 1024;
    /// Where a place of the area lies in it.
    static Vector2 ShareAt(Vector2 at) {
        // The area fills all but the outermost pixels: place 0 lies at 1 / 1024 and place 50 at
        // 1023 / 1024. `PlaceOf` is the way back and must change with it.
        return (at / static_cast<float>(side) * static_cast<float>(width - 2) + 1.0f) /
               static_cast<float>(width);
    }

    GroundPicture(const LandLook& look, const Field& road, const Field& filled)
        : _roads(look.road), _fillings(look.filled), _road(road), _filled(filled) {}

    std::vector<std::uint8_t> Pixels() const {
        std::vector<std::uint8_t> pixels(std::size_t{4} * width * width);
        auto to = pixels.begin();
        for (int row = 0; row < width; ++row) {
            const float z = PlaceOf(row);
            int cell = -2;
            std::optional<int> band;  // of all the cell, as most have one alone
            for (int column = 0; column < width; ++column) {
                const float x = PlaceOf(column);
                // Asks anew only where a new cell begins, about every 20 pixels. Starting at -2
                // makes the first pixel, at -0.5 and so in cell -1, ask as well.
                if (static_cast<float>(cell + 1) <= x)
                    band =
                        BandOfCell(cell = static_cast<int>(std::floor(x)), static_cast<int>(std::floor(z)));
                const Mesh::Tint tint =
                    TintOfBand(band ? *band : BandOf(ValueAt(_filled, x, z), ValueAt(_road, x, z)));
                for (const std::uint8_t part : {tint.r, tint.g, tint.b, tint.a})
                    *to++ = part;
            }
        }
        return pixels;
    }

private:
    /// As cells between whose middles it lies.
    static float PlaceOf(int pixel) {
        // The pixel's middle counts. Clamping gives the outermost pixels the values of the edge
        // and keeps the result from -0.5 to below 49.5, so that the fields are asked for no cell
        // beyond -1 to 50.
        const float share = std::clamp((static_cast<float>(pixel) - 0.5f) / (width - 2), 0.0f, 0.9999f);
        return share * side - 0.5f;
    }

    /// Over the same triangles as those of `GroundLayer`.
    static float ValueAt(const Field& field, float x, float z) {
        const int left = static_cast<int>(std::floor(x)), low = static_cast<int>(std::floor(z));
        const float right = x - static_cast<float>(left), up = z - static_cast<float>(low);
        const float from = field.At(left, low), to = field.At(left + 1, low + 1);
        const float corner = right > up ? field.At(left + 1, low) : field.At(left, low + 1);
        return from + (corner - from) * std::max(right, up) + (to - corner) * std::min(right, up);
    }

    /// The first filled one is 1, the first of a road -1, and bare ground 0.
    int BandOf(float filled, float road) const {
        for (int i = static_cast<int>(_fillings.size()); i > 0; --i)
            if (filled > _fillings[i - 1].from) return i;
        for (int i = static_cast<int>(_roads.size()); i > 0; --i)
            if (road > _roads[i - 1].from) return -i;
        return 0;
    }
    // If all four corners are in one band, so is everything between them, and the pixels needn't
    // be reckoned one by one. Nothing is given where a border runs through.
    std::optional<int> BandOfCell(int x, int z) const {
        const auto at = [&](int right, int up) {
            return BandOf(_filled.At(x + right, z + up), _road.At(x + right, z + up));
        };
        const int band = at(0, 0);
        return band == at(1, 0) && band == at(0, 1) && band == at(1, 1) ? std::optional(band) : std::nullopt;
    }
    Mesh::Tint TintOfBand(int band) const {
        return Coded(band == 0  ? Color{1, 1, 1, 0.5f}
                     : band > 0 ? _fillings[band - 1].color
                                : _roads[-band - 1].color);
    }

    /// So that what lies between two kinds is neither white nor water.
    static Mesh::Tint Coded(Color color) {
        constexpr float lightOfLands = 0.65f;
        const Mesh::Tint tint = TintOf(color);
        if (tint.a < 0x88) return TintOf({color.r, color.g, color.b, 1}, lightOfLands);
        const std::uint8_t kind = tint.a < 0x99 ? 92 : tint.a < 0xcc ? 0 : 64;
        return {tint.r, tint.g, tint.b, kind};
    }

    // Copies, unlike the references in `GroundLayer`: the picture is handed on inside a function
    // that may be run when the look and the fields of the constructor are gone.
    std::vector<LandLook::Band> _roads, _fillings;
    Field _road, _filled;
};

/// So fine that snow and wetness, which are reckoned for the corners, look as they do nearby.
std::shared_ptr<const Mesh> FarGround() {
    constexpr int steps = 10;
    const auto mesh = std::make_shared<Mesh>();
    for (int z = 0; z <= steps; ++z)
        for (int x = 0; x <= steps; ++x) {
            const Vector2 at = Vector2(x, z) * static_cast<float>(side) / static_cast<float>(steps);
            mesh->positions.emplace_back(at.x, 0, at.y);
            mesh->uvs.push_back(GroundPicture::ShareAt(at));
        }
    for (std::uint32_t z = 0; z < steps; ++z)
        for (std::uint32_t x = 0; x < steps; ++x) {
            const std::uint32_t low = z * (steps + 1) + x, high = low + steps + 1;
            mesh->indices.insert(mesh->indices.end(), {low, high, high + 1, low, high + 1, low + 1});
        }
    return mesh;
}

/// The same chances for the same cell, 0 to below 1, for each purpose others.
class Chances {
public:
    // The thing's place in the look's list is part of the seed, so putting one in front of others
    // strews those anew. The products may overflow; unsigned numbers just wrap. The first step is
    // thrown away.
    Chances(std::uint32_t x, std::uint32_t z, std::size_t thing)
        : _state(x * 73856093 ^ z * 19349663 ^ static_cast<std::uint32_t>(thing) * 83492791) {
        Next();
    }
    float Next() {
        _state = _state * 747796405u + 2891336453u;
        const std::uint32_t mixed = (_state >> ((_state >> 28) + 4) ^ _state) * 277803737u;
        // 24 bits fit into a float exactly, so the result never rounds up to 1.
        return static_cast<float>((mixed >> 22 ^ mixed) & 0xffffff) / static_cast<float>(1 << 24);
    }

private:
    std::uint32_t _state;
};

/// A tree or a stone of the land.
struct Copy {
    // Belongs to the look, which must outlive the copies.
    const Mesh& thing;
    Matrix place;
    float light;
};

// The lists are filled side by side, so a thing's mesh needs a normal and a colour for each
// position, or those of later copies would slip. Normals get a 0 as fourth part to be turned but
// not moved. Only the first section's triangles are taken, shifted by the corners already there.
void Add(Mesh& to, const Copy& copy) {
    const auto first = static_cast<std::uint32_t>(to.positions.size());
    for (const Vector3& position : copy.thing.positions)
        to.positions.emplace_back(copy.place * Vector4(position, 1));
    for (const Vector3& normal : copy.thing.normals)
        to.normals.push_back(glm::normalize(Vector3(copy.place * Vector4(normal, 0))));
    const auto lit = [&](std::uint8_t part) {
        return static_cast<std::uint8_t>(std::min(static_cast<float>(part) * copy.light, 255.0f));
    };
    for (const Mesh::Tint& tint : copy.thing.colors)
        to.colors.push_back({lit(tint.r), lit(tint.g), lit(tint.b), tint.a});
    const Mesh::Section solid = copy.thing.SectionAt(0);
    for (std::uint32_t i = 0; i < solid.count; ++i)
        to.indices.push_back(first + copy.thing.indices[solid.first + i]);
}

std::shared_ptr<const Mesh> Joined(const std::vector<Copy>& copies) {
    std::size_t corners = 0, indices = 0;
    for (const Copy& copy : copies) {
        corners += copy.thing.positions.size();
        indices += copy.thing.SectionAt(0).count;
    }
    const auto mesh = std::make_shared<Mesh>();
    mesh->positions.reserve(corners);  // lists that grow are copied again and again
    mesh->normals.reserve(corners);
    mesh->colors.reserve(corners);
    mesh->indices.reserve(indices);
    for (const Copy& copy : copies)
        Add(*mesh, copy);
    return mesh;
}

/// Cells to the next one with another letter, at most 4.
int DepthAt(const Cells& cells, int x, int z) {
    constexpr int deepest = 4;
    for (int depth = 1; depth < deepest; ++depth)
        for (const auto& [right, up] : {std::pair(depth, 0), {-depth, 0}, {0, depth}, {0, -depth}})
            if (cells.At(x + right, z + up) != cells.At(x, z)) return depth - 1;
    return deepest;
}

}  // namespace

// Needs nothing but its arguments, which lets `LandGround` run it on another thread.
LandMeshes::LandMeshes(const LandLook& look, std::string_view text) {
    const Cells cells(text);
    const Field road(cells, '='), filled(cells, '#');
    ground = GroundLayer(look, road, filled).Take();
    farGround = FarGround();
    groundPicture =
        Texture::MakeBeside(GroundPicture::width, GroundPicture::width,
                            [picture = GroundPicture(look, road, filled)] { return picture.Pixels(); });
    std::vector<Copy> nearby, distant;
    for (int z = 0; z < side; ++z)
        for (int x = 0; x < side; ++x)
            for (std::size_t i = 0; i < look.things.size(); ++i) {
                const LandLook::Thing& thing = look.things[i];
                // Each call of `Next` takes the following number of the row, so a further call in
                // between changes everything after it for all cells.
                Chances chances(static_cast<std::uint32_t>(x), static_cast<std::uint32_t>(z), i);
                if (!thing.mesh || thing.on.find(cells.At(x, z)) == thing.on.npos ||
                    chances.Next() >= thing.share)
                    continue;
                const int depth = DepthAt(cells, x, z);
                if (thing.atEdge && depth > 0) continue;
                // With sizes from 0.8 to 1.2, a chance of 0.5 and `rises` of 0.1, a thing two
                // cells from the edge gets 1.0 + 0.2 = 1.2.
                const float size = glm::mix(thing.least, thing.most, chances.Next()) +
                                   thing.rises * static_cast<float>(depth);
                const Vector3 at(static_cast<float>(x) + 0.2f + 0.6f * chances.Next(), 0,
                                 static_cast<float>(z) + 0.2f + 0.6f * chances.Next());
                const Matrix place = glm::translate(Matrix(1), at) *
                                     glm::mat4_cast(Rotation::FromEuler({0, 360 * chances.Next(), 0}));
                const float light = 0.93f + 0.14f * chances.Next();
                nearby.push_back({*thing.mesh, glm::scale(place, Vector3(size)), light});
                // With `far` at 0 it ends here, so the root below never divides by 0.
                if (chances.Next() >= thing.far) continue;
                // If a quarter is kept, each is twice as wide both ways and covers four times the
                // ground; the height stays, so the skyline doesn't jump.
                const float larger = size / std::sqrt(thing.far);  // the few stand for all
                distant.push_back({*thing.mesh, glm::scale(place, Vector3(larger, size, larger)), light});
            }
    near = Joined(nearby);
    far = Joined(distant);
}
