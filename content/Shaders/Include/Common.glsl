// Shared by all shaders. A shader is one file that is compiled twice, once with VERTEX and once with FRAGMENT defined;
// a "varying" passes from the first to the second. These lines are read before the compiler sees the text:
//
//   #pragma pass NAME [cull=back|front|off] [blend=off|alpha|premultiplied|add|multiply] [depth=write|test|off] [offset=N] [clip]
//       Passes are numbered in their order and define PASS_NAME. Renderers are drawn with Forward, Shadow and Mirror.
//   #pragma queue Opaque|Cutout|Transparent|Overlay|NUMBER
//   #pragma keywords A B      each is defined while the material or the frame has it switched on
//   #include "Include/X.glsl" works once for each file, so keep it outside any #ifdef
//
// A uniform that is not set keeps the value written in the shader; a texture that is not set is white. Colours are linear.

#define PI 3.14159265

// Natural metres per game metre: for patterns based on the size of real ships, waves and stones.
#define NATURE 7.0

uniform mat4 _World;
uniform mat4 _ViewProjection;
uniform vec3 _CameraPosition, _CameraRight, _CameraUp, _CameraForward;
// width and height of the camera's picture in pixels, and their reciprocals
uniform vec4 _ScreenSize;
// near plane, far plane, radians that one pixel covers
uniform vec3 _Lens;
// game seconds
uniform float _Time;

#ifdef VERTEX
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec4 aTangent;
layout(location = 3) in vec4 aColor;
layout(location = 4) in vec2 aUv0;
layout(location = 5) in vec4 aUv1;

// Correct for any scale, uniform or not.
vec3 worldNormal(vec3 n) {
    mat3 m = mat3(_World);
    return normalize(m * (n / vec3(dot(m[0], m[0]), dot(m[1], m[1]), dot(m[2], m[2]))));
}
#else
layout(location = 0) out vec4 oColor;
#endif

float sat(float x) { return clamp(x, 0.0, 1.0); }

// Not pow(x, 2.0), whose result for negative x differs between cards.
float sq(float x) { return x * x; }

// A smooth step whose edges can be in either order; the built-in one is undefined if the first is larger.
float ramp(float from, float to, float x) {
    float t = sat((x - from) / (to - from));
    return t * t * (3.0 - 2.0 * t);
}

float luminance(vec3 c) { return dot(c, vec3(0.2126, 0.7152, 0.0722)); }

float hash(vec2 p) { return fract(sin(dot(p, vec2(12.9898, 78.233))) * 43758.5453); }

// Metres along the camera's axis for a value of the depth picture.
float eyeDepth(float depth) { return _Lens.x * _Lens.y / (_Lens.y - depth * (_Lens.y - _Lens.x)); }
