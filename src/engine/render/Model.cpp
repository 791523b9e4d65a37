/*
 * Builds a mesh from a text with one shape, part or footstep sound a line. `Model::Read` has each
 * line parsed by `ReadLine` and passes the result to a Builder, which adds corners to the mesh at
 * once but collects the faces. `Finish` then sorts them, cuts away covered layers, leaves out what
 * solids hide and writes the indices, so it has to run once, after the last line. The order of
 * lines matters: a part or a sound applies to the shapes after it. A line that can't be read is
 * logged and skipped.
 */
#include "engine/render/Model.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <numeric>
#include <span>
#include <sstream>
#include <stdexcept>
#include <utility>

#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/assets/AssetKinds.h"
#include "engine/core/AtStart.h"
#include "engine/core/Log.h"
#include "engine/math/Color.h"
#include "engine/math/Rotation.h"
#include "engine/render/gl/Shapes.h"
#include "engine/system/NumberIn.h"

namespace {

/// What a line says after its first word.
struct Line {
    std::string kind, name, parent;
    Vector3 at{0, 0, 0}, size{1, 1, 1}, turn{0, 0, 0};
    Color color{1, 1, 1, 1};
    std::optional<Color> tip;
    int sides = 8, cells = 1;
    float vary = 0;
    // No corner lies below the lowest float, so without `above` no face is dropped for its height.
    float above = std::numeric_limits<float>::lowest();
};

std::string Word(std::istringstream& words, const std::string& key) {
    std::string word;
    if (!(words >> word)) throw std::runtime_error("'" + key + "' lacks a value");
    return word;
}

float Number(std::istringstream& words, const std::string& key) {
    const std::string word = Word(words, key);
    const auto number = NumberIn<float>(word);
    if (!number || !std::isfinite(*number)) throw std::runtime_error("'" + word + "' is no number");
    return *number;
}

int Count(std::istringstream& words, const std::string& key, float least) {
    const float number = Number(words, key);
    // Checked before the cast, which is undefined for a float that doesn't fit an int. The cast
    // cuts off the fraction: 8.9 gives 8.
    if (number < least || number > 256) throw std::runtime_error("'" + key + "' is too small or too large");
    return static_cast<int>(number);
}

Vector3 Three(std::istringstream& words, const std::string& key) {
    // Declared one after the other, they are read from left to right; as arguments in one call's
    // parentheses their order would be open.
    const float x = Number(words, key), y = Number(words, key), z = Number(words, key);
    return {x, y, z};
}

Color ReadColor(std::istringstream& words, const std::string& key) {
    const std::string word = Word(words, key);
    if (const auto color = ParseColor(word)) return *color;
    throw std::runtime_error("'" + word + "' is no colour");
}

Line ReadLine(const std::string& text) {
    std::istringstream words(text);
    Line line;
    words >> line.kind;
    if (line.kind == "part" || line.kind == "underfoot") line.name = Word(words, line.kind);
    for (std::string key; words >> key;) {
        if (key == "at")
            line.at = Three(words, key);
        else if (key == "size")
            line.size = Three(words, key);
        else if (key == "turn")
            line.turn = Three(words, key);
        else if (key == "color")
            line.color = ReadColor(words, key);
        else if (key == "tip")
            line.tip = ReadColor(words, key);
        else if (key == "sides")
            line.sides = Count(words, key, 3);
        else if (key == "cells")
            line.cells = Count(words, key, 1);
        else if (key == "vary")
            line.vary = Number(words, key);
        else if (key == "above")
            line.above = Number(words, key);
        else if (key == "in")
            line.parent = Word(words, key);
        else
            throw std::runtime_error("'" + key + "' is unknown");
    }
    return line;
}

/// The same chance for the same whole numbers, -1 to 1.
float Chance(int x, int y) {
    auto mixed = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    // The low 16 bits, 0 to 65535, are divided to 0 to 2 and moved down by 1: 0 gives -1, 65535
    // gives 1.
    return static_cast<float>((mixed ^ mixed >> 16) & 0xffff) / 32767.5f - 1;
}

/// Changes gently over a few units.
float Patch(Vector3 point) {
    const float x = point.x * 0.35f, z = point.z * 0.35f;
    // Rounded down, not towards zero: -0.4 belongs to the cell from -1 to 0. A cell is 1 / 0.35,
    // about 2.9 units wide.
    const int left = static_cast<int>(std::floor(x)), near = static_cast<int>(std::floor(z));
    const auto smooth = [](float share) { return share * share * (3 - 2 * share); };
    const float right = smooth(x - std::floor(x)), far = smooth(z - std::floor(z));
    return glm::mix(glm::mix(Chance(left, near), Chance(left + 1, near), right),
                    glm::mix(Chance(left, near + 1), Chance(left + 1, near + 1), right), far);
}

/// A box or a roof that nobody looks into: it hides what lies in it.
struct Solid {
    Matrix toOwn;
    bool isRoof;
    std::uint8_t part;

