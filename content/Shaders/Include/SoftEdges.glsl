// Fades smoke where it meets the sea or a hull, so that no quad shows a hard edge.
#include "Include/Common.glsl"
#pragma keywords SOFT_EDGES UNDER_WATER

#ifdef FRAGMENT
uniform sampler2D _CameraDepth;

// height: metres above the water
float softEdge(float height, float reach) {
#ifdef SOFT_EDGES
    float behind = eyeDepth(texture(_CameraDepth, gl_FragCoord.xy * _ScreenSize.zw).r) - eyeDepth(gl_FragCoord.z);
    return sat(behind / reach);
#elif defined(UNDER_WATER)
    return 1.0;
#else
    return ramp(-0.05, 0.22, height);
#endif
}
#endif
