// Rain drops, snowflakes or motes: a block of them repeats through the world, and the copy ahead of the camera is drawn.
// A telescope looks past the nearest ones: the block lies further away, and its specks are no larger in the picture.
#pragma pass Forward cull=off blend=premultiplied depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"

#define BLOCK 14.0
// Radians from the top of the picture to the bottom, without a telescope.
#define EYE_ANGLE 1.05
// The half width of a speck, in heights of the picture, up to which it is sharp; nearer ones are a faint blur.
#define SHARP 0.0028

uniform vec3 _Velocity;
// half width, half length, opacity; specks with equal width and length are round
uniform vec3 _Speck;

varying vec2 vCorner;
flat varying vec4 vColor;

#ifdef VERTEX
layout(location = 8) in vec4 aSeed;

void main() {
    float angle = _Lens.z * _ScreenSize.y;
    vec3 middle = _CameraPosition + _CameraForward * BLOCK * 0.45 * max(EYE_ANGLE / angle, 1.0);
    vec3 inBlock = fract(aSeed.xyz + (_Velocity * (0.8 + 0.4 * aSeed.w) * _Time - middle) / BLOCK) - 0.5;
    vec3 p = middle + inBlock * BLOCK;
    bool isRound = _Speck.y <= _Speck.x;
    if (isRound) p += 0.25 * sin(_Time * vec3(0.9, 0.4, 1.1) + aSeed.wzy * 40.0);
    vec3 toCamera = _CameraPosition - p;
    float dist = length(toCamera);

    // A speck thinner than a pixel would flicker, so it keeps that width and fades instead.
    float width = max(_Speck.x, dist * _Lens.z);
    vec3 side = normalize(cross(_Velocity, toCamera)), along = isRound ? cross(side, toCamera / dist) : normalize(_Velocity);
#ifdef UNDER_WATER
    vec3 light = _WaterFog * 4.0 + vec3(luminance(_WaterFog)) * 2.0;
#else
    vec3 light = skyLight(vec3(0.0, 1.0, 0.0), 6.0) * 1.3 + _SunColor * 0.2;
#endif
    float fade = ramp(0.5, 0.35, max(abs(inBlock.x), max(abs(inBlock.y), abs(inBlock.z)))) * ramp(0.6, 1.8, dist);
    vColor = vec4(light, 1.0) * _Speck.z * (0.4 + aSeed.w) * fade * sqrt(_Speck.x / width);
    if (isRound) vColor *= min(SHARP * angle * dist / width, 1.0);
    vCorner = aPosition.xy * 2.0;
    gl_Position = _ViewProjection * vec4(p + side * vCorner.x * width + along * vCorner.y * max(_Speck.y * (0.6 + aSeed.w), width), 1.0);
}
#else
void main() { oColor = vColor * sq(sat(1.0 - dot(vCorner, vCorner))); }
#endif
