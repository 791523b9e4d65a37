// The cells of a domain, while something is built there. `_BuildingAngle` holds their two axes on the ground, `cell` is
// their size.
#ifdef FRAGMENT
uniform float _BuildingONOFF;
uniform vec4 _BuildingAngle;
uniform float cell;

vec4 Surface() {
    vec2 at = vec2(dot(world.xz, _BuildingAngle.xy), dot(world.xz, _BuildingAngle.zw)) / cell;
    vec2 pixel = fwidth(at);
    vec2 line = 1.0 - smoothstep(vec2(0.012), 0.012 + pixel, abs(fract(at + 0.5) - 0.5));
    float far = smoothstep(0.1, 0.4, max(pixel.x, pixel.y));  // there the lines would flicker
    vec4 seen = Look();
    return vec4(seen.rgb * seen.rgb, seen.a * max(line.x, line.y) * (1.0 - far) * _BuildingONOFF);
}
#endif
