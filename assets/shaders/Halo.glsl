// The light of a lamp on the ground, the more of it the lighter its colour.
#define EVEN
#define MOVES
#ifdef VERTEX
// By day there is none: what has no size isn't drawn.
vec3 Move(vec3 world) {
    return Lamps() > 0.0 ? world : vec3(0);
}
#endif
#ifdef FRAGMENT
vec4 Surface() {
    return vec4(lampColor, tint.r * Lamps());
}
#endif
