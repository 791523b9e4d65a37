/*
 * Carries scene-wide switches and values to the shader values that ShaderValues::ForAll() returns,
 * and reads them back from there. Nothing is kept on this side, so a getter tells what was last
 * written under its name.
 */
#include "render/environment/SceneGlobals.h"

#include "engine/render/Material.h"

namespace SceneGlobalKeys {

// Writes only when the switch differs from what is wanted, so setting the same state again leaves
// the shader values untouched.
static void SetKey(std::string_view key, bool on) {
    ShaderValues& all = ShaderValues::ForAll();
    if (all.IsOn(key) != on) all.SetSwitch(key, on);
}

void SetNightKey(bool ifAtNight) {
    SetKey(NightKey, ifAtNight);
}
void SetWinterKey(bool ifInWinter) {
    SetKey(WinterKey, ifInWinter);
}
void SetRainKey(bool ifRaining) {
    SetKey(RainKey, ifRaining);
}
bool GetNightKey() {
    return ShaderValues::ForAll().IsOn(NightKey);
}
bool GetWinterKey() {
    return ShaderValues::ForAll().IsOn(WinterKey);
}

}  // namespace SceneGlobalKeys

namespace SceneGlobalProps {

template <class T>
void Prop<T>::Set(const T& value) const {
    ShaderValues& all = ShaderValues::ForAll();
    // A Vector3 travels as a Vector4 whose w is 0.
    if constexpr (std::is_same_v<T, Color>)
        all.SetColor(_name, value);
    else if constexpr (std::is_same_v<T, Vector3>)
        all.Set(_name, Vector4(value, 0));
    else
        all.Set(_name, value);
}

template <class T>
T Prop<T>::Get() const {
    const ShaderValues& all = ShaderValues::ForAll();
    if constexpr (std::is_same_v<T, Color>)
        return all.GetColor(_name);
    else if constexpr (std::is_same_v<T, float>)
        return all.Float(_name);
    else if constexpr (std::is_same_v<T, Picture>)
        return all.GetTexture(_name);
    else
        return T(all.Vector(_name));
}

// The bodies of Set() and Get() are seen only here, so a Prop of a further type needs its own line
// or it won't link.
template class Prop<float>;
template class Prop<Vector3>;
template class Prop<Vector4>;
template class Prop<Color>;
template class Prop<Picture>;

}  // namespace SceneGlobalProps
