// Tufts that sway in the wind and bend away from who walks there. They are lit like the ground that they stand on.
// `_ObstacleParams` is where the player stands, `_BufferWave` a sphere that pushes the grass of scenes aside.
#define MOVES
#define LIT_AT_CORNERS
#ifdef VERTEX
uniform vec4 _ObstacleParams;
uniform vec4 _BufferWave;

vec3 Pushed(vec3 at, vec3 by, float radius, float height) {
    vec2 away = at.xz - by.xz;
    float far = length(away) + 0.001;
    float near = 1.0 - smoothstep(radius * 0.35, radius, far);
    at.xz += away / far * near * height * 0.9;
    at.y -= near * height * 0.55;
    return at;
}

vec3 Move(vec3 at) {
    normal = vec3(0, 1, 0);
    float height = inPosition.y;
    // Gusts run over the land; within them each tuft trembles.
    float gust = sin(seconds * 1.1 - at.x * 0.22 - at.z * 0.13);
    float tremble = sin(seconds * 3.7 + at.x * 1.9 + at.z * 2.3);
    at.xz += vec2(0.16, 0.07) * (gust + 0.35 * tremble + 0.4) * height;
    // Broad patches are lighter, the gust shows on the tips.
    float patches = sin(at.x * 0.21 + 1.0) * sin(at.z * 0.17) * 0.07;
    tint.rgb *= 1.0 + patches + gust * height * 0.12;
    at = Pushed(at, _ObstacleParams.xyz, 1.1, height);
    return _BufferWave.w > 0.0 ? Pushed(at, _BufferWave.xyz, _BufferWave.w, height) : at;
}
#else
vec4 Surface() {
    return vec4(Lit(Look().rgb), 1);
}
#endif
