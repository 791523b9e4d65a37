// Blurs one way: `_Step` is a texel that way, `_Radius` how far its neighbours lie.
uniform float _Radius;
uniform vec4 _Step;
vec4 Look() {
    vec4 sum = Seen(uv) * 0.25;
    for (int i = 1; i <= 3; ++i) {
        vec2 away = _Step.xy * float(i) * _Radius * 2.0;
        sum += (Seen(uv + away) + Seen(uv - away)) * (i == 1 ? 0.2 : i == 2 ? 0.12 : 0.055);
    }
    return sum;
}
