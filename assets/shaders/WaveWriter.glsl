// What stirs the water, for the waves alone.
#ifdef FRAGMENT
vec4 Surface() {
    return vec4(1);
}
#endif
