/*
 * Holds the GLSL texts of surfaces and looks, which the C++ side joins into whole shaders. The
 * order matters: `head` with its #version, the words of the variant, `shadows`, the stage's head,
 * the surface's own text, and the tail, whose #ifdefs see what the own text defined. Colours come
 * in two forms, as seen on the screen and as light, which is the square of that: `Lit` squares,
 * `Surface` returns light, and `Finished` takes the root. If a surface is finished at its corners,
 * the vertex stage holds both heads and runs `Surface`, and the fragments only pass on `finished`.
 */
#pragma once

/// The texts that every surface shader is put together from: head, the surface's own text, and tail, once
/// with VERTEX and once with FRAGMENT defined.
///
/// The own text has `vec4 Surface()` for the fragment stage: light and alpha of a point. It may use `world`,
/// `normal`, `uv`, `tint`, `Look()` (the usual colour) and `Lit(color)`, and any uniform of its own. With
/// MOVES defined it also has `vec3 Move(vec3 world)` for the vertex stage, with POSED `mat4 Pose()`: where
/// the vertex's part is within the model. With LIT_AT_CORNERS its light and shadows are reckoned for the
/// corners alone, which is much cheaper and suits what is small. With HAS_LEAVES corners whose colour has the
/// alpha f0 change with the seasons and sway, and those with f4 only sway. With EVEN its `Surface` runs for
/// the corners alone wherever nothing but colours is seen on it, and is compiled for both stages.
namespace ShaderTexts {

// The members of `Frame` must match `ShaderFrame` one by one. The default precision for
// sampler2DShadow is spelled out because GLSL ES has none. `AroundLight` and `SunLight` expect a
// vector of length 1: with y = -0.5 the surroundings are half `sideLight`, half `groundLight`.
// `Lamps` gives 0 by day once toSun.y reaches 0.4, and at least 0.8 from 0.29 downwards.
// `ShadowPlace` turns -1..1 into the 0..1 of a texture and doesn't divide by w, so `toShadow` has
// to be a projection without perspective.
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
uniform vec4 _Global_S_StatusBlendFactors;

// What lights a side that faces so: its surroundings, and the sun where nothing keeps it off.
vec3 AroundLight(vec3 upright) {
    return mix(sideLight.rgb, upright.y > 0.0 ? skyLight.rgb : groundLight.rgb, abs(upright.y));
}
vec3 SunLight(vec3 upright) {
    return sunLight.rgb * max(dot(upright, toSun.xyz), 0.0);
}
// 0 by day, 1 when lamps are lit.
float Darkness() {
    return skyLight.w;
}
const vec3 lampColor = vec3(1.0, 0.66, 0.26);
// How brightly lamps shine. They are lit while the sun is low, too.
float Lamps() {
    return max(Darkness(), 0.8 - 0.8 * smoothstep(0.29, 0.4, toSun.y));
}
// The moon's blue light makes blue water glow: at night it is deep.
vec3 DeepAtNight(vec3 light, float water) {
    return light * mix(vec3(1), vec3(0.75, 0.6, 0.42), Darkness() * water);
}
// A little before the side, or it would lie in its own shadow.
vec3 ShadowPlace(vec3 point, vec3 upright) {
    return (toShadow * vec4(point + upright * 0.03, 1)).xyz * 0.5 + 0.5;
}
)";

/// For the stage that lights the surface.
inline constexpr char shadows[] = R"(
#if defined(FRAGMENT) && defined(LIT_AT_CORNERS)
#undef SHADED
#endif
#if defined(SHADED) && (defined(FRAGMENT) || defined(LIT_AT_CORNERS))
uniform sampler2DShadow shadowMap;