    bool Contains(Vector3 point) const {
        // Back in the shape's own space the box is 1 high from y 0 and reaches 0.5 to each side; a
        // roof narrows to its ridge, with a half width of 0.25 at y 0.5.
        const Vector3 own(toOwn * Vector4(point, 1));
        const float halfWidth = isRoof ? (1 - own.y) / 2 : 0.5f;
        return own.y >= 0 && own.y <= 1 && std::abs(own.x) <= halfWidth && std::abs(own.z) <= 0.5f;
    }
};

// Adds corners to the mesh at once but holds faces back until `Finish`. Corners are not removed
// again, so the `first` of a face stays good. The mesh must outlive the builder.
class Builder {
public:
    explicit Builder(Mesh& mesh) : _mesh(mesh) {}

    void Add(const Line& line) {
        if (line.kind == "part") return AddPart(line);
        if (line.kind == "underfoot") return SetSteps(line.name);
        const auto faces = MakeShape(line.kind, line.sides, line.cells);
        if (faces.empty()) throw std::runtime_error("no shape '" + line.kind + "'");
        // Works from right to left: size along the shape's own axes, then the turn, then the move
        // to its place in the part.
        const Matrix place = glm::translate(Matrix(1), _origin + line.at) *
                             glm::mat4_cast(Rotation::FromEuler(line.turn)) *
                             glm::scale(Matrix(1), line.size);
        for (const Face& face : faces)
            AddFace(face, place, line);
        if ((line.kind == "box" || line.kind == "roof") && line.color.a == 1)
            _solids.push_back({glm::inverse(place), line.kind == "roof", PartNow()});
    }

    void Finish() {
        // Most are seen from above: what hides others comes first. Layers in one plane keep their order,
        // though their middles may differ by a hair.
        std::ranges::stable_sort(_faces, std::greater(), [&](const Placed& face) {
            if (face.isLayer) return _mesh.positions[face.first].y;
            // One key for all see-through faces keeps them in the order of the file; their place
            // among the solid ones doesn't matter, as the loop below writes them apart.
            return face.seeThrough ? 0 : MiddleOf(face).y;
        });
        // Needs the sorted list: a layer is cut by those that come before it, which lie higher or
        // level.
        DropCovered();
        for (const bool seeThrough : {false, true}) {
            const auto begin = static_cast<std::uint32_t>(_mesh.indices.size());
            for (const Placed& face : _faces)
                if (face.seeThrough == seeThrough && !IsHidden(face))
                    for (std::uint32_t i = 2; i < face.corners; ++i) {
                        const std::uint32_t a = face.first, b = a + i - 1, c = a + i;
                        _mesh.indices.insert(_mesh.indices.end(), {a, b, c});
                        if (face.hasTwoSides) _mesh.indices.insert(_mesh.indices.end(), {a, c, b});
                    }
            const auto count = static_cast<std::uint32_t>(_mesh.indices.size()) - begin;
            // The solid section is written even when empty, so that see-through faces, if there
            // are any, are always in the second.
            if (count > 0 || !seeThrough) _mesh.sections.push_back({begin, count});
        }
        // Until here bone 0 stood for the whole model in the comparisons of parts. Without the
        // list the mesh doesn't bend and may be drawn in patches.
        if (_mesh.boneNames.empty()) {
            _mesh.bones.clear();
        }
    }

private:
    struct Placed {
        std::uint32_t first, corners;
        bool seeThrough, hasTwoSides;
        bool isLayer;  // flat and of one colour: others may hide a part of it
    };

