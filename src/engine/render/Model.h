#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/render/Mesh.h"

/// A thing put together from coloured shapes in a small text file, one shape a line:
///
///     # a hut
///     box   size 4 2 3    color #f2e2c4
///     roof  at 0 2 0      size 4.6 1.4 3.6  turn 0 90 0  color #c8553d
///
/// Shapes are `box`, `roof` (its ridge runs along z), `cylinder`, `cone`, `ball`, flat ones that are seen
/// from above: `plane` and the round `disc`, and the upright `blade`, one triangle with two sides. Each has,
/// in any order and all but the first left out at will:
///
///     at X Y Z      the middle of its foot; 0 0 0
///     size X Y Z    1 1 1
///     turn X Y Z    degrees about its foot
///     color #RRGGBB or #RRGGBBAA, which is seen through; f0 marks leaves, which know the season and
///                   sway, f4 what hangs in them
///     tip #RRGGBB   a colour that the shape turns to towards its top
///     sides N       of round shapes; 8
///     cells N       a plane has so many along each edge; 1
///     vary N        how much the colour changes from face to face, 0 to 1; over a plane it does so gently
///     above Y       faces that lie lower are left out, such as the foot of a hill in the ground
///
/// `part NAME at X Y Z in PARENT` begins a part that can be moved: the shapes that follow belong to it, and
/// their places, like its own, count from there. `in PARENT` may be left out.
///
/// `underfoot sounds/StepWood` says what steps on the shapes that follow sound like.
class Model {
public:
    /// Faults are logged with file and line, and the rest is read.
    static std::shared_ptr<const Model> Read(std::string_view text, std::string address);
    /// Keeps the model as long as the mesh is used. Null for null.
    static std::shared_ptr<const Mesh> MeshOf(std::shared_ptr<const Model> model);

    std::string address;
    /// Its second section, if any, is what can be seen through. The parts are its bones.
    Mesh mesh;
};
