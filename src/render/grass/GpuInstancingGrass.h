#pragma once

#include <memory>
#include <vector>

#include "render/grass/GrassField.h"

enum class GrassLevel { None, Low, High };

/// The grass of a scene, which its owner draws each frame. Its places are those of the world.
class GpuInstancingGrass : public GrassField {
public:
    /// `Low` draws every other tuft, from the next gathering on. `None` is for `Init`.
    GrassLevel grassLevel = GrassLevel::High;

    /// Nothing when it is built already, without cells, or on graphics cards that draw copies wrongly.
    void Init(std::shared_ptr<const GrassData> data);
    void Dispose();

    /// What is nearer than the first distance from the camera, in the finest tier. `drawAllCameras` changes
    /// nothing: all see it.
    void Render(const std::vector<float>& cullingDistances, bool drawAllCameras, bool drawCallOptimize,
                bool castShadow);
    void UpdateCulling(const std::vector<float>& cullingDistances) { Follow(cullingDistances); }

    /// One kind: what is in view at once, or all there is, cell by cell.
    void DrawPlant(int type, bool drawCallOptimize, bool castShadow) {
        drawCallOptimize ? DrawPlant_DCOptimize(type, castShadow) : DrawPlant_OneGridOneDC(type, castShadow);
    }
    void DrawPlant_DCOptimize(int type, bool castShadow);
    void DrawPlant_OneGridOneDC(int type, bool castShadow);

private:
    int Thinning() const override { return grassLevel == GrassLevel::Low ? 2 : 1; }
    static Options OptionsWith(bool castShadow);

    std::shared_ptr<const GrassData> _data;
};
