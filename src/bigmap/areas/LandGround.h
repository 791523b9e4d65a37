#pragma once

#include <future>
#include <memory>
#include <string>

#include "bigmap/areas/LandMesh.h"
#include "engine/core/Component.h"

class ModelRenderer;

/// The ground of an area of the big map, with its roads and all that grows and lies there. Its cells are
/// those by which one may walk and settle there:
///
///     { "template": "BigMap/Land/Meadow", "cells": "BigMap/Cells/Meadow1" }
class LandGround : public Component {
public:
    /// Clouds lie over it, through which trees and mountains would be seen.
    void SetCovered(bool covered);

    /// The shapes of all lands are kept until the map closes.
    static void ForgetMeshes();

    void Bind(Binder& bind) override;

protected:
    void Created() override;

private:
    void Show();

    std::string cells;
    LandLook look;
    std::shared_future<std::unique_ptr<const LandMeshes>> _meshes;
    Ref<ModelRenderer> _ground, _farGround, _near, _far;
    Ref<Object> _things;
    bool _isCovered = false;
};
