// The ground of islands. Its colour follows height and slope, disturbed by noise: sand, grass, rock, snow, a dark wet edge.
// Vertex colour: red is how much sky the place sees, green how thickly trees grow on it.
#pragma pass Forward
#pragma pass Shadow cull=off
#pragma pass Mirror
#include "Include/ModelVertex.glsl"

uniform vec3 _Sand, _Grass, _DryGrass, _Rock;
uniform float _Snow;

#ifdef FRAGMENT
void main() {
#ifndef PASS_SHADOW
    vec2 p = vPosition.xz * NATURE;
    float y = vPosition.y * NATURE;
    vec3 n = normalize(vNormal);
    float slope = 1.0 - n.y;
    vec4 broad = texture(_SurfaceNoise, p * 0.0031), middle = texture(_SurfaceNoise, p * 0.021 + 0.2), fine = texture(_SurfaceNoise, p * 0.13);

    // Walls are seen from the side, and blend the two upright planes.
    float side = sq(n.x) / max(sq(n.x) + sq(n.z), 0.0001);
    vec4 wall = mix(texture(_SurfaceNoise, vec2(p.x * 0.014, y * 0.026)), texture(_SurfaceNoise, vec2(p.y * 0.014, y * 0.026)), side);
    float strata = texture(_SurfaceNoise, vec2(y * 0.006 + broad.r * 0.05 + middle.r * 0.012, (p.x + p.y) * 0.002)).b;
    float cracks = ramp(0.8, 0.97, wall.a);
    vec3 rock = _Rock * (0.45 + 1.1 * wall.r) * (0.72 + 0.56 * strata) * (0.75 + 0.5 * wall.g) * (1.0 - 0.45 * cracks);

    vec3 sand = _Sand * (0.85 + 0.3 * middle.r) * (0.93 + 0.14 * fine.g);
    vec3 grass = mix(_Grass, _DryGrass, ramp(0.3, 0.8, broad.r * 0.6 + middle.r * 0.5)) * (0.7 + 0.6 * fine.r);
    float scrub = ramp(0.56, 0.64, middle.g * 0.5 + fine.r * 0.25 + middle.r * 0.25);
    grass = mix(grass, _Grass * 0.42 * (0.6 + 0.8 * fine.r), max(vColor.g * 0.85, scrub * 0.6));

    float rocky = ramp(0.2, 0.3, slope + (middle.r - 0.5) * 0.24 + (fine.r - 0.5) * 0.1);
    vec3 albedo = mix(mix(sand, grass, ramp(2.8, 4.2, y + (middle.r - 0.5) * 5.0 + (fine.r - 0.5) * 2.0)), rock, rocky);
    float snow = _Snow * ramp(0.42, 0.3, slope + (wall.r - 0.5) * 0.4) * ramp(2.0, 14.0, y + (middle.r - 0.5) * 24.0);
    albedo = mix(albedo, vec3(0.62, 0.65, 0.7), snow);
    albedo *= mix(0.45, 1.0, ramp(0.1, 1.3, y + middle.r - 0.5));

    vec3 bumps = mix(vec3(middle.r - 0.5, 0.0, fine.r - 0.5) * 0.5, (wall.rag - vec3(0.5, 0.62, 0.5)) * 1.1, rocky);
    oColor = finish(lit(albedo, vPosition, normalize(n + bumps * (1.0 - 0.7 * snow)), 1.0, 0.0, vColor.r), vPosition, 1.0);
#endif
}
#endif
