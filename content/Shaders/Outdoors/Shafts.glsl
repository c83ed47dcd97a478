// Shafts of sunlight under water: beams that hang from the surface, in a square that repeats around the camera.
#pragma pass Forward cull=off blend=premultiplied depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"

#define SQUARE 56.0

// -1 to 1 across, 0 to 1 down
varying vec2 vBeam;
varying vec3 vLight;

#ifdef VERTEX
layout(location = 8) in vec4 aSeed;

void main() {
    vec2 inSquare = fract(aSeed.xy - _CameraPosition.xz / SQUARE) - 0.5;
    vec3 down = refract(-_SunDirection, vec3(0.0, 1.0, 0.0), 0.6);
    vec3 top = vec3(_CameraPosition.x + inSquare.x * SQUARE, 0.0, _CameraPosition.z + inSquare.y * SQUARE);
    vec3 across = cross(down, _CameraPosition - top);
    vBeam = vec2(aPosition.x * 2.0, 0.5 - aPosition.y);
    vec3 p = top + down * vBeam.y * (9.0 + 12.0 * aSeed.z) + normalize(across) * vBeam.x * (0.15 + 0.6 * sq(aSeed.w)) * (1.0 + vBeam.y);

    float flicker = sq(0.5 + 0.5 * sin(_Time * (0.7 + aSeed.z) + aSeed.w * 90.0));
    float fade = ramp(0.5, 0.3, length(inSquare)) * ramp(2.0, 7.0, length(across));
    vLight = _SunColor * vec3(0.004, 0.013, 0.014) * _SunDirection.y * flicker * fade;
    gl_Position = _ViewProjection * vec4(p, 1.0);
}
#else
void main() { oColor = vec4(vLight * sq(1.0 - vBeam.x * vBeam.x) * sq(1.0 - vBeam.y) * ramp(0.0, 0.1, vBeam.y), 0.0); }
#endif
