// Clears a texture.
vec4 Look() {
    return vec4(0);
}
