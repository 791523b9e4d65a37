// Clouds before the whole picture, the clearer the higher `_Alpha`.
#define MOVES
#ifdef VERTEX
// Its corners are those of the picture, right before the eye.
vec3 Move(vec3 world) {
    vec4 near = toWorld * vec4(inPosition.xz, -0.9, 1);
    return near.xyz / near.w;
}
#endif
#ifdef FRAGMENT
uniform sampler2D grain;
uniform float _Alpha;

vec4 Surface() {
    vec3 way = normalize(world - eye.xyz);
    vec2 at = way.xz / max(-way.y, 0.2);
    float thick = texture(grain, at * 0.35 + seconds * 0.03).r * 0.6 + texture(grain, at * 0.8 - seconds * 0.05).r * 0.4;
    vec3 cloud = mix(vec3(0.86, 0.91, 0.97), vec3(1.0), thick) * clamp(sqrt(sunLight.rgb + skyLight.rgb), 0.0, 1.0);
    return vec4(cloud * cloud, 1.0 - _Alpha);
}
#endif
