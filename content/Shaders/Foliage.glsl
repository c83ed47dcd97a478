// Trees and boulders. Holes near the outline and dark gaps turn a ragged ball into a crown.
#pragma pass Forward
#pragma pass Shadow cull=off
#define SWAYS
#include "Include/ModelVertex.glsl"

uniform float _Snow;

#ifdef FRAGMENT
// as in the enum Surface
const int LEAVES = 9, STONE = 10;

void main() {
#ifndef PASS_SHADOW
    int kind = int(vKind.x + 0.5);
    vec3 p = vLocal * NATURE, n = normalize(vNormal), albedo = vColor;
    vec4 above = texture(_SurfaceNoise, p.xz * 0.15 + p.y * vec2(0.12, 0.08)), aside = texture(_SurfaceNoise, vec2(p.x + p.z, p.y) * 0.21);
    float near = sat(1.5 - length(fwidth(p)) * 1.6), leaf = above.r * 0.55 + aside.r * 0.45;
    vec3 through = vec3(0.0);

    if (kind == LEAVES) {
        if (leaf < (0.62 - 0.6 * abs(dot(n, normalize(_CameraPosition - vPosition)))) * near) discard;
        albedo *= mix(1.0, 0.15 + ramp(0.3, 0.7, leaf) * 1.5, 0.45 + 0.55 * near);
        n = normalize(n + (vec3(above.r, aside.r, aside.a) - 0.5) * 1.5 * near);
        through = albedo * _SunColor * 0.12;
    } else if (kind == STONE) {
        albedo *= (0.45 + 1.1 * leaf) * mix(0.4, 1.0, ramp(0.02, 0.2, vPosition.y));
        n = normalize(n + (vec3(above.r, aside.r, above.a) - 0.5) * 0.8);
    }

    albedo = mix(albedo, vec3(0.6, 0.63, 0.68), max(_Snow, _SnowCover) * ramp(0.62, 0.9, n.y + leaf - 0.5));
    oColor = finish(lit(albedo, vPosition, n, 1.0, 0.0, 1.0) + through, vPosition, 1.0);
#endif
}
#endif
