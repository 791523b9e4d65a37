#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "render/shape/SkinedBoneInfo.h"

class Mesh;
class SkinnedRenderer;

/// The sliders of a face: each moves, turns and scales some of its bones. They lie in the model's file:
///
///     "ShapeSystem": { "noseItems": [{ "name": "Size", "boneItems": [
///       { "bone": "ShapeNose", "type": 2, "axial": 14, "leftVal": -30, "rightVal": 40 }] }] }
///
/// It shows them anew after the animator, frame by frame. When nobody changes the face any more its shape is
/// melted into the meshes.
class ShapeSystem : public Component {
public:
    // Read from the file, and not changed after that

    std::vector<ShapeItem> headItems, eyeItems, eyebrowItems, noseItems, mouthItems, earItems;

    /// All sliders by their number, which is that of their byte in the looks. The first place is empty.
    std::span<ShapeItem* const> allItems();

    // The bytes of the looks. The first one is unused.

    std::vector<std::uint8_t> GetShapeProperties();
    /// As many as there are on both sides.
    void LoadShapeProperties(std::span<const std::uint8_t> bytes);

    /// Shows the sliders now.
    void ForceUpdate();
    /// Melts the shape into copies of the meshes, which follow the skeleton alone from then on. The caller
    /// destroys this component. Gives the model.
    Object* CollapseSkinnedBones();

    /// A copy of a mesh with the shape melted in. Its bones are those of the list.
    std::shared_ptr<const Mesh> Bake(const Mesh& mesh, std::span<const Ref<Object>> bones) const;

    LateStage StageOfLateUpdate() const override { return LateStage::Pose; }
    void Bind(Binder& bind) override;

protected:
    void LateUpdate() override { ForceUpdate(); }

private:
    /// Once, since a model that is hidden gets no steps.
    void Prepare();
    void FindBones();
    void CheckItem(ShapeItem& item);

    /// The finest level of detail first.
    std::vector<Ref<SkinnedRenderer>> smRenderers;
    std::vector<SkinedBoneInfo> skinedBonesInfo;  // by the mesh's bones
    std::vector<ShapeItem*> _allItems;
    bool _isPrepared = false;
};