    void AddPart(const Line& line) {
        const auto& names = _mesh.boneNames;
        const auto parent = std::find(names.begin(), names.end(), line.parent);
        if (!line.parent.empty() && parent == names.end())
            throw std::runtime_error("no part '" + line.parent + "' before this one");
        // Keeps a part's number within the byte that a vertex has for it.
        if (names.size() == 255) throw std::runtime_error("too many parts");
        const int index = line.parent.empty() ? -1 : static_cast<int>(parent - names.begin());
        if (_origins.empty()) _origins.push_back({0, 0, 0});
        // Places add up along the parents, and slot 0 is the model's: with a body at (0, 1, 0), an
        // arm in it at (1, 0, 0) starts at (1, 1, 0).
        _origin = (index < 0 ? Vector3(0) : _origins[index + 1]) + line.at;
        _origins.push_back(_origin);
        _mesh.boneNames.push_back(line.name);
        _mesh.boneParents.push_back(index);
        _mesh.bindPoses.push_back(glm::translate(Matrix(1), -_origin));
    }

    /// The first of them is for what came before, which has none.
    void SetSteps(const std::string& sound) {
        auto& steps = _mesh.steps;
        if (steps.empty()) {
            steps.emplace_back();
            // The corners so far get 0, the empty sound. From now on `AddFace` and `AddPiece` keep
            // the list as long as the positions.
            _mesh.underfoot.resize(_mesh.positions.size());
        }
        _steps = static_cast<std::uint8_t>(std::ranges::find(steps, sound) - steps.begin());
        if (_steps == steps.size()) steps.push_back(sound);
    }

    void AddFace(const Face& face, const Matrix& place, const Line& line) {
        const auto first = static_cast<std::uint32_t>(_mesh.positions.size());
        std::vector<Vector3> corners;
        for (Vector3 corner : face)
            corners.emplace_back(place * Vector4(corner, 1));
        const Vector3 across = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
        const Vector3 normal = glm::length(across) > 0 ? glm::normalize(across) : Vector3(0, 1, 0);
        const float chance = Chance(static_cast<int>(first), 7);
        for (std::size_t i = 0; i < corners.size(); ++i) {
            _mesh.positions.push_back(corners[i]);
            _mesh.normals.push_back(normal);
            // A plane takes its shade by place, so neighbouring cells agree at their shared
            // corners; other shapes get one shade a face.
            const float change = line.kind == "plane" ? Patch(corners[i]) : chance;
            // Uses the corner before placing, so the tip colour stays at the shape's own top
            // however it is turned. With a `vary` of 0.1 the light runs from 0.9 to 1.1.
            _mesh.colors.push_back(TintOf(line, face[i].y, 1 + change * line.vary));
            _mesh.bones.push_back({PartNow(), 0, 0, 0});
            if (!_mesh.steps.empty()) _mesh.underfoot.push_back(_steps);
        }
        const auto isBelow = [&](Vector3 corner) { return corner.y < line.above; };
        if (std::ranges::all_of(corners, isBelow)) return;  // its corners stay: they count for others' shades
        // An alpha from 0.94 to just below 1 draws with the solid faces, yet hides nothing: layers
        // and solids that cover others need exactly 1.
        constexpr float leaves = 0.94f;
        const bool isSheet =
            line.kind == "disc" || (line.kind == "plane" && line.cells == 1 && line.vary == 0);
        _faces.push_back({first, static_cast<std::uint32_t>(corners.size()), line.color.a < leaves,
                          line.kind == "blade", isSheet && line.color.a == 1 && normal.y > 0.9999f});
    }