// How much of the sun reaches a place in the shadow map.
float InSun(vec3 at) {
    vec2 edge = abs(at.xy * 2.0 - 1.0);
    float inside = 1.0 - smoothstep(0.85, 1.0, max(edge.x, edge.y));
#if defined(SOFT) && defined(FRAGMENT)
    // The middle of nine looks side by side, in four: each falls between the texels that it weighs.
    vec2 size = vec2(textureSize(shadowMap, 0));
    vec2 part = fract(at.xy * size - 0.5), corner = at.xy * size - part;
    vec2 low = 2.0 - part, high = 1.0 + part;
    vec2 from = (corner - 1.0 + 1.0 / low) / size, to = (corner + 1.0 + part / high) / size;
    float lit = low.y * (low.x * texture(shadowMap, vec3(from, at.z)) +
                         high.x * texture(shadowMap, vec3(to.x, from.y, at.z))) +
                high.y * (low.x * texture(shadowMap, vec3(from.x, to.y, at.z)) +
                          high.x * texture(shadowMap, vec3(to, at.z)));
    lit /= 9.0;
#else
    float lit = texture(shadowMap, at);
#endif
    return 1.0 - (1.0 - lit) * toSun.w * inside;
}
#endif
)";

// The locations follow the order of `VertexInput`, so a new input has to be added in both places.
// Whatever is PASSED needs an `in` of the same name, type and condition in `fragmentHead`, or the
// stages don't link. With AT_CORNERS the word is empty: the names become plain globals of the
// vertex stage, which `Surface` reads there, and `finished` alone goes on. `sun` and `inMap` are
// left out with LIT_AT_CORNERS; the fragment stage agrees, as `shadows` has undefined SHADED there
// before its head is read.
inline constexpr char vertexHead[] = R"(
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec2 inUv;
layout(location = 3) in vec4 inTint;
layout(location = 4) in vec4 inBones;
layout(location = 5) in vec4 inWeights;
#ifdef AT_CORNERS
#define PASSED
out vec4 finished;
#else
#define PASSED out
#endif
PASSED vec3 world;
PASSED vec3 normal;
PASSED vec2 uv;
PASSED vec4 tint;
#ifdef WINTER
PASSED vec4 snow;  // its colour, and how much of the side it covers
#endif
#ifdef RAIN
PASSED vec3 wet;  // how light the side stays, and how much of the sky it and its ripples mirror
#endif
#ifndef TWO_SIDED
PASSED vec3 around;
#if defined(SHADED) && !defined(LIT_AT_CORNERS)
PASSED vec3 sun;
PASSED vec3 inMap;
#endif
#endif
)";

// A row of `matrices` holds 256 matrices of four texels: number 260 starts at texel 16 of row 1.
// JOINTED wins over BENT, and BENT over COPIED. A copy keeps its colour in the matrix's last row,
// which must be set back to 0, 0, 0, 1 before a point is multiplied. That colour reaches `tint`
// before the leaf marks are tested, so a copy with alpha 0.5 hides them. Cross products keep
// normals upright: scaled by (2, 1, 1), (1, 1, 0) becomes (1, 2, 0), hence the normalizing later.
// `Finished` comes last because it reads all that was set before.
inline constexpr char vertexTail[] = R"(
uniform mat4 matrix;
// The world rises or sinks with the distance from a point.
uniform vec4 _CurveOrigin;
uniform float _CurvatureScale;
uniform float _XCurvature;
uniform float _ZCurvature;
#if defined(BENT) || defined(JOINTED) || defined(COPIED)
uniform highp sampler2D matrices;
uniform int firstMatrix;

mat4 MatrixAt(int index) {
    int number = firstMatrix + index;
    ivec2 at = ivec2(number % 256 * 4, number / 256);
    return mat4(texelFetch(matrices, at, 0), texelFetch(matrices, at + ivec2(1, 0), 0),
                texelFetch(matrices, at + ivec2(2, 0), 0), texelFetch(matrices, at + ivec2(3, 0), 0));
}
#endif

#ifdef WINTER
uniform vec4 _Global_S_SnowFactors;
uniform sampler2D _Global_S_Snow_D;
uniform sampler2D _Global_S_Snow_M;

// Snow lies where a side faces up.
vec4 SnowOn(float up) {
    vec2 at = world.xz * _Global_S_SnowFactors.z;
    float steepest = mix(1.3, 1.0 - _Global_S_SnowFactors.x, _Global_S_StatusBlendFactors.z);
    float lies = up - steepest + textureLod(_Global_S_Snow_M, at, 0.0).r * 0.3 - 0.15;
    return vec4(textureLod(_Global_S_Snow_D, at, 0.0).rgb, clamp(lies / _Global_S_SnowFactors.y, 0.0, 1.0));
}
#endif

