// A crop that moves without bones: its motion was baked into `motion`, three pixels a bone and frame, which are
// the rows of the bone's matrix, squeezed from -2..2 into 0..1. `_FrameProperty` says the frame, the last frame, the
// clip's first pixel and the pixels of a frame.
#define POSED
#ifdef VERTEX
uniform highp sampler2D motion;
uniform vec4 _FrameProperty;

vec4 Row(int pixel) {
    int width = textureSize(motion, 0).x;
    return (texelFetch(motion, ivec2(pixel % width, pixel / width), 0) - 0.5) * 4.0;
}

mat4 PoseIn(float frame) {
    int first = int(_FrameProperty.z) + int(frame) * int(_FrameProperty.w) + int(inBones.x) * 3;
    return transpose(mat4(Row(first), Row(first + 1), Row(first + 2), vec4(0, 0, 0, 1)));
}

mat4 Pose() {
    float before = floor(_FrameProperty.x);
    mat4 pose = PoseIn(before);
    return pose + (PoseIn(min(before + 1.0, _FrameProperty.y)) - pose) * (_FrameProperty.x - before);
}
#else
vec4 Surface() {
    vec4 seen = Look();
    return vec4(Lit(seen.rgb), seen.a);
}
#endif
