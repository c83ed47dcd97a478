// Broken ice along a shore. Each floe rises and leans with the waves around its middle; the outer ones are looser.
#pragma pass Forward
#pragma pass Shadow cull=off
#pragma pass Mirror
#include "Include/Lighting.glsl"
#include "Include/Waves.glsl"

varying vec3 vPosition, vNormal;
varying vec2 vPlace;
varying float vHeight;

#ifdef VERTEX
void main() {
    vec3 middle = (_World * vec4(aUv1.xyz, 1.0)).xyz, p = (_World * vec4(aPosition, 1.0)).xyz, arm = p - middle;
    float loose = 0.3 + 0.7 * aColor.r;
    vec3 lift = waveOffset(middle.xz, 0.0);
    vec2 slope = vec2(waveOffset(middle.xz + vec2(1.0, 0.0), 0.0).y, waveOffset(middle.xz + vec2(0.0, 1.0), 0.0).y) - lift.y;
    p += (lift + vec3(0.0, dot(slope, arm.xz), 0.0)) * loose;
    vPosition = p;
    vNormal = normalize(worldNormal(aNormal) - vec3(slope.x, 0.0, slope.y) * loose);
    vPlace = aUv0;
    vHeight = aPosition.y;
    gl_Position = _ViewProjection * vec4(p, 1.0);
}
#else
void main() {
#ifndef PASS_SHADOW
    vec3 n = normalize(vNormal);
    vec4 drift = texture(_SurfaceNoise, vPosition.xz * 0.16), grain = texture(_SurfaceNoise, vPlace * 0.35);
    float snow = ramp(0.55, 0.9, n.y + (drift.r - 0.5) * 0.5);
    vec3 ice = mix(vec3(0.05, 0.16, 0.2), vec3(0.3, 0.47, 0.54), ramp(-0.12, 0.14, vHeight)) * (0.8 + 0.4 * grain.r);
    vec3 albedo = mix(ice, vec3(0.62, 0.66, 0.7) * (0.85 + 0.3 * drift.g), snow);
    n = normalize(n + (vec3(drift.r, 0.5, grain.r) - 0.5) * 0.35 * snow);
    oColor = finish(lit(albedo, vPosition, n, mix(0.6, 0.9, snow), 0.03, 1.0), vPosition, 1.0);
#endif
}
#endif
