// Four smoothed reads, for the way down and up a chain of halved pictures. The first pass keeps little but the bright parts.
#pragma pass Bright cull=off depth=off
#pragma pass Halve cull=off depth=off
#pragma pass Add cull=off depth=off blend=add
#include "Include/FullScreen.glsl"

#ifdef FRAGMENT
vec3 read(vec2 offset) {
    vec3 light = min(texture(_Source, vUv + offset * _SourceTexel).rgb, vec3(24.0));
#ifdef PASS_BRIGHT
    float peak = max(light.r, max(light.g, light.b));
    light *= max(peak - 1.1, 0.0) / (peak + 0.5) + 0.04;
#endif
    return light;
}

void main() {
    oColor = vec4((read(vec2(-1, -1)) + read(vec2(1, -1)) + read(vec2(-1, 1)) + read(vec2(1, 1))) * 0.25, 1.0);
}
#endif
