// Water so still that one sees what stands on its head in it. The flatter one looks, the more it shines.
#ifdef FRAGMENT
vec4 Surface() {
    vec3 view = normalize(eye.xyz - world);
    float flat_ = 1.0 - clamp(view.y, 0.0, 1.0);
    return vec4(Lit(tint.rgb), 0.22 + 0.3 * flat_ * flat_);
}
#endif
