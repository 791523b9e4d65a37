// What rain and snow look like from above, over one area of the big map (50 wide, from multiples of 50 on). The colour is
// that of the dull light; `flakes` makes it snow, else drops leave rings and short streaks.
#ifdef FRAGMENT
uniform float flakes;

vec3 Chance(vec2 cell) {
    vec3 chance = fract(vec3(cell.xyx) * vec3(0.1031, 0.1030, 0.0973));
    chance += dot(chance, chance.yzx + 33.33);
    return fract((chance.xxy + chance.yzz) * chance.zyx);
}

// One drop or flake in each cell of a grid: it comes down within a second or two.
float Fallen(vec2 place, float size) {
    vec2 cell = floor(place / size);
    vec3 chance = Chance(cell);
    float falls = fract(seconds * mix(1.3, 0.35, flakes) + chance.z);
    vec2 from = (cell + 0.25 + 0.5 * chance.xy) * size - place;
    if (flakes > 0.5) {
        float away = length(from + vec2(sin(falls * 6.0) * 0.12, (falls - 0.5) * size * 0.5));
        return (1.0 - smoothstep(0.05, 0.09, away)) * min(falls * 4.0, 1.0) * min((1.0 - falls) * 4.0, 1.0);
    }
    float spreads = falls * 1.3 - 0.3;  // once the streak has come down
    float ring = step(0.0, spreads) * (1.0 - smoothstep(0.0, 0.018, abs(length(from) - spreads * 0.15)));
    float streak = step(spreads, 0.0) * (1.0 - smoothstep(0.004, 0.016, abs(from.x))) * step(from.y, 0.0) * step(-0.32, from.y);
    return max(ring * (1.0 - spreads) * 0.5, streak * 0.45);
}

vec4 Surface() {
    vec2 inside = fract(world.xz / 50.0) * 50.0;
    vec2 rest = min(inside, 50.0 - inside);
    float dull = smoothstep(0.0, 7.0, min(rest.x, rest.y));
    float falls = max(Fallen(world.xz, 0.7), Fallen(world.xz + 31.7, 0.9));
    vec3 light = AroundLight(vec3(0.0, 1.0, 0.0)) + SunLight(vec3(0.0, 1.0, 0.0));
    vec3 seen = mix(tint.rgb * tint.rgb, vec3(1.0), falls) * min(light, 1.1);
    return vec4(seen, dull * mix(tint.a, 0.8, falls));
}
#endif