#ifdef RAIN
#ifndef AT_CORNERS
uniform vec4 _Global_S_RippleFactors;
#endif
uniform vec4 _Global_S_ReflectColor;

vec3 WetnessOf(float up) {
    float level = clamp(up * 4.0 - 3.0, 0.0, 1.0);
    float mirrors = level * _Global_S_RippleFactors.y * _Global_S_ReflectColor.g;
    return vec3(1.0 - _Global_S_RippleFactors.x * (0.4 + 0.6 * level), mirrors,
                0.5 * mirrors * clamp(2.0 - distance(world, eye.xyz) * 0.05, 0.0, 1.0));
}
#endif

#ifdef HAS_LEAVES
// Gold or red in fall, all of a tree alike. In winter they are white with frost.
vec3 Seasoned(vec3 leaf, vec2 tree) {
    const vec3 gold = vec3(1.12, 0.84, 0.30), red = vec3(1.06, 0.50, 0.25), frost = vec3(1.04, 1.0, 1.0);
    float kind = fract(sin(dot(tree, vec2(12.9898, 78.233))) * 43758.5453);
    float light = 0.45 + 0.75 * dot(leaf, vec3(0.299, 0.587, 0.114));
    vec3 later = mix(mix(gold, red, kind), frost, _Global_S_StatusBlendFactors.z) * light;
    return mix(leaf, later, _Global_S_StatusBlendFactors.y);
}
// How far crowns lean in the gusts that run over the land, for each unit of height.
vec2 Breeze(vec2 tree) {
    float gust = sin(seconds * 1.1 - tree.x * 0.22 - tree.y * 0.13);
    return vec2(0.032, 0.014) * (gust + 0.35 * sin(seconds * 2.9 + tree.x * 1.9 + tree.y * 2.3));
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
#ifdef JOINTED
    mat4 place = MatrixAt(int(inBones.x));
#elif defined(BENT) && defined(TWO_BONES)
    mat4 place = MatrixAt(int(inBones.x)) * (1.0 - inWeights.y) + MatrixAt(int(inBones.y)) * inWeights.y;
#elif defined(BENT)
    mat4 place = MatrixAt(int(inBones.x)) * inWeights.x + MatrixAt(int(inBones.y)) * inWeights.y +
                 MatrixAt(int(inBones.z)) * inWeights.z + MatrixAt(int(inBones.w)) * inWeights.w;
#elif defined(COPIED)
    mat4 place = MatrixAt(gl_InstanceID);
    tint *= vec4(place[0].w, place[1].w, place[2].w, place[3].w);  // the copy's own colour
    place[0].w = place[1].w = place[2].w = 0.0;
    place[3].w = 1.0;
#else
    mat4 place = matrix;
#endif
#ifdef POSED
    place *= Pose();
#endif
    world = (place * vec4(inPosition, 1)).xyz;
#ifdef HAS_LEAVES
    bool isLeaf = abs(tint.a - 0.941) < 0.001, isFruit = abs(tint.a - 0.957) < 0.001;
    if (isLeaf || isFruit) {
        tint = vec4(isLeaf ? Seasoned(tint.rgb, place[3].xz) : tint.rgb, 1);
        world.xz += Breeze(place[3].xz) * max(world.y - place[3].y, 0.0);
    }
#endif
    // Stays upright on the surface when the scale is uneven.
    normal = mat3(cross(place[1].xyz, place[2].xyz), cross(place[2].xyz, place[0].xyz),
                  cross(place[0].xyz, place[1].xyz)) * inNormal;
#ifdef MOVES
    world = Move(world);
#endif
    vec2 away = world.xz - _CurveOrigin.xz;
    world.y += _CurvatureScale * 0.00001 * dot(away * away, vec2(_XCurvature, _ZCurvature));
    gl_Position = toPicture * vec4(world, 1);
#endif
#ifdef WINTER
    snow = SnowOn(normalize(normal).y);
#endif
#ifdef RAIN
    wet = WetnessOf(normalize(normal).y);
#endif
#ifndef TWO_SIDED
    vec3 upright = normalize(normal);
    around = AroundLight(upright);
#if defined(SHADED) && defined(LIT_AT_CORNERS)
    around += SunLight(upright) * InSun(ShadowPlace(world, upright));
#elif defined(SHADED)
    sun = SunLight(upright);
    inMap = ShadowPlace(world, upright);
#else
    around += SunLight(upright);
#endif
#endif
#ifdef AT_CORNERS
    finished = Finished();
#endif
}
)";

