// Blurs a picture along one axis and then along the other, after a first pass that makes a smaller copy.
#pragma pass Reduce cull=off depth=off
#pragma pass Across cull=off depth=off
#pragma pass Up cull=off depth=off
#include "Include/FullScreen.glsl"

// The weight of the middle, then those of the samples on both sides, with their distances in texels.
uniform float _Iterations = 1.0;
uniform float _Weight[8], _Offset[8];

#ifdef FRAGMENT
vec4 read(vec2 offset) { return min(texture(_Source, vUv + offset * _SourceTexel), vec4(24.0)); }

void main() {
    compileOnce();
#ifdef PASS_REDUCE
    oColor = (read(vec2(-1, -1)) + read(vec2(1, -1)) + read(vec2(-1, 1)) + read(vec2(1, 1))) * 0.25;
#else
#ifdef PASS_ACROSS
    const vec2 way = vec2(1.0, 0.0);
#else
    const vec2 way = vec2(0.0, 1.0);
#endif
    oColor = read(vec2(0.0)) * _Weight[0];
    for (int i = 1; i < int(_Iterations); i++)
        oColor += (read(way * _Offset[i]) + read(way * -_Offset[i])) * _Weight[i];
#endif
}
#endif
