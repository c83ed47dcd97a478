// The sun's halo and its flares in the lens: quads on the picture, as bright as the visible share of the sun.
#pragma pass Forward cull=off blend=add depth=off
#pragma queue Transparent
#include "Include/Lighting.glsl"

uniform sampler2D _CameraDepth;

varying vec2 vCorner;
flat varying vec4 vLight;

#ifdef VERTEX
// from the sun (0) through the middle of the picture to the other side (1), size, strength, how hollow
layout(location = 8) in vec4 aFlare;

float openShare(vec2 sun) {
    float open = 0.0;
    for (int i = 0; i < 9; i++) {
        vec2 uv = sun * 0.5 + 0.5 + vec2(float(i % 3) - 1.0, float(i / 3) - 1.0) * 0.006;
        open += step(0.999999, textureLod(_CameraDepth, clamp(uv, 0.002, 0.998), 0.0).r) / 9.0;
    }
    return open;
}

void main() {
    vec4 q = _ViewProjection * vec4(_CameraPosition + _SunDirection * 100.0, 1.0);
    vec2 sun = q.xy / max(q.w, 0.001);
    float inView = q.w > 0.0 ? ramp(1.25, 0.85, max(abs(sun.x), abs(sun.y))) : 0.0;
    vec3 tint = mix(vec3(1.0), vec3(0.55, 0.85, 1.0), sat(aFlare.x));
    vLight = vec4(_SunColor * tint * aFlare.z * inView * (inView > 0.0 ? openShare(sun) : 0.0), aFlare.w);
    vCorner = aPosition.xy * 2.0;
    vec2 place = mix(sun, -sun, aFlare.x) + vCorner * aFlare.y * vec2(_ScreenSize.y * _ScreenSize.z, 1.0);
    gl_Position = inView > 0.0 ? vec4(place, 0.0, 1.0) : vec4(2.0, 2.0, 0.0, 1.0);
}
#else
void main() {
    float r = length(vCorner);
    float soft = max(exp(-r * r * 5.0) - 0.0067, 0.0), ring = ramp(1.0, 0.94, r) * (0.35 + 0.65 * ramp(0.5, 0.97, r));
    oColor = vec4(vLight.rgb * mix(soft, ring, vLight.a), 0.0);
}
#endif
