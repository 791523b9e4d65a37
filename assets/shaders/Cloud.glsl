// Clouds seen from above: the higher, the whiter. Faces don't show.
#ifdef FRAGMENT
uniform sampler2D grain;

vec4 Surface() {
    float high = smoothstep(0.7, 2.5, world.y + (texture(grain, world.xz * 0.045).r - 0.5) * 1.3);
    vec3 seen = mix(vec3(0.74, 0.82, 0.92), vec3(1.0, 0.995, 0.98), high);
    const vec3 up = vec3(0.0, 1.0, 0.0);
    return vec4(seen * seen * min(AroundLight(up) + SunLight(up), 1.05), 1);
}
#endif
