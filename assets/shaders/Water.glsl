// Water that shows the slopes of a wave map. `_WaveCoord` is the map's corner in the world, x and z, and the share of
// the map that a unit is.
#ifdef FRAGMENT
uniform sampler2D _WaveTex;
uniform vec4 _WaveCoord;

vec4 Surface() {
    vec4 seen = Look();
    // The shore is never blue: it lies still, and under snow.
    float water = 1.0 - clamp((seen.r - seen.b) * 6.0, 0.0, 1.0);
#ifdef WINTER
    melts = water;
#endif
    vec2 at = (world.xz - _WaveCoord.xy) * _WaveCoord.zw;
    if (_WaveCoord.z > 0.0 && at == clamp(at, 0.0, 1.0)) {
        vec2 cell = 1.0 / vec2(textureSize(_WaveTex, 0));
        vec2 slope = vec2(texture(_WaveTex, at + vec2(cell.x, 0)).r - texture(_WaveTex, at - vec2(cell.x, 0)).r,
                          texture(_WaveTex, at + vec2(0, cell.y)).r - texture(_WaveTex, at - vec2(0, cell.y)).r);
        float steep = (slope.x + slope.y) * 6.0 * water;
        seen.rgb = clamp(seen.rgb * (1.0 + 0.35 * steep / (1.0 + abs(steep))), 0.0, 1.0);
    }
    return vec4(DeepAtNight(Lit(seen.rgb), water), seen.a);
}
#endif
