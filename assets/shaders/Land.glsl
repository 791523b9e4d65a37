// The ground of the big map. `picture` is a map of a whole region, which repeats: so lands run into each other. Its colour
// is what bare ground has, times the own one (alpha 80); roads take a part of it (90), water nothing (b0).
// `_LODTex` is 0 from nearby and 0.4 from the farthest.
#ifdef FRAGMENT
uniform sampler2D grain;
uniform float _LODTex;

vec4 Surface() {
    vec3 seen = tint.rgb;
    if (tint.a < 0.6) {
        float wide = texture(grain, world.xz * 0.011).r - 0.5;
        vec2 at = (world.xz + wide * vec2(24.0, -19.0)) / 800.0;  // borders aren't straight
        vec3 land = textureLod(picture, vec2(at.x, -at.y), 0.0).rgb;
        seen = (tint.a < 0.53 ? seen * land : mix(seen, land, 0.15)) * (1.0 + wide * 0.12);
    }
    seen *= 1.0 + (texture(grain, world.xz * 0.11).r - 0.5) * (0.14 - 0.25 * _LODTex);
    float water = float(tint.a > 0.6 && tint.a < 0.8);
#ifdef WINTER
    melts = water;
#endif
    return vec4(DeepAtNight(Lit(seen), water), 1);
}
#endif
