// A person. What the player may colour has a tint of pure colour in the model, which says by how light it is how
// light the chosen colour gets: magenta skin, green hair, blue eyes, cyan eyebrows, red lips.
#define STAYS_DRY
#ifdef FRAGMENT
uniform vec4 skinColor;
uniform vec4 hairColor;
uniform vec4 eyeColor;
uniform vec4 eyebrowColor;
uniform vec4 lipColor;

vec4 Surface() {
    vec3 seen = tint.rgb;
    float most = max(max(seen.r, seen.g), seen.b);
    if (min(min(seen.r, seen.g), seen.b) < 0.02 && most > 0.2) {
        bvec3 has = greaterThan(seen, vec3(most * 0.5));
        vec4 chosen = has.r ? (has.b ? skinColor : lipColor) : has.g ? (has.b ? eyebrowColor : hairColor) : eyeColor;
        seen = chosen.rgb * most;
    }
    // Softer than things are lit: a chin in its own shadow looks like a beard.
    vec3 even = seen * seen * (sideLight.rgb + sunLight.rgb * 0.5);
    vec3 lit = mix(Lit(seen), even, 0.55);
    // At night faces are as one sees them by a lamp, which is never so bright that white shirts glow.
    float lamp = min(Darkness() * 0.92, 0.66);
    return vec4(max(lit, seen * seen * vec3(1, 0.85, 0.72) * lamp), 1);
}
#endif
