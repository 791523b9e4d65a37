// Houses and lanterns: lit as usual, but what is glass, by its colour's alpha, shines warmly when it gets dark.
#define HAS_LEAVES
#define EVEN
#ifdef FRAGMENT
vec4 Surface() {
    vec3 lit = Lit(tint.rgb);
    return vec4(tint.a < 0.99 ? mix(lit, lampColor * (0.6 + 0.4 * tint.r), Lamps()) : lit, 1);
}
#endif
