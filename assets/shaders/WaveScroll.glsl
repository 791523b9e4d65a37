// Moves the heights of a wave map with whoever it follows.
uniform vec4 _WaveOffset;
vec4 Look() {
    vec2 from = uv - _WaveOffset.xy;
    return from == clamp(from, 0.0, 1.0) ? Seen(from) : vec4(0);
}