// `Surface` is declared ahead so that `Finished` can call it before the own text follows. In `Lit`
// snow is laid on the colour as seen, before squaring, and rain works on the light after it. A
// surface may set `melts` before it calls `Lit`. `Wet` mirrors least straight down, where `low` is
// 0, and most at eye level, where it is 1. `Dazzling` brings the brightest part to exactly 1: (2,
// 1, 0) has `over` 1 and becomes (1, 0.6, 0.2). Fog is mixed in after the root, since its colour
// is given as seen.
inline constexpr char fragmentHead[] = R"(
#ifndef AT_CORNERS
in vec3 world;
in vec3 normal;
in vec2 uv;
in vec4 tint;
#ifdef WINTER
in vec4 snow;
#endif
#ifdef RAIN
in vec3 wet;
#endif
#ifndef TWO_SIDED
in vec3 around;
#ifdef SHADED
in vec3 sun;
in vec3 inMap;
#endif
#endif
out vec4 result;
#endif
uniform vec4 color;
uniform sampler2D picture;

// The material's colour and picture with the vertex's own colour, as seen on the screen.
vec4 Look() {
#ifdef PICTURED
    return tint * color * texture(picture, uv);
#else
    return tint * color;
#endif
}

#ifdef SHINES
uniform sampler2D reflectionMap;
uniform float shine;

// The light that a mirror would throw from here: the map is a picture all around, +z in its middle.
vec3 Reflected(vec3 upright) {
    vec3 way = reflect(normalize(world - eye.xyz), upright);
    vec2 at = vec2(atan(way.x, way.z) / 6.2831853 + 0.5, acos(clamp(way.y, -1.0, 1.0)) / 3.1415927);
    vec3 seen = textureLod(reflectionMap, at, 0.0).rgb;
    return seen * seen;
}
#endif

#ifdef WINTER
float melts = 0.0;  // the share of the snow that a surface doesn't keep

// It covers the edges of what lies flat on the ground. Less lies on trodden earth, which is more yellow than twigs.
vec3 Snowed(vec3 seen) {
    float lies = max(snow.a, _Global_S_StatusBlendFactors.z * step(world.y, 0.035));
    float earth = clamp((seen.g - seen.b) / max(seen.r, 0.01) * 25.0 - 2.75, 0.0, 1.0);
    float trodden = clamp((seen.r - seen.g) * 12.0 - 0.3, 0.0, 0.5) * earth * step(world.y, 0.3);
    return mix(seen, snow.rgb, lies * (1.0 - trodden) * (1.0 - melts));
}
#endif

#ifdef RAIN
uniform vec4 _Global_S_RippleFactors;
uniform sampler2D _Global_S_RippleTex;

// Wet things are darker and mirror the sky, the more so the flatter one looks at them. Each drop's ring grows.
vec3 Wet(vec3 light) {
    float low = 1.0 + (world.y - eye.y) / distance(world, eye.xyz);
    float mirrors = wet.y * (low * low * low + 0.05);
#if defined(RINGS) && !defined(LIT_AT_CORNERS)
    vec4 drop = textureLod(_Global_S_RippleTex, world.xz * _Global_S_RippleFactors.z, 0.0);
    float ring = max(1.0 - abs(drop.a - 1.0 + fract(seconds * 1.4 + drop.r)) * 9.0, 0.0);
    mirrors += wet.z * ring * drop.a;
#endif
    return light * wet.x + skyLight.rgb * mirrors;
}
#endif

// What is brighter than the screen keeps its hue and turns a little white: cut off, a wall in the evening sun would be
// yellow.
vec3 Dazzling(vec3 light) {
    float over = max(max(light.r, max(light.g, light.b)) - 1.0, 0.0);
    return (light + 0.5 * over) / (1.0 + 1.5 * over);
}