    /// Ways are made of layers that lie on each other: what is hidden would be drawn, too.
    void DropCovered() {
        constexpr std::size_t most = 12;  // with more pieces it is cheaper to draw some of what is hidden
        std::vector<Placed> shown;
        std::vector<Sheet> covers;
        for (const Placed& face : _faces) {
            if (!face.isLayer) {
                shown.push_back(face);
                continue;
            }
            const Sheet sheet = SheetOf(face);
            std::vector<Face> pieces{sheet.corners};
            for (const Sheet& cover : covers) {
                // Parts may move apart, so a cover counts within its own part alone.
                if (cover.part != sheet.part || !cover.around.Meets(sheet.around)) continue;
                auto left = Uncovered(pieces, cover.corners);
                if (left.size() <= most) pieces = std::move(left);
            }
            covers.push_back(sheet);
            if (pieces.size() == 1 && pieces[0] == sheet.corners) {  // nothing lies on it
                shown.push_back(face);
                continue;
            }
            // Nothing is left of a layer that is wholly covered, and so no face is added for it.
            for (const Face& piece : pieces)
                shown.push_back(AddPiece(piece, face));
        }
        _faces = std::move(shown);
    }

    struct Sheet {
        Face corners;
        Bounds around;  // and what lies so near over it that one can't look between them
        std::uint8_t part;
    };
    Sheet SheetOf(const Placed& face) const {
        const auto first = _mesh.positions.begin() + face.first;
        Sheet sheet{{first, first + face.corners}, {}, _mesh.bones[face.first][0]};
        // Reaches 0.05 up: a cover 0.03 higher meets this box and may cut, one 0.2 higher doesn't.
        for (const Vector3& corner : sheet.corners)
            sheet.around.Add({corner, corner + Vector3(0, 0.05f, 0)});
        return sheet;
    }

    /// Small covers, such as stones on a way, would only cut it up. Lower layers are seen a little below the
    /// edge.
    static std::vector<Face> Uncovered(const std::vector<Face>& pieces, const Face& cover) {
        std::vector<Face> left;
        for (const Face& piece : pieces) {
            const float rise = cover[0].y - piece[0].y;
            // A cover of area 1.5 spares a piece of 4 but cuts one of 3.
            const bool isSmall = AreaOf(cover) < AreaOf(piece) / 2;
            // The `::` is needed, as the plain name would find this method. The margin grows with
            // the gap: a rise of 0.03 gives 0.32.
            std::ranges::move(
                isSmall ? std::vector<Face>{piece} : ::Uncovered(piece, cover, 0.02f + rise * 10),
                std::back_inserter(left));
        }
        return left;
    }

    // The lists must grow together, as `Mesh::Upload` leaves out one whose length differs from the
    // positions. Shade, normal and part come from the old face's first corner, which suits a flat
    // layer of one colour.
    Placed AddPiece(const Face& piece, Placed of) {
        const std::uint32_t whole =
            std::exchange(of.first, static_cast<std::uint32_t>(_mesh.positions.size()));
        of.corners = static_cast<std::uint32_t>(piece.size());
        _mesh.positions.insert(_mesh.positions.end(), piece.begin(), piece.end());
        _mesh.normals.resize(_mesh.positions.size(), _mesh.normals[whole]);
        _mesh.colors.resize(_mesh.positions.size(), _mesh.colors[whole]);
        _mesh.bones.resize(_mesh.positions.size(), _mesh.bones[whole]);
        if (!_mesh.steps.empty()) _mesh.underfoot.resize(_mesh.positions.size(), _mesh.underfoot[whole]);
        return of;
    }

