// Surf and shallow water around land, added into the sea's marks. r: foam, a: shallowness.
#pragma pass Marks cull=off blend=add depth=off
#include "Include/Lighting.glsl"

uniform sampler2D _Ground;

varying vec2 vWorld, vUv;

#ifdef VERTEX
void main() {
    vec4 p = _World * vec4(aPosition, 1.0);
    vWorld = p.xz;
    vUv = aUv0;
    gl_Position = _ViewProjection * p;
}
#else
void main() {
    float depth = max(-texture(_Ground, vUv).r, 0.0) * NATURE, noise = texture(_SurfaceNoise, vWorld * 0.05).r;
    float rolling = ramp(0.55, 1.0, sin(depth * 1.3 + noise * 9.0 + _Time * 0.9)) * ramp(6.0, 1.2, depth) * (0.25 + noise);
    float foam = ramp(1.1 + noise, 0.1, depth) * 0.9 + rolling * 0.7;
    // Hulls run aground where the water is five to seven metres deep, so the bank is pale up to there and the swell breaks at its edge.
    float bank = ramp(9.0 + noise * 2.0, 6.0, depth), swell = 0.5 + 0.5 * sin(noise * 14.0 + _Time * 0.7);
    foam += ramp(1.5, 0.2, abs(depth - 6.0 - noise * 1.5)) * (0.2 + 0.45 * swell);
    vec2 toRim = 0.5 - abs(vUv - 0.5);
    oColor = vec4(foam, 0.0, 0.0, max(exp(-depth * 0.17), 0.78 * bank)) * ramp(0.0, 0.06, min(toRim.x, toRim.y));
}
#endif
