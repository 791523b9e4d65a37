// Houses and lanterns: lit as usual, but what is glass, by its colour's alpha, shines warmly when it gets dark.
// With `halo` set it is the light that falls on the ground, the more of it the lighter its colour; nothing by day.
#define HAS_LEAVES
#define EVEN
#ifdef FRAGMENT
uniform float halo;

vec4 Surface() {
    const vec3 lamp = vec3(1.0, 0.66, 0.26);
    float dark = Darkness();
    dark = max(dark, 0.8 - 0.8 * smoothstep(0.29, 0.4, toSun.y));  // lamps are lit while the sun is low
    if (halo > 0.0) return vec4(lamp, tint.r * dark);
    vec3 lit = Lit(tint.rgb);
    return vec4(tint.a < 0.99 ? mix(lit, lamp * (0.6 + 0.4 * tint.r), dark) : lit, 1);
}
#endif
