// What is glass, by its colour's alpha, shines in its own colour.
#ifdef FRAGMENT
vec4 Surface() {
    vec3 lit = Lit(tint.rgb);
    return vec4(tint.a < 0.99 ? mix(lit, tint.rgb * tint.rgb, 0.75) : lit, 1);
}
#endif
