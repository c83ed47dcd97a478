// The view through water in front of the lens: it wobbles, and a picture from above the surface turns dim and green.
#pragma pass Underwater cull=off depth=off
#include "Include/FullScreen.glsl"
#include "Include/Lighting.glsl"

// how high the water stands, from left to right: -1 is the picture's lower edge, 1 the upper one
uniform float _WaterSampleDepth[5];
uniform float _WaterSampleCount = 5.0;
uniform sampler2D _CameraDepth;

#ifdef FRAGMENT
float waterline(float x) {
    float place = x * _WaterSampleCount;
    int last = int(_WaterSampleCount) - 1, left = min(int(place), last);
    return mix(_WaterSampleDepth[left], _WaterSampleDepth[min(left + 1, last)], ramp(0.0, 1.0, fract(place)));
}

void main() {
    compileOnce();
    float depth = waterline(vUv.x) - (vUv.y * 2.0 - 1.0), under = ramp(0.0, 0.04, depth);
    vec2 wobble = sin(vUv.yx * vec2(17.0, 23.0) + _Time * vec2(1.7, 1.3)) * 0.0011 * ramp(0.5, 0.4, abs(vUv.x - 0.5));
    oColor = texture(_Source, vUv + wobble * under);
#ifndef UNDER_WATER
    float way = min(eyeDepth(textureLod(_CameraDepth, vUv, 0.0).r), 40.0);
    oColor.rgb = mix(oColor.rgb, mix(waterFog(_CameraForward), oColor.rgb, waterClarity(way + 4.0)), under);
#endif
    // The surface of the water clings to the glass and bends the light away from its edge.
    oColor.rgb *= 1.0 - 0.45 * ramp(0.05, 0.0, abs(depth - 0.03));
}
#endif