// A colour as seen on the screen, turned to light and lit by the sun and its surroundings. `shine` is the share
// that is mirrored.
vec3 Lit(vec3 seen) {
#ifdef WINTER
    seen = Snowed(seen);
#endif
    vec3 light = seen * seen;
#ifdef TWO_SIDED
    vec3 upright = normalize(gl_FrontFacing ? normal : -normal);
    vec3 sun = SunLight(upright);
#ifdef SHADED
    sun *= InSun(ShadowPlace(world, upright));
#endif
    light *= AroundLight(upright) + sun;
#elif defined(SHADED)
    light *= around + sun * InSun(inMap);
#else
    light *= around;
#endif
#ifdef SHINES
    light = mix(light, Reflected(normalize(gl_FrontFacing ? normal : -normal)), shine);
#endif
#ifdef RAIN
    light = Wet(light);
#endif
    return Dazzling(light);
}

vec4 Surface();

// As seen on the screen, through the fog.
vec4 Finished() {
    vec4 seen = Surface();
    seen.rgb = sqrt(max(seen.rgb, 0.0));
#ifdef FOGGY
    float far = clamp((distance(world, eye.xyz) - range.x) * range.y, 0.0, 1.0);
    seen.rgb = mix(seen.rgb, fog.rgb, far * fog.w);
#endif
    return seen;
}
)";

// For the shadow map `Surface` isn't run, as only the depth of what is drawn matters there. CUTOUT
// still has to test the alpha, or leaves and fences would throw the shadow of their whole sheet.
// It is the own text that defines the word, so this tail must follow it. `gone` is held against a
// number from 0 up to 1 that depends on the pixel's place alone: 0 discards nothing, 1 everything,
// and the pixel in the corner, at (0.5, 0.5), goes when `gone` passes about 0.932. `Surface` is
// spared for pixels already discarded.
inline constexpr char fragmentTail[] = R"(
#ifdef DISSOLVES
uniform float gone;
#endif

void main() {
#ifdef SHADOW
#ifdef CUTOUT
    if (Look().a < 0.5) discard;
#endif
    result = vec4(1);
#else
#ifdef DISSOLVES
    // Points go one after the other, in no order that the eye could see.
    if (fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) < gone) discard;
#endif
    result = Finished();
#endif
}
)";

/// All that is left to the fragments of what was finished at the corners.
inline constexpr char finishedFragment[] = R"(#version 300 es
precision mediump float;
in vec4 finished;
out vec4 result;
void main() {
    result = finished;
}
)";

// One named text, for a surface or for a look. A look defines `Look()` itself, so it can't be
// joined with `fragmentHead`, which has one already. Some numbers of the looks belong together:
// the 0.04 in "Edges" and "Smooth" must stay equal, or pixels are left out that "Smooth" would
// change. The weights of "Blur" add up to 0.9998, counting all but the middle twice, so the
// brightness stays. "Bright" eases in around its threshold: with threshold 1 and knee 0.5, light
// of 1 gives 0.125 and light of 0.5 or less gives nothing.
struct Surface {
    // Compared as a whole and with its case when a surface is looked up, and the first match wins,
    // so a second entry with the same name would go unread. "Lit" has to stay in `surfaces`: it
    // takes the place of any shader that can't be made, and without it `Shader::Find` throws.
    const char* name;
    // Must not be null, since it is turned into a std::string. For surfaces it is more than GLSL:
    // the C++ side searches it for `NIGHT`, `Lit(`, `STAYS_DRY`, `LIT_AT_CORNERS` and `#define
    // EVEN` to choose the variant and the way of joining. These must be spelled just so, with one
    // space after #define, and they count even within a comment. Words that the vertex stage
    // needs, such as HAS_LEAVES or WHOLE_PICTURE, have to stand outside `#ifdef FRAGMENT`.
    const char* text;
};

