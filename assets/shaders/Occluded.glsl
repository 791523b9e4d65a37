// A model whose corners were darkened beforehand: `_AmbientOcclusion` says how open each place is, `_UVOffset` where the
// model lies in there, scale and then offset.
#define HAS_LEAVES
#ifdef FRAGMENT
uniform sampler2D _AmbientOcclusion;
uniform vec4 _UVOffset;

vec4 Surface() {
    vec4 seen = Look();
    float open = texture(_AmbientOcclusion, uv * _UVOffset.xy + _UVOffset.zw).r;
    return vec4(Lit(seen.rgb) * open, seen.a);
}
#endif