    static float AreaOf(const Face& flat) {
        float sum = 0;
        for (std::size_t i = 2; i < flat.size(); ++i)
            sum += glm::length(glm::cross(flat[i - 1] - flat[0], flat[i] - flat[0])) / 2;
        return sum;
    }

    /// The last part is the one that is being built; without any, nothing bends.
    std::uint8_t PartNow() const {
        // Shapes before the first part get 0 as well and so move with that part once it exists.
        return static_cast<std::uint8_t>(std::max<std::size_t>(_mesh.boneNames.size(), 1) - 1);
    }

    Vector3 MiddleOf(const Placed& face) const {
        const std::span corners(&_mesh.positions[face.first], face.corners);
        return std::accumulate(corners.begin(), corners.end(), Vector3(0)) / static_cast<float>(face.corners);
    }

    /// Looks into a solid of its own part: only a camera in there would see it, and had better see through.
    bool IsHidden(const Placed& face) const {
        const std::span corners(&_mesh.positions[face.first], face.corners);
        const Vector3 middle = MiddleOf(face);
        // A box's own top at height 1 is tested at 1.002 and stays; the underside of something
        // standing on it is tested at 0.998 and counts as hidden.
        const Vector3 justBefore = _mesh.normals[face.first] * 0.002f;
        return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
            return solid.part == _mesh.bones[face.first][0] &&
                   std::all_of(corners.begin(), corners.end(), [&](Vector3 corner) {
                       // Drawn in by a hundredth towards the middle, so that rounding at the
                       // solid's edge doesn't decide.
                       return solid.Contains(glm::mix(corner, middle, 0.01f) + justBefore);
                   });
        });
    }

    // Height 0 gives the colour, 1 the tip. Halfway from 0.2 to 0.6 in light 1.1 is 0.44, stored
    // as 112. Alpha follows neither tip nor light.
    static Mesh::Tint TintOf(const Line& line, float height, float light) {
        const Color tip = line.tip.value_or(line.color);
        const auto part = [&](float low, float high) {
            return static_cast<std::uint8_t>(
                std::clamp(glm::mix(low, high, height) * light, 0.0f, 1.0f) * 255 + 0.5f);
        };
        return {part(line.color.r, tip.r), part(line.color.g, tip.g), part(line.color.b, tip.b),
                static_cast<std::uint8_t>(line.color.a * 255 + 0.5f)};
    }

    Mesh& _mesh;
    std::vector<Placed> _faces;
    std::vector<Solid> _solids;
    std::vector<Vector3> _origins;  // of the model and of each part
    Vector3 _origin{0, 0, 0};
    std::uint8_t _steps = 0;
};

}  // namespace

std::shared_ptr<const Model> Model::Read(std::string_view text, std::string address) {
    auto model = std::make_shared<Model>();
    Builder builder(model->mesh);
    std::istringstream lines{std::string(text)};
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        const auto start = line.find_first_not_of(" \t\r");
        if (start == std::string::npos || line[start] == '#') continue;
        // A failed part changes nothing, so the shapes after it join the part before.
        try {
            builder.Add(ReadLine(line));
        } catch (const std::runtime_error& error) {
            Log::Error("{}, line {}: {}", address, number, error.what());
        }
    }
    builder.Finish();
    model->address = std::move(address);
    return model;
}

static const AtStart modelKind([] {
    Assets::RegisterAssetKind<Model>({".model"}, [](const Assets::Bytes& text, const std::string& address) {
        return Model::Read(text, address);
    });
});

std::shared_ptr<const Mesh> Model::MeshOf(std::shared_ptr<const Model> model) {
    if (!model) return nullptr;
    const Mesh* mesh = &model->mesh;
    // Shares the model's ownership but points at its mesh, so the model lives as long as the mesh
    // is in use.
    return {std::move(model), mesh};
}
