// A sky with a sun in it. The thicker the air, the higher the haze of the horizon reaches, which has the colour of the
// fog. `_SunSize` is the disc's half width, `_SunSizeConvergence` how closely its glow lies around it.
#define WHOLE_PICTURE
#ifdef FRAGMENT
uniform float _SunSize;
uniform float _SunSizeConvergence;
uniform float _AtmosphereThickness;
uniform vec4 _SkyTint;
uniform vec4 _GroundColor;
uniform float _Exposure;

vec4 Surface() {
    vec3 view = normalize(world - eye.xyz);
    float haze = exp2(-max(view.y, 0.0) * 9.0 / max(_AtmosphereThickness, 0.1));
    vec3 light = mix(_SkyTint.rgb * _SkyTint.rgb, fog.rgb * fog.rgb, haze) * _Exposure / 1.3;
    light = mix(light, _GroundColor.rgb * _GroundColor.rgb, clamp(-view.y * 8.0, 0.0, 1.0));
    float away = distance(view, toSun.xyz);
    float disc = 1.0 - smoothstep(_SunSize * 0.85, _SunSize, away);
    float glow = exp2(-away * _SunSizeConvergence * 2.0);
    return vec4(light + sunLight.rgb * (disc + glow * 0.25) * step(0.0, view.y + 0.05), 1);
}
#endif
