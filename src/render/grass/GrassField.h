#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/core/life/Tracked.h"
#include "engine/math/Rotation.h"
#include "render/grass/GrassCullingGroup.h"

/// Grass of one data asset: whose cells the camera sees is gathered every so many frames, and drawn in every
/// one, each kind at once.
class GrassField : public Tracked {
public:
    virtual ~GrassField() = default;

    /// How many tufts of a kind are drawn now.
    int VisibleCount(int type) const { return static_cast<int>(_kinds.at(type).visible.places.size()); }
    /// Gathers them anew and gives their number.
    int CalcVisibles(int type);

protected:
    struct Options {
        int interval;  // frames from one gathering to the next
        int longest;   // tufts that are drawn at once
        bool castsShadow = false;
        int layer = 0;
    };

    /// Takes the kinds and puts each tuft where it stands; `place` leads from the data to the world.
    void Build(const GrassData& data, const Matrix& place, bool isTinted);
    /// Begins to watch the cells, which `AddSphere` has named.
    void Watch();
    void AddSphere(std::shared_ptr<GrassSphere::MarkedGridNode> node, Vector3 place, float radius);
    void Follow(std::vector<float> distances);
    void Forget();
    bool IsBuilt() const { return !_kinds.empty(); }

    int TypeCount() const { return static_cast<int>(_kinds.size()); }
    void Draw(int type, const Options& options);
    /// Those of one kind in one cell.
    void DrawCell(const GridNode& node, int type, const Options& options);

    /// Whether a tuft is drawn at all.
    virtual bool Takes(int /*transformIndex*/) const { return true; }

    struct Cell {
        GrassSphere sphere;
        bool isSeen = false;     // in view and near enough
        bool isCovered = false;  // something stands on it
    };
    std::deque<Cell> _cells;  // in the order of the group

private:
    struct Tufts {
        std::vector<Matrix> places;
        std::vector<Vector4> tints;  // empty when they have none
    };
    struct Kind {
        std::shared_ptr<const Mesh> mesh;
        std::shared_ptr<const Material> material;
        Tufts all;      // as numbered in the data
        Tufts visible;  // as gathered last
    };
    void OnCullingStateChanged(const VisibilityGroup::Change& change);
    void Gather(const GridNode& node, int type, Tufts& to) const;
    static void DrawTufts(const Tufts& tufts, const Kind& kind, const Options& options);

    std::vector<Kind> _kinds;
    std::unique_ptr<GrassCullingGroup> _group;
};
