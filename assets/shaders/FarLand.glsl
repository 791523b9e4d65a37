// The ground of the big map from far away, as `Land.glsl` shows it nearby. `ground` is a picture of an area: its colours,
// with 1 as alpha for bare ground, 0.36 for roads, 0.25 for what has its own colour, and 0 for water. Bare ground is as
// light as most lands, so that no bright seam lies around lakes.
#define MOVES
#ifdef VERTEX
uniform sampler2D grain;
uniform sampler2D picture;
out vec4 land;  // its colour, and how light it is

vec3 Move(vec3 world) {
    float wide = textureLod(grain, world.xz * 0.011, 0.0).r - 0.5;
    vec2 at = (world.xz + wide * vec2(24.0, -19.0)) / 800.0;
    land = vec4(textureLod(picture, vec2(at.x, -at.y), 0.0).rgb, 1.0 + wide * 0.12);
    return world;
}
#endif
#ifdef FRAGMENT
in vec4 land;
uniform sampler2D ground;
uniform sampler2D grain;
uniform float _LODTex;

vec4 Surface() {
    vec4 own = textureLod(ground, uv, step(0.35, _LODTex));
    float bare = max(own.a - 0.25, 0.0) / 0.75, water = max(1.0 - own.a * 4.0, 0.0);
    vec3 seen = mix(own.rgb, land.rgb * mix(vec3(1), own.rgb / 0.65, bare), bare) * (bare > 0.0 ? land.a : 1.0);
    seen *= 1.0 + (textureLod(grain, world.xz * 0.11, 1.0).r - 0.5) * (0.14 - 0.25 * _LODTex);
#ifdef WINTER
    melts = water;
#endif
    return vec4(DeepAtNight(Lit(seen), water), 1);
}
#endif
