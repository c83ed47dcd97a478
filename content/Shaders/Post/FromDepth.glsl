// Normals and motion for passes that read them, computed from the depth picture.
#pragma pass Normals cull=off depth=off
#pragma pass Motion cull=off depth=off
#include "Include/FullScreen.glsl"

uniform mat4 _ScreenToWorld, _LastViewProjection;

#ifdef FRAGMENT
void main() {
    vec4 world = _ScreenToWorld * vec4(vec3(vUv, texture(_Source, vUv).r) * 2.0 - 1.0, 1.0);
    vec3 p = world.xyz / world.w;
#ifdef PASS_NORMALS
    oColor = vec4(normalize(cross(dFdy(p), dFdx(p))), 1.0);
#else
    vec4 before = _LastViewProjection * vec4(p, 1.0);
    oColor = vec4(vUv - (before.xy / before.w * 0.5 + 0.5), 0.0, 1.0);
#endif
}
#endif
