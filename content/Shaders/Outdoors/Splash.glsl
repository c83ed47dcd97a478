// Foam and rings where something struck the water, added into the sea's marks.
#pragma pass Marks cull=off blend=add depth=off
#include "Include/Lighting.glsl"

varying vec2 vWorld, vCorner;
// radius, share of its life
flat varying vec2 vSplash;

#ifdef VERTEX
// x, z, radius, share of its life
layout(location = 8) in vec4 aSplash;

void main() {
    vSplash = vec2(aSplash.z * (1.0 - 0.75 * exp(-aSplash.w * 4.0)), aSplash.w);
    vCorner = aPosition.xz * 2.0;
    vWorld = aSplash.xy + vCorner * vSplash.x;
    gl_Position = _ViewProjection * vec4(vWorld.x, 0.0, vWorld.y, 1.0);
}
#else
void main() {
    float r = length(vCorner), left = 1.0 - vSplash.y, noise = texture(_SurfaceNoise, vWorld * 0.26).r;
    float hollow = mix(1.0, 0.45 + 0.55 * ramp(0.1, 0.6, r), ramp(0.1, 0.5, vSplash.y));
    float foam = ramp(0.9, 0.45, r + (noise - 0.5) * 0.3 * r) * (0.45 + noise * 0.9) * left;
    float rings = 0.012 * vSplash.x * left * cos(r * 16.0 - vSplash.y * 14.0);
    oColor = vec4(foam * hollow, foam * 1.2, rings, 0.0) * ramp(1.0, 0.7, r);
}
#endif