// "Unlit", "Standing" and "Sky" square their colours although nothing lights them, because
// `Finished` takes the root of whatever `Surface` returns. In "Standing" an `effect` of 2 takes
// the picture's red as the alpha of plain white, and 1 turns the colours to a warm grey. In "Sky"
// a star's middle lies between 0.15 and 0.85 of its cell and its radius is at most 0.14, so it is
// never cut at the cell's border; larger stars would be. The moon is a disc around `toSun`, from
// which a second, slightly shifted disc is taken to leave a crescent.
inline constexpr Surface surfaces[] = {
    {"Lit", R"(
#define HAS_LEAVES
#define EVEN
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
    // What an interface in the world shows.
    {"Standing", R"(
#ifdef FRAGMENT
uniform float effect;
vec4 Surface() {
    vec4 seen = texture(picture, uv);
    if (effect == 2.0) seen = vec4(1, 1, 1, seen.r);
    seen *= tint;
    if (effect == 1.0) seen.rgb = dot(seen.rgb, vec3(0.299, 0.587, 0.114)) * vec3(1.0, 0.95, 0.86);
    return vec4(seen.rgb * seen.rgb, seen.a);
}
#endif
)"},
    {"Sky", R"(
#define WHOLE_PICTURE
#ifdef FRAGMENT
uniform vec4 top;
uniform vec4 horizon;
uniform vec4 bottom;
#ifdef NIGHT
uniform float stars;

// Each cell of a grid over the sky has one star; most are too faint to be seen.
float Star(vec3 view) {
    vec2 at = view.xz / (view.y + 0.4) * 42.0;
    vec2 cell = floor(at);
    vec3 chance = fract(vec3(cell.xyx) * vec3(0.1031, 0.1030, 0.0973));
    chance += dot(chance, chance.yzx + 33.33);
    chance = fract((chance.xxy + chance.yzz) * chance.zyx);
    float bright = chance.z * chance.z * chance.z * chance.z;
    float away = distance(at - cell, chance.xy * 0.7 + 0.15);
    float twinkles = 0.75 + 0.25 * sin(seconds * (1.0 + chance.x * 3.0) + chance.y * 40.0);
    return bright * twinkles * clamp(1.0 - away / (0.05 + bright * 0.09), 0.0, 1.0);
}
#endif
vec4 Surface() {
    vec3 view = normalize(world - eye.xyz);
    float down = 1.0 - view.y;
    vec3 seen = view.y > 0.0 ? mix(top.rgb, horizon.rgb, down * down * down)
                             : mix(horizon.rgb, bottom.rgb, min(-view.y * 4.0, 1.0));
    float glow = max(dot(view, toSun.xyz), 0.0);
    glow *= glow * glow;
    glow *= glow;  // to the twelfth, for which `pow` would take longer than all the rest
    glow *= glow;
    vec3 light = seen * seen + sunLight.rgb * glow * 0.12;
#ifdef NIGHT
    float moon = smoothstep(0.9992, 0.9995, dot(view, toSun.xyz));
    float dark = smoothstep(0.9990, 0.9996, dot(view, normalize(toSun.xyz + vec3(0.028, 0.012, 0.0))));
    light += stars * (vec3(1.0, 0.95, 0.82) * moon * (1.0 - dark) + Star(view) * clamp(view.y * 6.0, 0.0, 1.0));
#endif
    return vec4(light, 1);
}
#endif
)"},
};

/// Ways to paint a picture (`ui/Graphic.h`): smoother edges, the steps of bloom, and with the last one colour
/// grading.
inline constexpr Surface looks[] = {
    // Leaves out all but edges: what "Smooth" finds to be none.
    {"Edges", R"(
float At(ivec2 place) {
    return dot(texelFetch(painted, place, 0).rgb, vec3(0.3, 0.6, 0.1));
}
vec4 Look() {
    ivec2 at = ivec2(uv * vec2(textureSize(painted, 0))), next = ivec2(1, 0);
    float here = At(at), up = At(at - next.yx), down = At(at + next.yx);
    float left = At(at - next), right = At(at + next);
    float range = max(here, max(max(up, down), max(left, right))) -
                  min(here, min(min(up, down), min(left, right)));
    if (range <= 0.04) discard;
    return vec4(0);
}
)"},
    // Edges without their steps, as if they had been drawn with several samples a pixel.
    {"Smooth", R"(
// As light as the eye finds it.
float Light(vec4 seen) {
    return dot(seen.rgb, vec3(0.3, 0.6, 0.1));
}
float At(ivec2 place) {
    return Light(texelFetch(painted, place, 0));
}
float At(vec2 place) {
    return Light(textureLod(painted, place, 0.0));
}
vec4 Look() {
    vec2 size = vec2(textureSize(painted, 0));
    ivec2 at = ivec2(uv * size), next = ivec2(1, 0);
    float here = At(at), up = At(at - next.yx), down = At(at + next.yx);
    float left = At(at - next), right = At(at + next);
    float range = max(here, max(max(up, down), max(left, right))) -
                  min(here, min(min(up, down), min(left, right)));
    bool isEdge = range > 0.04;  // else it only lies beside one: drivers reckon several pixels at once

    // Which way the edge goes, and on which side of the pixel.
    bool isLevel = abs(up + down - 2.0 * here) >= abs(left + right - 2.0 * here);
    float before = isLevel ? up : left, after = isLevel ? down : right;
    bool isBefore = abs(before - here) >= abs(after - here);
    float other = isBefore ? before : after;
    vec2 way = (isLevel ? vec2(1, 0) : vec2(0, 1)) / size;
    vec2 side = (isLevel ? vec2(0, 1) : vec2(1, 0)) / size * (isBefore ? -1.0 : 1.0);

    // How far it goes both ways, on the line between the pixels, before it moves on to the next row.
    float between = (here + other) * 0.5, least = abs(other - here) * 0.25;
    vec2 border = uv + side * 0.5, far = vec2(0), ends = vec2(0), goes = vec2(isEdge);
    int farthest = min(textureSize(painted, 0).x, 16);  // with a constant, drivers would take every step
    for (int i = 0; i < farthest; ++i) {
        far += goes;
        ends = vec2(At(border - way * far.x), At(border + way * far.y)) - between;
        goes *= step(abs(ends), vec2(least));
        if (goes == vec2(0)) break;
    }

    // The nearer it ends, the more of the other side the pixel shows. So does what is thinner than a pixel.
    bool isCut = ((far.x < far.y ? ends.x : ends.y) < 0.0) != (here < between);
    float part = isCut ? 0.5 - min(far.x, far.y) / (far.x + far.y) : 0.0;
    float thin = abs((up + down + left + right) * 0.25 - here) / max(range, 0.04);
    return Seen(uv + side * (isEdge ? max(part, thin * thin * 0.6) : 0.0));
}
)"},
    {"Bright", R"(
uniform float threshold;
uniform float knee;
vec4 Look() {
    vec3 seen = Seen(uv).rgb;
    vec3 light = seen * seen;
    float most = max(max(light.r, light.g), light.b);
    float soft = clamp(most - threshold + knee, 0.0, 2.0 * knee);
    soft = soft * soft / (4.0 * knee + 0.0001);
    return vec4(light * max(soft, most - threshold) / max(most, 0.0001), 1);
}
)"},
    {"Blur", R"(
uniform vec4 stride;
vec4 Look() {
    vec4 sum = Seen(uv) * 0.227;
    for (int i = 1; i <= 4; ++i) {
        float part = i == 1 ? 0.1945 : i == 2 ? 0.1216 : i == 3 ? 0.0541 : 0.0162;
        vec2 away = stride.xy * float(i);
        sum += (Seen(uv + away) + Seen(uv - away)) * part;
    }
    return sum;
}
)"},
    {"Finish", R"(
uniform sampler2D glow;
uniform float glowing;
uniform float brightest;
uniform vec4 red;  // of what light the result is made
uniform vec4 green;
uniform vec4 blue;
uniform float contrast;
vec4 Look() {
    vec3 seen = Seen(uv).rgb;
    vec3 light = min(seen * seen + textureLod(glow, uv, 0.0).rgb * glowing, brightest);
    light = vec3(dot(light, red.rgb), dot(light, green.rgb), dot(light, blue.rgb));
    return vec4((sqrt(max(light, 0.0)) - 0.5) * contrast + 0.5, 1);
}
)"},
};

}  // namespace ShaderTexts
