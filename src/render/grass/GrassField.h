#pragma once

#include <deque>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/life/Tracked.h"
#include "engine/math/Rotation.h"
#include "render/grass/GrassCullingGroup.h"

class Copies;

/// Grass of one data asset: what the camera sees is gathered every so many frames if anything has changed,
/// and drawn in every one, each kind at once. From afar fewer tufts are enough.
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

    /// Of how many tufts one is drawn, wherever the camera is.
    virtual int Thinning() const { return 1; }
    /// Other cells are to be seen.
    void Changed() { ++_changes; }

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
    /// What a gathering depends on.
    struct Sight {
        int changes = -1, thinning = 1;
        Vector3 eye{0};
    };
    struct Kind {
        std::shared_ptr<const Mesh> mesh;
        std::shared_ptr<const Material> material;
        Tufts all;                                          // as numbered in the data
        Tufts visible;                                      // as gathered last
        Sight sight;                                        // then
        double gathered = 0;                                // when that was
        std::vector<std::shared_ptr<const Copies>> copies;  // of them, in as many parts as are drawn at once
    };
    void OnCullingStateChanged(const VisibilityGroup::Change& change);
    void ResetGridRenderState();
    Sight SightNow() const;
    bool IsOutdated(const Kind& kind) const;
    void Gather(const GridNode& node, int type, float share, Tufts& to) const;
    static std::vector<std::shared_ptr<const Copies>> Divide(const Tufts& tufts, const Kind& kind,
                                                             int longest);
    static void DrawAll(std::span<const std::shared_ptr<const Copies>> copies, const Kind& kind,
                        const Options& options);

    std::vector<Kind> _kinds;
    std::unique_ptr<GrassCullingGroup> _group;
    int _changes = 0;
};
