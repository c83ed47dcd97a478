// The sky wherever nothing else was drawn; under water, the open deep with its shafts of light.
#pragma pass Sky cull=off depth=test
#include "Include/Lighting.glsl"

// The fine picture is transparent where it is not drawn yet.
uniform sampler2D _Coarse, _Fine;
// tangents of half the field of view, across and up
uniform vec2 _HalfLens;

varying vec3 vDirection;

#ifdef VERTEX
void main() {
    vec2 corner = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
    vDirection = _CameraForward + _CameraRight * corner.x * _HalfLens.x + _CameraUp * corner.y * _HalfLens.y;
    gl_Position = vec4(corner, 1.0, 1.0);
}
#else
void main() {
    vec3 d = normalize(vDirection);
#ifdef UNDER_WATER
    oColor = vec4(waterFog(d), 1.0);
#else
    vec2 uv = vec2(atan(d.x, d.z) / (2.0 * PI), sqrt(max(d.y, 0.0)));
    vec4 sky = textureLod(_Fine, uv, 0.0);
    if (sky.a < 0.999) sky.rgb += textureLod(_Coarse, uv, 0.0).rgb * (1.0 - sky.a);
    // Thick fog reaches up into the sky.
    float top = 0.03 + 0.4 * ramp(0.0022, 0.0042, _FogDensity);
    oColor = vec4(d.y < top ? mix(haze(d), sky.rgb, ramp(0.0, top, d.y)) : sky.rgb, 1.0);
#endif
}
#endif
