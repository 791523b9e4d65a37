#pragma once

#include <string>
#include <string_view>

/// What a picture may cost, in four tiers. The lowest suits slow phones and drivers that draw in software.
enum class GraphicQuailty { Low, Medium, High, Highest };

/// Parts of the picture that can be switched by themselves, until the next change of the tier. What the
/// renderer doesn't have can be switched to no effect.
enum class GraphicModule {
    GRASS_INSTANCING,
    SHADOW,
    SOFT_SHADOW,
    POST_PROCESS,
    RESOLUTION,
    DEPTH_PASS,
    OPAQUE_PASS,
    HDR,
    MSAA,
    RENDER_FEATURE,
    SHADER_LOD,
    LIGHT
};

/// Keeps the tier and sets all that depends on it. The player's choice lies in the stored settings.
namespace GraphicsPreference {

// For what draws by itself: grass, lines, and flat things that face the camera

void Init();
/// After the updates of every frame.
void Update();
void Release();

// The tier

/// Rates the device and takes the tier that it can carry.
void VerifySettings();
/// By the processor's MHz, the name of the graphics card and that of the system.
struct DeviceRating {
    std::string text;  // "CPU_High/GPU_Medium/API_High"
    GraphicQuailty tier;
};
DeviceRating Rate(int processorSpeed, const std::string& graphicsName, std::string_view systemName);

/// A number that is no tier is kept and changes nothing.
void SetQuality(int tier);
int GetQuality();
/// The device's rating; empty before it was rated.
const std::string& GetAndroidQuality();

void SetActive(GraphicModule module, bool active);
/// Of `RESOLUTION`, the size of the world's picture as a share of the screen's; of `MSAA`, samples a pixel;
/// of `SHADER_LOD`, how much shaders do: below 200 rain makes no rings on the ground.
void SetValue(GraphicModule module, float value);
/// How many bones may bend a point: four with false, else as many as the tier has.
void AdjustSkinnedBones(bool active);
/// The finest grass, on the highest tier only.
void ShowGrassInWinter(bool active);

}  // namespace GraphicsPreference
