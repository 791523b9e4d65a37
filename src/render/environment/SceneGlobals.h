#pragma once

#include <memory>
#include <string_view>

#include "engine/math/Vector.h"

class Texture;

/// The shader switches that season and time of day turn.
namespace SceneGlobalKeys {

inline constexpr std::string_view NightKey = "_GLOBAL_S_NIGHT", WinterKey = "_GLOBAL_S_WINTER",
                                  RainKey = "_RAIN_ON";

void SetNightKey(bool ifAtNight);
void SetWinterKey(bool ifInWinter);
void SetRainKey(bool ifRaining);
bool GetNightKey();
bool GetWinterKey();

}  // namespace SceneGlobalKeys

/// What a scene tells all shaders, by the names that they know.
namespace SceneGlobalProps {

template <class T>
class Prop {
public:
    constexpr explicit Prop(std::string_view name) : _name(name) {}
    void Set(const T& value) const;
    T Get() const;

private:
    std::string_view _name;
};

using Picture = std::shared_ptr<const Texture>;

inline constexpr Prop<Vector3> MainLightDirection{"_Global_S_MainLightDirection"};
inline constexpr Prop<Color> MainLightColor{"_Global_S_MainLightColor"};
inline constexpr Prop<float> MainLightSize{"_Global_S_MainLightSize"};
/// Night, second half of the year, winter, and how far the change to them has come.
inline constexpr Prop<Vector4> StatusBlendFactors{"_Global_S_StatusBlendFactors"};
inline constexpr Prop<float> MainLightOcc{"_Global_S_MainLightOcc"};
inline constexpr Prop<Color> AmbientSky{"_Global_S_AmbientSky"};
inline constexpr Prop<Color> AmbientEquator{"_Global_S_AmbientEquator"};
inline constexpr Prop<Color> AmbientGround{"_Global_S_AmbientGround"};
inline constexpr Prop<float> AmbientMultiple{"_Global_S_AmbientPower"};
inline constexpr Prop<Color> ReflectionColor{"_Global_S_ReflectColor"};
inline constexpr Prop<Color> EmissionColor{"_Global_S_EmitColor"};
inline constexpr Prop<Picture> RippleTex{"_Global_S_RippleTex"};
inline constexpr Prop<Vector3> RippleFactors{"_Global_S_RippleFactors"};
inline constexpr Prop<Picture> SnowDTex{"_Global_S_Snow_D"};
inline constexpr Prop<Picture> SnowMTex{"_Global_S_Snow_M"};
inline constexpr Prop<Vector3> SnowFactors{"_Global_S_SnowFactors"};
inline constexpr Prop<float> NightFactor{"_NightFactor"};

}  // namespace SceneGlobalProps
