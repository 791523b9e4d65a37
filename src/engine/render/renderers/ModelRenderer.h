#pragma once

#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Bounds.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

class Model;

/// Shows a mesh where its object is. In files `"model": "models/House"` on a node is all that it takes.
class ModelRenderer : public Component {
public:
    void SetModel(const std::shared_ptr<const Model>& model);
    virtual void SetMesh(std::shared_ptr<const Mesh> mesh);
    const std::shared_ptr<const Mesh>& GetMesh() const { return _mesh; }

    /// One for each section of the mesh; the last one serves those that have none. Without any, the mesh's
    /// colours are shown as they are.
    void SetMaterials(std::vector<std::shared_ptr<const Material>> materials) {
        _materials = std::move(materials);
    }
    void SetMaterial(std::shared_ptr<const Material> material) { SetMaterials({std::move(material)}); }
    const std::vector<std::shared_ptr<const Material>>& Materials() const { return _materials; }
    const Material& MaterialOf(std::size_t section) const;
    /// A copy that only this renderer has, made at the first call.
    Material& OwnMaterial(std::size_t section = 0);

    /// Values for this renderer only; they go before those of its materials.
    ShaderValues values;
    bool castsShadow = true;
    /// How much of it has dissolved, from 0 to 1.
    float gone = 0;
    /// Off while another detail level is shown.
    bool isInDetail = true;

    /// The box around it in the world.
    virtual Bounds GetBounds() const;

    static const std::vector<ModelRenderer*>& Active();

    void Bind(Binder& bind) override;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    std::shared_ptr<const Mesh> _mesh;
    std::vector<std::shared_ptr<const Material>> _materials;
    std::vector<std::shared_ptr<Material>> _own;
};

/// Files name a mesh by its model.
void ReadValue(const Json& from, std::shared_ptr<const Mesh>& to);
