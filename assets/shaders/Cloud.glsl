// Clouds seen from above: they have `shade` up to the height `low`, and `color` from `high` on. Faces don't show.
#ifdef FRAGMENT
uniform sampler2D grain;
uniform vec4 shade;
uniform float low;
uniform float high;

vec4 Surface() {
    float puff = (texture(grain, world.xz * 0.045).r - 0.5) * 1.3;
    float isNear = clamp(1.5 - distance(world, eye.xyz) / 20.0, 0.0, 1.0);  // else a large one fills the picture
    puff += (texture(grain, world.xz * 0.19).r - 0.6) * 2.4 * isNear;
    vec3 seen = mix(shade.rgb, color.rgb, smoothstep(low, high, world.y + puff));
    const vec3 up = vec3(0.0, 1.0, 0.0);
    return vec4(seen * seen * min(AroundLight(up) + SunLight(up), 1.05), 1);
}
#endif
