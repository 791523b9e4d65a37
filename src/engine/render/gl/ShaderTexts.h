#pragma once

/// The texts that every surface shader is put together from: head, the surface's own text, and tail, once
/// with VERTEX and once with FRAGMENT defined.
///
/// The own text has `vec4 Surface()` for the fragment stage: light and alpha of a point. It may use `world`,
/// `normal`, `uv`, `tint`, `Look()` (the usual colour) and `Lit(color)`, and any uniform of its own. With
/// MOVES defined it also has `vec3 Move(vec3 world)` for the vertex stage.
namespace ShaderTexts {

inline constexpr char head[] = R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2DShadow;

layout(std140) uniform Frame {
    mat4 toPicture;
    mat4 toShadow;
    mat4 toWorld;
    vec4 eye;
    vec4 toSun;
    vec4 sunLight;
    vec4 skyLight;
    vec4 sideLight;
    vec4 groundLight;
    vec4 fog;
    vec4 range;
};
#define seconds range.z
)";

inline constexpr char vertexHead[] = R"(
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inTint;
layout(location = 4) in vec4 inBones;
layout(location = 5) in vec4 inWeights;
out vec3 world;
out vec3 normal;
out vec2 uv;
out vec4 tint;
)";

inline constexpr char vertexTail[] = R"(
uniform mat4 matrix;
#ifdef BENT
uniform highp sampler2D boneMatrices;
uniform int firstBone;

mat4 Bone(float index) {
    int bone = firstBone + int(index);
    ivec2 at = ivec2(bone % 256 * 4, bone / 256);
    return mat4(texelFetch(boneMatrices, at, 0), texelFetch(boneMatrices, at + ivec2(1, 0), 0),
                texelFetch(boneMatrices, at + ivec2(2, 0), 0), texelFetch(boneMatrices, at + ivec2(3, 0), 0));
}
#endif

void main() {
    uv = inUv;
    tint = inTint;
#ifdef WHOLE_PICTURE
    gl_Position = vec4(inPosition.xy, 1, 1);
    vec4 far = toWorld * gl_Position;
    world = far.xyz / far.w;
    normal = inNormal;
#else
#ifdef BENT
    mat4 place = Bone(inBones.x) * inWeights.x + Bone(inBones.y) * inWeights.y +
                 Bone(inBones.z) * inWeights.z + Bone(inBones.w) * inWeights.w;
#else
    mat4 place = matrix;
#endif
    world = (place * vec4(inPosition, 1)).xyz;
    // Stays upright on the surface when the scale is uneven.
    normal = mat3(cross(place[1].xyz, place[2].xyz), cross(place[2].xyz, place[0].xyz),
                  cross(place[0].xyz, place[1].xyz)) * inNormal;
#ifdef MOVES
    world = Move(world);
#endif
    gl_Position = toPicture * vec4(world, 1);
#endif
}
)";

inline constexpr char fragmentHead[] = R"(
in vec3 world;
in vec3 normal;
in vec2 uv;
in vec4 tint;
out vec4 result;
uniform vec4 color;
uniform sampler2D picture;
uniform sampler2DShadow shadowMap;

// The material's colour and picture with the vertex's own colour, as seen on the screen.
vec4 Look() {
#ifdef PICTURED
    return tint * color * texture(picture, uv);
#else
    return tint * color;
#endif
}

float InSun(vec3 upright) {
    if (toSun.w <= 0.0) return 1.0;
    vec3 at = (toShadow * vec4(world + upright * 0.03, 1)).xyz;
    vec2 edge = abs(at.xy * 2.0 - 1.0);
    float inside = 1.0 - smoothstep(0.85, 1.0, max(edge.x, edge.y));
    if (inside <= 0.0) return 1.0;
    float lit;
    if (sunLight.w > 0.0) {
        vec2 texel = sunLight.w / vec2(textureSize(shadowMap, 0));
        lit = 0.0;
        for (float x = -1.0; x <= 1.0; ++x)
            for (float y = -1.0; y <= 1.0; ++y) lit += texture(shadowMap, at + vec3(vec2(x, y) * texel, 0));
        lit /= 9.0;
    } else {
        lit = texture(shadowMap, at);
    }
    return 1.0 - (1.0 - lit) * toSun.w * inside;
}

// A colour as seen on the screen, turned to light and lit by the sun and its surroundings.
vec3 Lit(vec3 seen) {
    vec3 upright = normalize(normal);
    if (!gl_FrontFacing) upright = -upright;
    vec3 around = mix(sideLight.rgb, upright.y > 0.0 ? skyLight.rgb : groundLight.rgb, abs(upright.y));
    float facing = max(dot(upright, toSun.xyz), 0.0);
    if (facing > 0.0) facing *= InSun(upright);
    return seen * seen * (around + sunLight.rgb * facing);
}
)";

inline constexpr char fragmentTail[] = R"(
void main() {
#ifdef SHADOW
#ifdef CUTOUT
    if (Look().a < 0.5) discard;
#endif
    result = vec4(1);
#else
#ifdef DISSOLVES
    // Points go one after the other, in no order that the eye could see.
    float order = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    if (distance(world, eye.xyz) < range.w * (1.0 + order) * 0.5) discard;
#endif
    result = Surface();
    result.rgb = sqrt(max(result.rgb, 0.0));
#ifndef FOGLESS
    float far = clamp((distance(world, eye.xyz) - range.x) * range.y, 0.0, 1.0);
    result.rgb = mix(result.rgb, fog.rgb, far * fog.w);
#endif
#endif
}
)";

struct Surface {
    const char* name;
    const char* text;
};

inline constexpr Surface surfaces[] = {
    {"Lit", R"(
#ifdef FRAGMENT
vec4 Surface() {
    vec4 seen = Look();
    return vec4(Lit(seen.rgb), seen.a);
}
#endif
)"},
    {"Cutout", R"(
#define CUTOUT
#ifdef FRAGMENT
vec4 Surface() {
    vec4 seen = Look();
    if (seen.a < 0.5) discard;
    return vec4(Lit(seen.rgb), 1);
}
#endif
)"},
    {"Unlit", R"(
#ifdef FRAGMENT
vec4 Surface() {
    vec4 seen = Look();
    return vec4(seen.rgb * seen.rgb, seen.a);
}
#endif
)"},
    {"Sky", R"(
#define WHOLE_PICTURE
#define FOGLESS
#ifdef FRAGMENT
uniform vec4 top;
uniform vec4 horizon;
uniform vec4 bottom;
vec4 Surface() {
    vec3 view = normalize(world - eye.xyz);
    vec3 seen = view.y > 0.0 ? mix(horizon.rgb, top.rgb, 1.0 - pow(1.0 - view.y, 3.0))
                             : mix(horizon.rgb, bottom.rgb, min(-view.y * 4.0, 1.0));
    float glow = pow(max(dot(view, toSun.xyz), 0.0), 12.0);
    return vec4(seen * seen + sunLight.rgb * glow * 0.12, 1);
}
#endif
)"},
};

}  // namespace ShaderTexts
