#pragma once

#include <vector>

#include "engine/core/Binder.h"
#include "engine/motion/EffectGraphic.h"
#include "engine/motion/EffectMesh.h"

/// A band through points that turns its face to the eye. In the interface the `UICanvas` of its object says
/// between which layers it lies.
class Ribbon : public Component {
public:
    float width = 1;
    Color color{1, 1, 1, 1}, endColor{1, 1, 1, 1};
    std::string texture;

    void Bind(Binder& bind) override;

protected:
    struct Knot {
        Vector3 place;  // in the world; in the interface, picture pixels
        float width;
        Color color;

        friend bool operator==(const Knot&, const Knot&) = default;
    };
    /// To be called in each frame; fewer than two show nothing.
    void Show(std::vector<Knot> knots);
    void Disabled() override;

private:
    /// Calls `use` with the four corners of each piece, which lies across `toEye`, and its two colours.
    template <class Use>
    void EachPiece(Vector3 toEye, Use use) const;
    void Paint(Painter& painter) const;

    std::vector<Knot> _knots;
    EffectMesh _mesh;
    Ref<EffectGraphic> _picture;
};
