// A shaft of light in the haze. The vertices' red fades it in front of the surface that it hits; v is 1 at the lamp.
#pragma pass Forward blend=add depth=test
#pragma queue Transparent
#include "Include/Lighting.glsl"
#include "Include/SoftEdges.glsl"

uniform vec3 _Light;

varying vec3 vPosition, vNormal;
varying vec2 vFade;

#ifdef VERTEX
void main() {
    vPosition = (_World * vec4(aPosition, 1.0)).xyz;
    vNormal = worldNormal(aNormal);
    vFade = vec2(aColor.r, aUv0.y);
    gl_Position = _ViewProjection * vec4(vPosition, 1.0);
}
#else
void main() {
    vec3 v = _CameraPosition - vPosition;
    float dist = length(v), facing = abs(dot(normalize(vNormal), v / dist));
    float strength = vFade.x * vFade.y * sq(vFade.y) * sq(facing) * ramp(0.5, 4.0, dist) * softEdge(vPosition.y, 0.6);
    // By day it is invisible against the sky.
    float dark = max(_NightLightsIntensity, ramp(0.25, 0.06, _SunDirection.y));
    oColor = vec4(_Light * (strength * 0.5 * dark * _Emission), 0.0);
}
#endif
