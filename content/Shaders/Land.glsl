// The ground of islands. Its colour follows height and slope, disturbed by noise: sand, grass, rock, snow, a dark wet edge.
// Vertex colour: red is how much sky the place sees, green how thickly trees grow on it.
#pragma pass Forward
#pragma pass Shadow cull=off
#pragma pass Mirror
#include "Include/ModelVertex.glsl"

uniform vec3 _Sand, _Grass, _DryGrass, _Rock;
uniform float _Snow;

#ifdef FRAGMENT
vec4 onWall(vec2 p, float y, float side, vec2 scale) {
    return mix(texture(_SurfaceNoise, vec2(p.x, y) * scale), texture(_SurfaceNoise, vec2(p.y, y) * scale), side);
}

void main() {
#ifndef PASS_SHADOW
    vec2 p = vPosition.xz * NATURE;
    float y = vPosition.y * NATURE;
    vec3 n = normalize(vNormal);
    float slope = 1.0 - n.y;
    vec4 broad = texture(_SurfaceNoise, p * 0.0031), middle = texture(_SurfaceNoise, p * 0.021 + 0.2);
    vec4 fine = texture(_SurfaceNoise, p * 0.13);

    // Walls are seen from the side, and blend the two upright planes.
    float side = sq(n.x) / max(sq(n.x) + sq(n.z), 0.0001);
    vec4 wall = onWall(p, y, side, vec2(0.011, 0.0055)), face = onWall(p, y, side, vec2(0.047, 0.04));
    float strata = texture(_SurfaceNoise, vec2(y * 0.004 + broad.r * 0.05 + middle.r * 0.012, (p.x + p.y) * 0.002)).b;
    vec3 rock = _Rock * (0.35 + 1.3 * wall.r) * (0.82 + 0.36 * strata) * (0.4 + 0.75 * ramp(0.3, 0.7, face.r) + 0.3 * face.g);
    rock *= mix(vec3(0.92, 1.0, 1.04), vec3(1.14, 1.02, 0.84), ramp(0.35, 0.65, broad.r)) * (1.0 - 0.5 * ramp(0.8, 0.97, wall.a));

    vec3 sand = _Sand * (0.85 + 0.3 * middle.r) * (0.93 + 0.14 * fine.g);
    vec3 grass = mix(_Grass, _DryGrass, ramp(0.3, 0.8, broad.r * 0.6 + middle.r * 0.5)) * (0.7 + 0.6 * fine.r);
    float scrub = ramp(0.5, 0.6, middle.g * 0.15 + fine.r * 0.35 + middle.r * 0.5);
    grass = mix(grass, _Grass * 0.42 * (0.6 + 0.8 * fine.r), max(vColor.g * 0.85, scrub * 0.6));

    float rocky = ramp(0.25, 0.32, slope + (middle.r - 0.5) * 0.3 + (face.r - 0.5) * 0.3);
    vec3 albedo = mix(mix(sand, grass, ramp(2.8, 4.2, y + (middle.r - 0.5) * 5.0 + (fine.r - 0.5) * 2.0)), rock, rocky);
    float snow = max(_Snow, _SnowCover) * ramp(0.42, 0.3, slope + (wall.r - 0.5) * 0.4) * ramp(2.0, 14.0, y + (middle.r - 0.5) * 24.0);
    albedo = mix(albedo, vec3(0.62, 0.65, 0.7), snow);
    albedo *= mix(0.45, 1.0, ramp(0.1, 1.3, y + middle.r - 0.5));

    vec3 bumps = mix(vec3(middle.r - 0.5, 0.0, fine.r - 0.5) * 0.5, (wall.rgr + face.rra - vec3(1.0, 1.0, 1.12)) * 1.3, rocky);
    oColor = finish(lit(albedo, vPosition, normalize(n + bumps * (1.0 - 0.7 * snow)), 1.0, 0.0, vColor.r), vPosition, 1.0);
#endif
}
#endif
