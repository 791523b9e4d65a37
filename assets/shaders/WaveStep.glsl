// One step of the water's heights: red is now, green was before. `_WaveParam` is the width of a cell and what the
// height now, the one before and the sum of the neighbours count for. New waves rise where `_WaveTex_Make` is light;
// `_WaveMake` is their strength and height, and how steeply all waves end at the map's edge.
uniform vec4 _WaveParam;
uniform vec4 _WaveMake;
uniform float _WaveDecay;
uniform sampler2D _WaveTex_Make;

float HeightAt(float x, float y) {
    return Seen(uv + vec2(x, y) * _WaveParam.x).r;
}

vec4 Look() {
    vec2 known = Seen(uv).rg;
    float around = HeightAt(1.0, 0.0) + HeightAt(-1.0, 0.0) + HeightAt(0.0, 1.0) + HeightAt(0.0, -1.0);
    float next = dot(_WaveParam.yzw, vec3(known, around));
    next += texture(_WaveTex_Make, uv).r * _WaveMake.x * _WaveMake.y;
    vec2 edge = min(uv, 1.0 - uv) * _WaveMake.w;
    return vec4(vec2(next, known.r) * _WaveDecay * clamp(min(edge.x, edge.y), 0.0, 1.0), 0, 1);
}
